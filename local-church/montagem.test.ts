/*
 * Plays a leader who fills schedules by hand, lets a month be filled automatically, plans
 * rehearsals and takes changes back. Requests go through the API, mostly as Davi, while the
 * outcome is often read straight from the tables of the church that montando opened, so both the
 * reply and what was stored are checked. Each test has a church of its own, but within a test the
 * steps build on each other and can't be reordered.
 */
import type { Lugar } from '@/local-church/registros/escalas';
import { abrirIgreja } from '@/local-church/test-api';

const LOUVOR = '/api/ministerios/min-louvor/escalas';
/** Has no schedule yet; the one of the 12th is a draft, that of the 5th the team has seen. */
const VAZIO = 'oracao-2026-04-08';

type Culto = { evento_id: string; situacao: string; status: string; itens: Lugar[] };

/** Davi's hands on the month, and what the church holds afterwards. */
function montando() {
  const igreja = abrirIgreja();
  const davi = igreja.como('davi');
  // Lists the places in their stored order, as 'Vocal ana', and gives undefined while the service
  // has no schedule of this ministry.
  const quemServe = (evento: string) =>
    igreja.church.escalas
      .rows()
      .find((e) => e.ministerio_id === 'min-louvor' && e.quando.evento_id === evento)
      ?.itens.map(({ funcao, pessoa_id }) => `${funcao} ${pessoa_id.slice('pessoa-'.length)}`);
  return {
    ...igreja,
    davi,
    quemServe,
    // `no` is the person who gives up the place. Without one, null is sent, which asks for an open
    // place.
    colocar: (evento: string, funcao: string, quem: string, no: string | null = null) =>
      davi(`PUT ${LOUVOR}/culto/${evento}/posto`, {
        funcao,
        pessoa_id: `pessoa-${quem}`,
        substituir: no && `pessoa-${no}`,
      }),
    // Looks at April 2026 alone: a service of another month comes back as undefined.
    doMes: async (evento: string): Promise<Culto | undefined> =>
      (await davi(`GET ${LOUVOR}/mes?mes=2026-04`)).dados.cultos.find(
        (culto: Culto) => culto.evento_id === evento,
      ),
  };
}

test('placed, moved and swapped: nobody is lost, nobody stands twice, the couple comes together', async () => {
  const { colocar, quemServe, church } = montando();
  // Ana asked for nothing, but Davi serves only with her.
  expect((await colocar(VAZIO, ' violão', 'davi')).dados).toEqual({
    conjuge: { pessoa_id: 'pessoa-ana', funcao: 'Vocal' },
  });
  // The first request said ' violão' and still met the post, whose own spelling was stored. Now
  // Davi is found there, and colocar returns before it writes anything.
  expect((await colocar(VAZIO, 'Violão', 'davi')).dados).toEqual({});
  expect((await colocar(VAZIO, 'Ministração', 'davi')).dados).toEqual({ saiu_de: 'Violão' });
  await colocar(VAZIO, 'Vocal', 'joana');
  // The list is Vocal ana, Ministração davi, Vocal joana. Joana takes over Davi's position and he
  // takes hers, which gives Vocal ana, Ministração joana, Vocal davi.
  expect((await colocar(VAZIO, 'Ministração', 'joana', 'davi')).dados).toEqual({
    trocou_com: { pessoa_id: 'pessoa-davi', funcao: 'Vocal' },
  });
  // Bruna has no place to hand over, so Davi is out. Ana stays: colocar brings a spouse in, but
  // takes none out.
  await colocar(VAZIO, 'Vocal', 'bruna', 'davi');
  expect(quemServe(VAZIO)).toEqual(['Vocal ana', 'Ministração joana', 'Vocal bruna']);

  const recusas = [
    // Another leader has filled the last place, or changed who is in it.
    await colocar(VAZIO, 'Vocal', 'lia'),
    await colocar(VAZIO, 'Vocal', 'lia', 'davi'),
    // On duty at the hospital; not in the ministry.
    await colocar('oracao-2026-04-15', 'Vocal', 'ana'),
    await colocar(VAZIO, 'Violão', 'sergio'),
  ];
  // In each case colocar returns its sentence before gravarEquipe is reached, so a refusal leaves
  // the team as it was.
  expect(recusas.map(({ status }) => status)).toEqual([409, 409, 409, 409]);
  expect(recusas[2]?.dados.detail).toContain('Plantão no hospital');
  expect((await colocar('culto-nenhum', 'Vocal', 'lia')).status).toBe(404);
  // A new schedule is made just when the service has none; all the later placements went into the
  // same row.
  expect(church.escalas.rows().filter((e) => e.quando.evento_id === VAZIO)).toHaveLength(1);
});

test('a deleted schedule comes back whole, however often it is asked for', async () => {
  const { davi, church, doMes } = montando();
  const id = 'louvor-2026-03-29';
  const evento = 'culto-2026-03-29';
  // A schedule rebuilt from the picture alone would have null in both fields, so they show that
  // the deleted row itself returns.
  church.escalas.change(id, { nome: 'Domingo de ceia', observacoes: 'Cheguem cedo.' });
  const antes = church.escalas.get(id);
  const { postos, itens, status } = (await davi(`GET ${LOUVOR}/mes?mes=2026-03`)).dados.cultos.find(
    (culto: Culto) => culto.evento_id === evento,
  );
  const restaurar = (de: string, retrato: object) =>
    davi(`PUT ${LOUVOR}/culto/${de}/restaurar`, {
      existia: true,
      status,
      postos,
      itens,
      ...retrato,
    });

  expect((await davi(`DELETE ${LOUVOR}/${id}`)).status).toBe(204);
  expect((await davi(`GET ${LOUVOR}/${id}/completa`)).status).toBe(404);
  // Round one finds the row among the deleted ones, puts it back under its old id and drops the
  // deleted copy. Round two finds it as the current schedule and writes the same picture over it.
  for (const _ of [1, 2]) {
    expect((await restaurar(evento, {})).status).toBe(204);
    expect(church.escalas.get(id)).toEqual(antes);
  }

  // A first placement is taken back: the schedule goes, unless others have put something into it.
  const nada = { existia: false, status: null, itens: [] };
  await davi(`PUT ${LOUVOR}/culto/${VAZIO}/posto`, {
    funcao: 'Vocal',
    pessoa_id: 'pessoa-lia',
    substituir: null,
  });
  // The first call deletes the schedule, which holds nothing but people. The second finds none and
  // must not create an empty one.
  await restaurar(VAZIO, nada);
  await restaurar(VAZIO, nada);
  expect((await doMes(VAZIO))?.status).toBeNull();
  // This picture still carries the people of 29 March, so a new draft is written even though
  // existia is false.
  await restaurar(VAZIO, { existia: false, status: 'rascunho' });
  const escala = church.escalas.rows().find((e) => e.quando.evento_id === VAZIO);
  church.escalas.change(escala?.id ?? '', { musicas: antes?.musicas });
  // With songs in it the schedule no longer holds people alone: it loses its team, but the row and
  // the songs stay.
  await restaurar(VAZIO, nada);
  expect(church.escalas.get(escala?.id ?? '')).toMatchObject({
    itens: [],
    musicas: antes?.musicas,
  });
});

test('the automatic month keeps what was chosen by hand, and couples together', async () => {
  const { davi, church, colocar, quemServe, doMes } = montando();
  const montar = async (dividir_por_igual: boolean) =>
    (await davi(`POST ${LOUVOR}/automatica`, { mes: '2026-04', dividir_por_igual })).dados;
  const publicada = quemServe('culto-2026-04-05');
  await colocar(VAZIO, 'Vocal', 'priscila');
  // Nobody but Ana would play on the day of her duty.
  const teclado = church.vinculos.get('min-louvor-rebeca');
  church.vinculos.change('min-louvor-rebeca', { funcao_ids: [] });

  const cheio = await montar(false);
  expect(cheio).toMatchObject({
    teto: null,
    vagas: [{ evento_id: 'oracao-2026-04-15', funcao: 'Teclado', motivo: 'ninguem' }],
  });
  expect(cheio.total - cheio.preenchidos).toBe(1);
  expect(quemServe('culto-2026-04-05')).toEqual(publicada);
  expect(quemServe(VAZIO)).toContain('Vocal priscila');
  expect(await doMes(VAZIO)).toMatchObject({ status: 'rascunho', situacao: 'rascunho' });
  // For each service with new placements, Davi and Ana must be among them both or neither, and a
  // set as long as the list means that nobody was placed twice.
  for (const evento_id of new Set(cheio.novos.map((novo: Culto) => novo.evento_id))) {
    const servem = cheio.novos
      .filter((novo: Culto) => novo.evento_id === evento_id)
      .map(({ pessoa_id }: Lugar) => pessoa_id);
    expect(servem.includes('pessoa-davi')).toBe(servem.includes('pessoa-ana'));
    expect(new Set(servem).size).toBe(servem.length);
  }

  // Rebeca can play again, so the second run starts with the full team.
  church.vinculos.change('min-louvor-rebeca', { funcao_ids: teclado?.funcao_ids });
  const dividido = await montar(true);
  const vezes = new Map<string, number>();
  for (const { pessoa_id } of dividido.novos) {
    vezes.set(pessoa_id, (vezes.get(pessoa_id) ?? 0) + 1);
  }
  expect(Math.max(...vezes.values())).toBeLessThanOrEqual(dividido.teto);
  // The first run had left no gap but the Teclado of the 15th, so this Baixo was filled then. What
  // an earlier run placed can be taken out again when the work is shared evenly, unlike Priscila's
  // place below.
  expect(dividido.vagas).toContainEqual({
    evento_id: 'oracao-2026-04-29',
    funcao: 'Baixo',
    motivo: 'teto',
  });
  expect(quemServe(VAZIO)).toContain('Vocal priscila');

  // Both drafts and new ones; the cancelled and the published stay out.
  const publicados = (await davi(`POST ${LOUVOR}/publicar-mes`, { mes: '2026-04' })).dados;
  expect(publicados).toBe(8);
  // The reply counts the schedules published by this very call, and the first one left no draft to
  // publish.
  expect((await davi(`POST ${LOUVOR}/publicar-mes`, { mes: '2026-04' })).dados).toBe(0);
});

const ESCALA = {
  nome: 'Ensaio',
  status: 'rascunho',
  pedir_confirmacao: true,
  observacoes: '',
  itens: [{ pessoa_id: 'pessoa-ana', funcao: 'Vocal' }],
};
/**
 * The blank local is read back as null in a later test.
 */
const ENSAIO = { ...ESCALA, so_do_ministerio: true, data: '2026-03-31', hora: null, local: ' ' };

// The last column is a list of days, a number of rehearsals or a refusal with 400. Weekly from 31
// March to 22 September is 175 days, so 25 steps and 26 dates; one week more makes 27.
test.each([
  ['one rehearsal', {}, ['03-31']],
  ['each month, on its last day', { repetir: 'mensal' }, ['03-31', '04-30', '05-31', '06-30']],
  [
    'every second week',
    { repetir: 'quinzenal', repetir_ate: '2026-04-28' },
    ['03-31', '04-14', '04-28'],
  ],
  ['ends before it begins', { repetir: 'semanal', repetir_ate: '2026-03-30' }, 400],
  ['26 are the most', { repetir: 'semanal', repetir_ate: '2026-09-22' }, 26],
  ['27 are too many', { repetir: 'semanal', repetir_ate: '2026-09-29' }, 400],
])('%s', async (_, repeticao, esperado) => {
  const { davi, church } = montando();
  const { status, dados } = await davi(`POST ${LOUVOR}`, { ...ENSAIO, ...repeticao });
  const serie = church.escalas.rows().filter(({ nome }) => nome === 'Ensaio');
  // A refused series must leave no row behind, not even its first dates.
  if (esperado === 400) return expect([status, serie]).toEqual([400, []]);
  expect(serie[0]?.id).toBe(dados.id);
  expect(new Set(serie.map((escala) => escala.recorrencia_id)).size).toBe(1);
  if (typeof esperado === 'number') return expect(serie).toHaveLength(esperado);
  // Only a schedule with a day of its own has `data` in quando; one of a service has evento_id
  // instead. The slice turns '2026-03-31' into '03-31'.
  expect(serie.map(({ quando }) => 'data' in quando && quando.data.slice(5))).toEqual(esperado);
});

test('a ministry’s own draft is found again by its leaders alone, and keeps the answers when edited', async () => {
  const { davi, como, church } = montando();
  const { id } = (await davi(`POST ${LOUVOR}`, ENSAIO)).dados;
  // Rows without a status are dropped here, so that just those with a schedule are compared.
  const linhas = async (quem: typeof davi, query = '') =>
    (await quem(`GET ${LOUVOR}${query}`)).dados.filter((l: { status?: string }) => l.status);
  expect(await linhas(davi, '?incluir_vazias=true')).toMatchObject([
    { escala_id: id, status: 'rascunho', so_do_ministerio: true },
  ]);
  expect(await linhas(davi)).toEqual([]);
  expect(await linhas(como('ana'), '?incluir_vazias=true')).toEqual([]);

  const salvar = (corpo: object) => davi(`PUT ${LOUVOR}/${id}`, { ...ENSAIO, ...corpo });
  await salvar({ status: 'publicada' });
  await como('ana')(`PATCH ${LOUVOR}/${id}`, { confirmada: true });
  const itens = [...ESCALA.itens, { pessoa_id: 'pessoa-lia', funcao: 'Vocal' }];
  expect((await salvar({ status: 'publicada', hora: '20:00', itens })).dados).toEqual({ id });
  // The body said nothing about confirmations: Ana keeps the one she gave, and Lia, who is new,
  // starts without.
  expect((await davi(`GET ${LOUVOR}/${id}/completa`)).dados).toMatchObject({
    hora_inicio: '20:00',
    local: null,
    itens: [{ confirmada: true }, { confirmada: false }],
  });
  expect((await salvar({ nome: ' ' })).status).toBe(400);

  // A service has one schedule of each ministry, and none once it is cancelled.
  const doCulto = (evento_id: string, corpo = {}) =>
    davi(`POST ${LOUVOR}`, { ...ESCALA, evento_id, data: '2026-01-01', ...corpo });
  expect((await doCulto(VAZIO, { status: 'publicada', itens: [] })).status).toBe(400);
  const nova = (await doCulto(VAZIO)).dados;
  // The day comes from the service, not from the 2026-01-01 that was sent along.
  expect((await davi(`GET ${LOUVOR}/${nova.id}/completa`)).dados.data).toBe('2026-04-08');
  expect((await doCulto(VAZIO)).status).toBe(409);
  church.eventos.change('oracao-2026-04-22', { cancelado: true });
  expect((await doCulto('oracao-2026-04-22')).status).toBe(404);
});
