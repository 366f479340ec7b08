/*
 * Tests the metrics and the suggestions by changing records directly in `church` and reading the
 * figures back through the routes. Each test opens its own church. Inside a test the steps build
 * on one another, so the expected numbers hold only in this order.
 */
import { corrigirPresenca } from '@/local-church/presenca';
import { abrirIgreja } from '@/local-church/test-api';

/** In March the team of Mídia has served on the 1st and on the 8th; nobody checks in there. */
const MIDIA = '/api/ministerios/min-midia/escalas';
const LOUVOR = '/api/ministerios/min-louvor/escalas';

test('a month in numbers: who came, who found a substitute, and what does not count', async () => {
  const { como, church } = abrirIgreja();
  const marta = como('marta');
  const ler = async () => (await marta(`GET ${MIDIA}/metricas?meses=1`)).dados;
  // The figures to start from: 2 services with 6 places, 5 of them filled. One month means March
  // alone, set against February.
  const antes = await ler();
  expect(antes).toMatchObject({
    inicio: '2026-03',
    fim_anterior: '2026-02',
    cultos: 2,
    postos: 6,
    preenchidos: 5,
    pedidas: 0,
    com_checkin: 0,
    faltaram: 0,
  });

  // Only the service of the 8th asks for confirmation, so `pedidas` becomes the number of its
  // people, 3.
  church.escalas.change('midia-2026-03-08', { pedir_confirmacao: true });
  // One presence entered by hand makes the whole service count as checked: 3 people, 1 present,
  // and the 2 others missing because they count as confirmed.
  corrigirPresenca(church, 'min-midia', 'culto-2026-03-08', 'pessoa-mateus', 'presente');
  expect(await ler()).toMatchObject({
    pedidas: 3,
    confirmaram: 3,
    com_checkin: 3,
    compareceram: 1,
    faltaram: 2,
  });

  // Samuel now asks for a substitute. That turns his confirmation into a refusal, so he is no
  // longer missing and `faltaram` drops from 2 to 1.
  const itens = church.escalas.get('midia-2026-03-08')?.itens ?? [];
  church.escalas.change('midia-2026-03-08', {
    itens: itens.map((lugar) => ({
      ...lugar,
      precisa_substituto: lugar.pessoa_id === 'pessoa-samuel',
    })),
  });
  expect(await ler()).toMatchObject({ recusaram: 1, substitutos: 1, sem_ninguem: 1, faltaram: 1 });
  const posto = `${MIDIA}/culto/culto-2026-03-08/posto`;
  // The substitute takes Samuel's place. The request then lives on as a recorded swap, so
  // `substitutos` stays 1 while `sem_ninguem` falls to 0.
  const otavio = { funcao: 'Câmera', pessoa_id: 'pessoa-otavio', substituir: 'pessoa-samuel' };
  expect((await marta(`PUT ${posto}`, otavio)).status).toBe(200);
  expect(await ler()).toMatchObject({ substitutos: 1, sem_ninguem: 0, preenchidos: 5 });
  // Taking the substitute out again empties the place but keeps the swap. One vacancy more with
  // one swap gives `sem_ninguem` 1, and 4 places remain filled.
  await marta(`DELETE ${posto}?funcao=Câmera&pessoa_id=pessoa-otavio`);
  const { pessoas, ...semNinguem } = await ler();
  // Samuel is off the schedule of the 8th, so only the service of the 1st counts as served, yet
  // the swap still counts for him.
  expect(semNinguem).toMatchObject({ substitutos: 1, sem_ninguem: 1, preenchidos: 4 });
  expect(
    pessoas.find(({ pessoa_id }: { pessoa_id: string }) => pessoa_id === 'pessoa-samuel'),
  ).toMatchObject({ vezes: 1, substitutos: 1, ultima_vez: '2026-03-01' });

  // A draft and a cancelled service both drop out, which empties March; the 4 services of February
  // stay.
  church.escalas.change('midia-2026-03-01', { status: 'rascunho' });
  church.eventos.change('culto-2026-03-08', { cancelado: true });
  expect(await ler()).toMatchObject({ cultos: 0, postos: 0, cultos_anterior: 4 });
});

test('a song counts once for each service, and is new once', async () => {
  const { como, church } = abrirIgreja();
  const nova = { musica_id: 'musica-50', versao_id: 'x', tom: 'Em', observacao: null };
  const conhecida = { ...nova, musica_id: 'musica-0' };
  // The new song is sung twice on the 1st and once on the 8th. `vezes` is 2, for two services, not
  // 3.
  church.escalas.change('louvor-2026-03-01', { musicas: [nova, conhecida, nova] });
  church.escalas.change('louvor-2026-03-08', { musicas: [nova] });
  const { dados } = await como('davi')(`GET ${LOUVOR}/metricas/repertorio?meses=1`);
  expect(dados.musicas.slice(0, 2)).toMatchObject([
    {
      musica_id: 'musica-50',
      vezes: 2,
      ultima_vez: '2026-03-08',
      tom: 'Em',
      estreia: '2026-03-01',
    },
    { musica_id: 'musica-0', vezes: 1, estreia: null },
  ]);
  const estreias = dados.por_culto.map(({ musicas }: { musicas: { estreia: boolean }[] }) =>
    musicas.map(({ estreia }) => estreia),
  );
  // Only its first entry in its first service is the debut; the repeat on the same day and the
  // service of the 8th are not.
  expect(estreias).toEqual([[true, false, false], [false]]);
  expect(dados.proximas[0].dia).toBe('2026-03-12');
});

test('three suggestions a day for both kinds together, and what their leaders think of them', async () => {
  const { como, mudarHora, church } = abrirIgreja();
  const davi = como('davi');
  const pedir = (tipo: string, meses = 3) =>
    davi(`POST ${LOUVOR}/sugestoes?meses=${meses}&tipo=${tipo}`);
  const ler = async (tipo: string, meses = 3) =>
    (await davi(`GET ${LOUVOR}/sugestoes?meses=${meses}&tipo=${tipo}`)).dados;
  // There is a suggestion for three months already, and it takes nothing from today's three.
  const deOntem = await ler('equipe');
  expect(deOntem).toMatchObject({ disponivel: true, restantes_hoje: 3, sugestao: { meses: 3 } });
  // A suggestion belongs to its number of months: asked for six, there is none.
  expect((await ler('equipe', 6)).sugestao).toBeNull();

  const { dados } = await pedir('equipe');
  expect(dados.restantes_hoje).toBe(2);
  expect(dados.sugestao.itens.length).toBeGreaterThan(0);
  // No name leaves the church.
  for (const { nome } of church.pessoas.rows()) expect(dados.sugestao.enviado).not.toContain(nome);
  const avaliar = (indice: number) =>
    davi(`PUT ${LOUVOR}/sugestoes/${dados.sugestao.id}/itens/${indice}/avaliacao`, { util: false });
  // The first item takes a rating; an index that the list doesn't have is answered with 404.
  expect([(await avaliar(0)).status, (await avaliar(3)).status]).toEqual([204, 404]);
  expect((await ler('equipe')).sugestao.itens[0].util).toBe(false);

  // Two more of the other kind use up the day, 1 + 2 = 3, so the fourth request gets 429 although
  // it is of the first kind.
  await pedir('repertorio');
  await pedir('repertorio', 6);
  expect((await pedir('equipe')).status).toBe(429);
  // Late on the same day nothing has been given back.
  mudarHora('23:59');
  expect((await ler('repertorio')).restantes_hoje).toBe(0);
  // `disponivel` depends on the ministry: this one gets no suggestions.
  const evangelismo = '/api/ministerios/min-evangelismo/escalas/sugestoes?meses=3&tipo=equipe';
  expect((await como('marta')(`GET ${evangelismo}`)).dados.disponivel).toBe(false);
});
