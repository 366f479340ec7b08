/*
 * Plays the rota through the API as several people at once: each test opens a church of its own,
 * takes one caller per person from como, and reads status and dados from what comes back. The
 * tests follow a change from the person who makes it to the others who see it, so most of them
 * read the same schedule through different callers. Where the live line or the table counters
 * matter, they are opened or read before the change, because both show only a difference.
 */
import { abrirIgreja } from '@/local-church/test-api';

const LOUVOR = '/api/ministerios/min-louvor';
// The Sunday after 12 March 2026: Ana sings and plays, Tiago looks for a substitute.
const DOMINGO = 'louvor-2026-03-15';

type Linha = {
  escala_id: string;
  pessoa_id: string;
  funcao: string;
  confirmada: boolean;
  motivo_substituto: string | null;
  sem_participantes: boolean;
};

/**
 * Gives the counter of each table as this person is told it; two readings around a call show which
 * tables it touched.
 */
const tabelas = async (pessoa: ReturnType<ReturnType<typeof abrirIgreja>['como']>) =>
  (await pessoa('GET /api/atualizacoes')).dados.tabelas;

test('one answer counts for both roles, and home, team and leader see the same', async () => {
  const { como, criarConta, ouvir } = abrirIgreja();
  const [ana, davi, sara] = [como('ana'), como('davi'), como('sara')];
  // The line has to be open before Ana answers, or proximo would have no event to wait for.
  const aoVivo = await ouvir('davi', 'min-louvor');
  const antes = await tabelas(ana);
  const linhasDela = async (quem: typeof ana): Promise<Linha[]> =>
    (await quem(`GET ${LOUVOR}/escalas`)).dados.filter(
      (linha: Linha) => linha.escala_id === DOMINGO && linha.pessoa_id === 'pessoa-ana',
    );
  const noInicio = async () =>
    (await ana('GET /api/meu-inicio')).dados.escalas.filter(
      (escala: Linha) => escala.escala_id === DOMINGO,
    );
  // Two entries because she has two roles that day; null is "not answered yet", which is different
  // from false.
  expect((await noInicio()).map((escala: Linha) => escala.confirmada)).toEqual([null, null]);

  expect((await ana(`PATCH ${LOUVOR}/escalas/${DOMINGO}`, { confirmada: true })).status).toBe(204);
  expect(await aoVivo.proximo()).toEqual({ tipo: 'escala' });
  expect(await linhasDela(davi)).toMatchObject([
    { funcao: 'Vocal', confirmada: true },
    { funcao: 'Teclado', confirmada: true },
  ]);
  expect(await noInicio()).toMatchObject([{ confirmada: true }, { confirmada: true }]);
  const depois = await tabelas(ana);
  // Both places change in one write: the counter of escalas goes up by one, not two, and no other
  // table moves.
  expect(depois).toEqual({ ...antes, escalas: antes.escalas + 1 });

  const pedir = (motivo_substituto: string) =>
    ana(`PATCH ${LOUVOR}/escalas/${DOMINGO}`, { precisa_substituto: true, motivo_substituto });
  // Four characters with its blanks, two without them: too little for a reason.
  expect((await pedir(' eu ')).status).toBe(400);
  expect((await pedir('Viagem')).status).toBe(204);
  const joana = (await como('joana')(`GET ${LOUVOR}/escalas`)).dados as Linha[];
  expect((await linhasDela(davi))[0]?.motivo_substituto).toBe('Viagem');
  // Davi has just read the reason, so it is stored; the same list read by Joana must not carry it
  // for anybody.
  expect(joana.filter((linha) => linha.motivo_substituto)).toEqual([]);

  const daSara = await sara(`PATCH ${LOUVOR}/escalas/${DOMINGO}`, { confirmada: true });
  const daRebeca = await criarConta('rebeca')(`PATCH ${LOUVOR}/escalas/${DOMINGO}`, {
    confirmada: true,
  });
  const sumiu = await ana(`PATCH ${LOUVOR}/escalas/outra`, { confirmada: true });
  // Who may not answer gets 403, while a schedule that does not exist gives 404 even to Ana.
  expect([daSara.status, daRebeca.status, sumiu.status]).toEqual([403, 403, 404]);
  await aoVivo.fechar();
});

test('a schedule without people shows only where it is asked for, a draft never', async () => {
  const { como } = abrirIgreja();
  const ler = async (query: string): Promise<Linha[]> =>
    (await como('davi')(`GET ${LOUVOR}/escalas${query}`)).dados;
  const oficina = (linhas: Linha[]) =>
    linhas.filter(({ escala_id }) => escala_id === 'louvor-oficina-2026-03-23');
  expect(oficina(await ler(''))).toEqual([]);
  const todas = await ler('?incluir_vazias=true');
  // The schedule stands as one line with an empty pessoa_id, so a reader has to look at
  // sem_participantes before looking for a person.
  expect(oficina(todas)).toMatchObject([{ sem_participantes: true, pessoa_id: '' }]);
  expect(todas.some(({ escala_id }) => escala_id === 'louvor-2026-03-18')).toBe(false);
});

test('days marked as unavailable free the places in every ministry, and stay free', async () => {
  const { como, ouvir, church } = abrirIgreja();
  const ana = como('ana');
  const noKids = church.escalas.get('kids-2026-03-15')?.itens[0];
  if (!noKids) throw new Error('O Kids não tem escala no domingo.');
  // Ana now stands in two ministries on the same Sunday, so one absence has to free places in
  // both.
  church.escalas.change('kids-2026-03-15', { itens: [{ ...noKids, pessoa_id: 'pessoa-ana' }] });
  // Kezia listens at Kids, not at Louvor, to prove that the news reaches the second ministry too.
  const aoVivo = await ouvir('kezia', 'min-kids');
  const serve = async () =>
    (await ana('GET /api/meu-inicio')).dados.escalas.map((escala: { data: string }) => escala.data);
  const marcar = (data_inicio: string, data_fim: string) =>
    ana('POST /api/indisponibilidades/minhas', { data_inicio, data_fim, motivo: 'Viagem' });
  // Refused are a period that ends before it begins and, below, one that was over yesterday.
  expect((await marcar('2026-03-15', '2026-03-14')).status).toBe(400);
  expect((await marcar('2026-03-01', '2026-03-11')).status).toBe(400);
  // Read after the two refusals, so that the comparison covers the accepted period alone.
  const antes = await tabelas(ana);

  const { dados } = await marcar('2026-03-13', '2026-03-16');
  // The day is named once, although several places were freed on it.
  expect(dados).toMatchObject({
    indisponibilidade: { tipo: 'periodo', data_fim: '2026-03-16', motivo: 'Viagem' },
    datas_liberadas: ['2026-03-15'],
  });
  expect(await aoVivo.proximo()).toEqual({ tipo: 'escala' });
  const depois = await tabelas(ana);
  expect(Object.keys(depois).filter((tabela) => depois[tabela] !== antes[tabela])).toEqual([
    'escalas',
    'indisponibilidades',
  ]);

  const { id } = dados.indisponibilidade;
  // Somebody else's period is answered as if it were not there, and it survives for Ana to delete.
  expect((await como('davi')(`DELETE /api/indisponibilidades/minhas/${id}`)).status).toBe(404);
  expect((await ana(`DELETE /api/indisponibilidades/minhas/${id}`)).status).toBe(204);
  // Deleting the period does not put her back into the places she lost.
  expect(await serve()).not.toContain('2026-03-15');
  expect((await como('novo')('POST /api/indisponibilidades/minhas', {})).status).toBe(403);
  await aoVivo.fechar();
});

test('the leader never reads "can" for a day on which the member cannot', async () => {
  const { como } = abrirIgreja();
  const [ana, davi] = [como('ana'), como('davi')];
  const lerPedidos = async () => (await ana('GET /api/minha-disponibilidade')).dados;
  const [encerrado, aberto] = await lerPedidos();
  expect([encerrado, aberto]).toMatchObject([{ aberto: false }, { aberto: true }]);
  const responder = (pedido: { pedido_id: string }, pode: string[]) =>
    ana(`PUT /api/minha-disponibilidade/${pedido.pedido_id}`, { pode });
  expect((await responder(encerrado, [])).status).toBe(409);

  const todos: string[] = aberto.cultos.map((culto: { evento_id: string }) => culto.evento_id);
  // She says yes to all services but the first, including the day of her hospital shift, where the
  // server has to overrule her.
  const { dados: respondido } = await responder(aberto, todos.slice(1));
  const respostas = respondido.cultos.map(
    (culto: { resposta: string; indisponivel: string | null }) =>
      `${culto.resposta} ${culto.indisponivel ?? ''}`.trim(),
  );
  expect(respostas[0]).toBe('nao');
  // The slice drops the first "nao", which was her own answer; the one left was sent as "pode" and
  // comes back with its reason.
  expect(respostas.filter((resposta: string) => resposta !== 'pode').slice(1)).toEqual([
    'nao Plantão no hospital',
  ]);

  const { cultos } = (await davi(`GET ${LOUVOR}/escalas/mes?mes=${aberto.mes}`)).dados;
  const impedimentos = cultos
    .filter((culto: { cancelado: boolean }) => !culto.cancelado)
    .flatMap((culto: { impedimentos: Record<string, string> }) => {
      const motivo = culto.impedimentos['pessoa-ana'];
      return motivo ? [motivo] : [];
    });
  // The leader reads both kinds of obstacle, the answer and the shift, in the order of the
  // services.
  expect(impedimentos).toEqual(['Respondeu que não pode', 'Plantão no hospital']);
});

test('the month tells its leaders what is left to do', async () => {
  const { como } = abrirIgreja();
  const mes = `${LOUVOR}/escalas/mes?mes=2026-03`;
  expect((await como('ana')(`GET ${mes}`)).status).toBe(403);
  const { cultos, equipe } = (await como('davi')(`GET ${mes}`)).dados;
  const situacoes = cultos.map(
    (culto: { data: string; situacao: string; vagas: number }) =>
      `${culto.data.slice(8)} ${culto.situacao} ${culto.vagas}`,
  );
  // The 12th is today and not over yet, so it is not "passou". Vacancies are counted for past and
  // cancelled services as well, so the number alone does not mean work to do.
  expect(situacoes).toEqual([
    '01 passou 0',
    '04 passou 7',
    '08 passou 1',
    '11 passou 7',
    '12 publicada 0',
    '15 publicada 0',
    '18 rascunho 0',
    '22 vaga 1',
    '25 cancelado 7',
    '29 publicada 0',
  ]);
  // Ana has not asked, yet they serve together: the wish of one of the two is enough.
  expect(
    equipe.find((pessoa: { pessoa_id: string }) => pessoa.pessoa_id === 'pessoa-ana'),
  ).toMatchObject({
    funcoes: ['Vocal', 'Teclado'],
    conjuge_nome: 'Davi Lima',
    servem_juntos: true,
    pediu_servir_junto: false,
    conjuge_na_equipe: true,
  });
});

test('either of a couple can ask to serve together', async () => {
  const ana = abrirIgreja().como('ana');
  const pedido = { conjuge_pediu: true, conjuge_nome: 'Davi Lima' };
  expect((await ana('GET /api/me/servir-junto')).dados).toMatchObject({ ativo: false, ...pedido });
  const mudar = await ana('PUT /api/me/servir-junto', { ativo: true });
  // Her own switch turns on, and what her husband asked for stays as it was.
  expect(mudar.dados).toMatchObject({ ativo: true, ...pedido });
});
