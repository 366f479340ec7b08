/*
 * Follows notices and ministry meetings through the endpoints: who sees them, how a series is made
 * and deleted, and which answers are refused. Each test opens a fresh church and acts as several
 * signed-in people against that one state. The outcome is read back mostly through other
 * endpoints, as a phone would see it, and in the last test also from the tables and their version
 * counters.
 */
import { abrirIgreja } from '@/local-church/test-api';

type Encontro = { id: string; data: string; titulo: string; confirmadas_pessoa_ids: string[] };

/**
 * Asks for `mostrar_no_site: true`, although the meetings made from it in the series come back
 * with false.
 */
const MODELO = {
  ministerio_id: 'min-jovens',
  titulo: 'Ensaio do coral',
  descricao: null,
  data: '2026-03-18',
  hora: '19:30',
  local: 'Templo Principal',
  maps_url: null,
  categoria: 'culto',
  vagas: null,
  visibilidade: 'ministerio',
  mostrar_no_site: true,
  cancelado: false,
};

test('a notice is seen on its days, and comes back from a deletion as it was', async () => {
  const { como } = abrirIgreja();
  const [ana, davi] = [como('ana'), como('davi')];
  const noInicio = async () =>
    (await ana('GET /api/meu-inicio')).dados.avisos.map(({ id }: { id: string }) => id);
  // Wrong on purpose: it ends the day before it begins. The blanks around the title must be gone
  // from the stored notice.
  const aviso = {
    ministerio_id: 'min-jovens',
    titulo: ' Fogueira ',
    corpo: '',
    ativo: true,
    inicio_em: '2026-03-13',
    fim_em: '2026-03-12',
  };
  expect((await davi('POST /api/avisos', aviso)).dados.detail).toBe(
    'O fim não pode vir antes do começo.',
  );
  const { dados: novo } = await davi('POST /api/avisos', { ...aviso, fim_em: null });
  expect(novo).toMatchObject({ titulo: 'Fogueira', autor_id: 'conta-davi' });
  // It begins on the 13th, which has not come yet. Without a beginning, in the next request, it
  // shows at once.
  expect(await noInicio()).not.toContain(novo.id);
  await davi(`PUT /api/avisos/${novo.id}`, { ...novo, inicio_em: null });
  expect(await noInicio()).toContain(novo.id);

  const antes = (await davi('GET /api/avisos')).dados;
  const antigo = antes.find(({ id }: { id: string }) => id === 'aviso-ensaio');
  expect((await davi('DELETE /api/avisos/aviso-ensaio')).status).toBe(204);
  // The deleted record is posted back whole, with its old id and by another account. The
  // comparison with `antes` requires that neither its fields nor its place in the list have
  // changed.
  await como('marta')('POST /api/avisos', antigo);
  expect((await davi('GET /api/avisos')).dados).toEqual(antes);
  // The phone that sends it a second time has missed the first reply.
  expect((await davi('POST /api/avisos', antigo)).status).toBe(409);
});

test('a series leaves out what exists, and ends where its leader says', async () => {
  const { como } = abrirIgreja();
  const [davi, ana] = [como('davi'), como('ana')];
  const datas = ['2026-03-18', '2026-03-25', '2026-04-01'];
  const dias = async () =>
    (await ana('GET /api/eventos-ministerio?orderBy=data')).dados
      .filter(({ titulo }: Encontro) => titulo === MODELO.titulo)
      .map(({ data }: Encontro) => data);
  // Puts a meeting of the same title on the middle date beforehand, for the series to run into.
  await davi('POST /api/eventos-ministerio', { ...MODELO, data: datas[1] });
  const criar = async () =>
    (await davi('POST /api/eventos-ministerio/serie', { modelo: MODELO, datas })).dados;

  const serie = await criar();
  expect(serie).toMatchObject({
    criados: [{ data: datas[0], mostrar_no_site: false }, { data: datas[2] }],
    pulados: [{ data: datas[1], motivo: 'já existe' }],
  });
  // With the three dates taken nothing is created, so there is no series to name and `serie_id` is
  // null.
  expect(await criar()).toMatchObject({ serie_id: null, criados: [], pulados: [{}, {}, {}] });
  expect(await dias()).toEqual(datas);

  const [primeiro] = serie.criados;
  // Cancelled is not deleted: the meeting still appears in the list until the series is deleted.
  await davi(`PATCH /api/eventos-ministerio/${primeiro.id}`, { cancelado: true });
  const apagar = (query = '') =>
    davi(`DELETE /api/eventos-ministerio/serie/${serie.serie_id}${query}`);
  // Of the series, only 1 April lies on or after the 19th. The meeting of 25 March does too, but
  // was made by itself, so it stays.
  await apagar('?a_partir_de=2026-03-19');
  expect(await dias()).toEqual(datas.slice(0, 2));
  await apagar();
  expect(await dias()).toEqual([datas[1]]);
  // The last deletion left the series without meetings, and its id is no longer found.
  expect((await apagar()).status).toBe(404);
});

test('whoever answers a meeting that is full, cancelled or not theirs is told so', async () => {
  const { como, church } = abrirIgreja();
  const [ana, sara, davi] = [como('ana'), como('sara'), como('davi')];
  const responder = async (quem: typeof ana, encontro: string, confirmada: boolean) =>
    (await quem(`PUT /api/eventos-ministerio/${encontro}/minha-confirmacao`, { confirmada }))
      .status;
  // A function, so that each check reads the row as it is by then.
  const acampamento = () => church.encontros.get('jovens-acampamento')?.confirmadas_pessoa_ids;
  const tabelas = async () => (await ana('GET /api/atualizacoes')).dados.tabelas;
  const antes = await tabelas();

  expect(await responder(ana, 'jovens-acampamento', true)).toBe(409);
  // Five places leave room for exactly one more: Ana gets in, her repeated answer is accepted
  // without adding her twice, and Davi finds it full.
  church.encontros.change('jovens-acampamento', { vagas: 5 });
  expect(await responder(ana, 'jovens-acampamento', true)).toBe(204);
  expect(await responder(ana, 'jovens-acampamento', true)).toBe(204);
  expect(acampamento()).toHaveLength(5);
  expect(await responder(davi, 'jovens-acampamento', true)).toBe(409);
  const depois = await tabelas();
  // Two writes changed something: the number of places raised the meeting's counter, and Ana's
  // first answer that of the confirmed. Her repetition and the refusals raised none, and the other
  // tables stand as before.
  expect(depois).toEqual({
    ...antes,
    eventos_ministerio: antes.eventos_ministerio + 1,
    eventos_ministerio_confirmadas: antes.eventos_ministerio_confirmadas + 1,
  });

  church.encontros.change('jovens-acampamento', { cancelado: true });
  expect(await responder(davi, 'jovens-acampamento', true)).toBe(403);
  // A cancelled meeting takes no new confirmation, but whoever had confirmed may still withdraw.
  expect(await responder(ana, 'jovens-acampamento', false)).toBe(204);
  expect(acampamento()).not.toContain('pessoa-ana');

  // Everybody sees the men's coffee; those of the ministry answer.
  expect(await responder(ana, 'homens-cafe', true)).toBe(403);
  // Ana's 403 is for a meeting she can see but not answer; for Sara this one does not even exist,
  // hence 404.
  expect(await responder(sara, 'jovens-acampamento', true)).toBe(404);
});
