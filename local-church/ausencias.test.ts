/*
 * Plays out absences and availability requests against a church in memory, checking both what the
 * endpoints answer and what its tables then hold. Each test opens a church of its own, so nothing
 * carries over between them. `como` signs somebody in and gives a function that takes a method
 * with a path, and a body, and resolves to `status` and `dados`. The requests and the `church`
 * object share one state, which lets a test prepare or inspect records directly between calls.
 */
import { abrirIgreja } from '@/local-church/test-api';

const LOUVOR = '/api/ministerios/min-louvor';
const AUSENCIAS = `${LOUVOR}/indisponibilidades`;
const DOMINGO = { data_inicio: '2026-03-15', data_fim: '2026-03-15' };

/**
 * Overrides come last, so a body holds nulls wherever the caller is silent: `nova('caio', {})` is
 * a period without dates, which must be refused.
 */
const nova = (quem: string, quando: object) => ({
  pessoa_id: `pessoa-${quem}`,
  tipo: 'periodo',
  data_inicio: null,
  data_fim: null,
  dia_semana: null,
  motivo: null,
  observacao: null,
  ...quando,
});

test('an absence opens places in every ministry, and taken back fills those that nobody has taken', async () => {
  const { como, church } = abrirIgreja();
  const davi = como('davi');
  const naoServe = { pessoa_id: 'pessoa-ana', funcao: 'Auxiliar' };
  const [noKids] = church.escalas.get('kids-2026-03-15')?.itens ?? [];
  if (!noKids) throw new Error('O Kids não tem escala no domingo.');
  // `change` is handed the whole list, so the first place is repeated beside the one added for
  // Ana. This puts her on a second ministry's schedule.
  church.escalas.change('kids-2026-03-15', { itens: [noKids, { ...noKids, ...naoServe }] });
  // Kept by reference: the `toBe` after the preview fails even if an equal list has been written
  // back.
  const antes = church.escalas.get('louvor-2026-03-15')?.itens;

  const ausencia = nova('ana', DOMINGO);
  const { dados: previa } = await davi(`POST ${AUSENCIAS}/previa`, ausencia);
  expect(
    previa.escalas.map(
      (escala: { hora: string; funcao: string; outro_ministerio: string | null }) =>
        `${escala.hora} ${escala.funcao} ${escala.outro_ministerio ?? ''}`.trim(),
    ),
  ).toEqual(['10:00 Vocal', '10:00 Teclado', '10:00 Auxiliar Kids', '20:00 Vocal']);
  expect(previa.cultos).toBe(1);
  expect(church.escalas.get('louvor-2026-03-15')?.itens).toBe(antes);
  const { registro, saidas } = (await davi(`POST ${AUSENCIAS}`, ausencia)).dados;
  expect(saidas).toEqual(previa.escalas);
  // The body sent `motivo: null`, so the server has to supply some text of its own.
  expect(registro).toMatchObject({
    motivo: expect.stringMatching(/./),
    registrado_por: 'Davi Lima',
  });
  // Only the team's own places at that service count as vacant here, not the Kids one nor the one
  // at 20:00.
  const { cultos, registros } = (await davi(`GET ${AUSENCIAS}?mes=2026-03`)).dados;
  expect(cultos.find(({ data }: { data: string }) => data === '2026-03-15').postos_vagos).toEqual([
    'Vocal',
    'Teclado',
  ]);
  expect(registros).toContainEqual(registro);

  church.indisponibilidades.delete('indisponivel-viagem');
  await davi(`PUT ${LOUVOR}/escalas/culto/culto-2026-03-15/posto`, {
    funcao: 'Vocal',
    pessoa_id: 'pessoa-priscila',
    substituir: null,
  });
  // The first answer may have been lost.
  for (const _ of [1, 2]) {
    // Four places were left and Priscila now holds one, hence 3 and 1. The second round finds Ana
    // already back in three, which `devolver` counts as given back, so the numbers stay.
    const { dados } = await davi(`POST ${AUSENCIAS}/${registro.id}/desfazer`);
    expect(dados).toEqual({ devolvidos: 3, nao_devolvidos: 1 });
  }
  const depois = church.escalas.get('louvor-2026-03-15')?.itens ?? [];
  expect(depois.filter(({ pessoa_id }) => pessoa_id === 'pessoa-ana')).toEqual([
    antes?.find(({ funcao }) => funcao === 'Teclado'),
  ]);
});

test('a weekday for good, removed and back; for people of the own team only', async () => {
  const { como, church } = abrirIgreja();
  const [davi, kezia] = [como('davi'), como('kezia')];
  // Weekday 0 is Sunday, as the dates expected below show.
  const domingos = nova('caio', { tipo: 'fixa', dia_semana: 0, motivo: 'Plantão' });
  const { registro, saidas } = (await davi(`POST ${AUSENCIAS}`, domingos)).dados;
  // On the first of them he also plays two instruments at a rehearsal.
  expect(saidas.map(({ data }: { data: string }) => data)).toEqual([
    '2026-03-15',
    '2026-03-15',
    '2026-03-15',
    '2026-03-22',
    '2026-04-05',
    '2026-04-12',
  ]);
  // Services touched are more than places left: ten here, against six places on four dates.
  expect(registro.cultos).toHaveLength(10);
  // A record is reached only through its own ministry: Kezia's address carries a valid id, yet
  // gets 404, and the record is still there for Davi to delete.
  const deKids = `/api/ministerios/min-kids/indisponibilidades/${registro.id}`;
  expect((await kezia(`DELETE ${deKids}`)).status).toBe(404);
  expect((await davi(`DELETE ${AUSENCIAS}/${registro.id}`)).status).toBe(204);
  expect(church.indisponibilidades.get(registro.id)).toBeUndefined();
  expect((await davi(`POST ${AUSENCIAS}/${registro.id}/restaurar`)).status).toBe(204);
  expect(church.indisponibilidades.get(registro.id)).toMatchObject({ motivo: 'Plantão' });

  // In order: somebody outside the team, a period without dates, a fixed absence without a
  // weekday, an end before its beginning, and a period wholly in the past.
  const recusas = [
    nova('sergio', DOMINGO),
    nova('caio', {}),
    nova('caio', { tipo: 'fixa' }),
    nova('caio', { data_inicio: '2026-03-15', data_fim: '2026-03-14' }),
    nova('caio', { data_inicio: '2026-03-01', data_fim: '2026-03-11' }),
  ];
  // `Promise.all` keeps the order of the bodies, so each status lines up with its refusal.
  const status = await Promise.all(
    recusas.map(async (corpo) => (await davi(`POST ${AUSENCIAS}`, corpo)).status),
  );
  expect(status).toEqual([404, 400, 400, 400, 400]);
});

test('a team is asked once about a month, and its answers go with the question', async () => {
  const { como } = abrirIgreja();
  const [ana, davi] = [como('ana'), como('davi')];
  const ler = async (mes: string) => (await davi(`GET ${LOUVOR}/disponibilidade?mes=${mes}`)).dados;
  const pedir = (corpo: object) =>
    davi(`POST ${LOUVOR}/disponibilidade/pedidos`, {
      mes: '2026-05',
      respostas_ate: '2026-03-12',
      recado: ' ',
      ...corpo,
    });
  expect((await ler('2026-05')).meses).toEqual([
    { mes: '2026-03', ja_pedido: true },
    { mes: '2026-04', ja_pedido: true },
    { mes: '2026-05', ja_pedido: false },
  ]);
  // The deadline of 12 March is accepted further down, and one day earlier is not.
  expect((await pedir({ respostas_ate: '2026-03-11' })).status).toBe(400);
  expect((await pedir({ mes: '2026-02' })).status).toBe(400);
  const { pedido, pessoas } = (await pedir({})).dados;
  // A message of blanks is stored as null.
  expect([pedido.recado, pessoas]).toEqual([null, 11]);
  expect((await pedir({})).status).toBe(409);

  const { cultos, equipe } = await ler('2026-05');
  expect([cultos[0].postos, equipe.length]).toEqual([7, 11]);
  // Ana says yes to the first service, then records an absence for that same day. The absence must
  // win, so no answer is left with `pode` true, while there is still one answer per service.
  await ana(`PUT /api/minha-disponibilidade/${pedido.id}`, { pode: [cultos[0].evento_id] });
  await ana('POST /api/indisponibilidades/minhas', {
    data_inicio: cultos[0].data,
    data_fim: cultos[0].data,
    motivo: 'Viagem',
  });
  const { respostas } = await ler('2026-05');
  expect(respostas).toHaveLength(cultos.length);
  expect(respostas.some(({ pode }: { pode: boolean }) => pode)).toBe(false);

  // Withdrawing the request takes its answers along: the month may be asked about again, and
  // starts empty.
  expect((await davi(`DELETE ${LOUVOR}/disponibilidade/pedidos/${pedido.id}`)).status).toBe(204);
  expect((await pedir({})).status).toBe(200);
  expect((await ler('2026-05')).respostas).toEqual([]);
});
