/*
 * Tests the answers of a member from the tap to what the card finally says, without rendering a
 * screen. abrirTela joins a test server, a query observer for the lines and the object from
 * criarRespostas, and records each change of the card. The church's state can be changed apart
 * from its reply, so a test can lose a reply, stop the reads or take lines away. Later tests hold
 * replies back to let answers overlap.
 */
import { QueryObserver } from '@tanstack/react-query';
import { createDataCache } from '@/core/data/data-cache';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { triggerLightHaptic } from '@/design/haptic';
import { estadoDaLinhaDaEscala } from '@/features/schedules/linha-da-escala';
import { criarRespostas } from '@/features/schedules/respostas/respostas';
import { type LeituraDasLinhas, ministryScheduleOptions } from '@/features/schedules/schedule-data';

// Replaced by a mock so that taps can be counted.
jest.mock('@/design/haptic', () => ({ triggerLightHaptic: jest.fn(async () => true) }));
const tique = jest.mocked(triggerLightHaptic);

const LINHAS = 'GET /api/ministerios/l/escalas';
const RESPONDER = 'PATCH /api/ministerios/l/escalas/e';
const CONFIRMO = { confirmada: true };
const NAO_POSSO = { precisaSubstituto: true, motivoSubstituto: 'viagem' };
const recusa = (status: number) => Response.json({ detail: 'Não deu.' }, { status });

/**
 * Set by abrirTela and run after each test, so that no observer or pending work reaches into the
 * next one.
 */
let fechar = () => {};
afterEach(() => fechar());

/** Ana, in two roles of one schedule, before a church that answers as told. */
async function abrirTela(
  responder: (guardar: () => void) => unknown,
  leitura: LeituraDasLinhas = {},
) {
  const eu = { escala_id: 'e', data: '2025-01-05', hora: '19:00', pessoa_id: 'ana' };
  // Ana's line stands twice for her two roles, and Davi's line must stay untouched by her answer.
  // While fora is true, reads of the lines get a 503.
  const igreja = { linhas: [eu, eu, { ...eu, pessoa_id: 'davi' }], fora: false };
  const ler = () => (igreja.fora ? recusa(503) : igreja.linhas);
  const { api, enviados } = servidorDeTeste({
    [LINHAS]: ler,
    [`${LINHAS}?incluir_vazias=true`]: ler,
    // The responder chooses both whether the answer is stored, by calling guardar, and what is
    // replied. A stored answer with a failed reply is therefore possible.
    [RESPONDER]: (body) =>
      responder(() => {
        igreja.linhas = igreja.linhas.map((linha) =>
          linha.pessoa_id === 'ana' ? Object.assign({ ...linha }, body) : linha,
        );
      }),
  });
  const cache = createDataCache();
  const linhas = new QueryObserver(cache, ministryScheduleOptions(api, scope, 'l', leitura));
  const respostas = criarRespostas({ api, cache, scope, ministerioId: 'l', pessoaId: 'ana' });
  const aoVivo = { ligado: true };
  const cartao = () => {
    const [minha] = linhas.getCurrentResult().data ?? [];
    // What was just tapped goes before what the lines say. With no line left the card is
    // undefined.
    return respostas.ler().optimisticByScale.e ?? (minha && estadoDaLinhaDaEscala(minha));
  };
  /** All that the card has said, in order. */
  const visto: (string | undefined)[] = [];
  const olhar = () => {
    const subscription = { isActive: () => aoVivo.ligado };
    respostas.usar({ linhas: linhas.getCurrentResult().data ?? [], subscription });
    // Notes changes alone, so repeated notices leave no trace. Before the first read the card is
    // undefined, as is the end of an empty list, so nothing is noted then either.
    if (visto.at(-1) !== cartao()) visto.push(cartao());
  };
  const pararDeOlhar = linhas.subscribe(olhar);
  fechar = () => {
    pararDeOlhar();
    respostas.encerrar();
  };
  await linhas.refetch();
  // The observer's own notice may come later than the end of the read, so the first state is
  // handed over by hand.
  olhar();
  respostas.assinar(olhar);
  tique.mockClear();
  return { respostas, igreja, linhas, aoVivo, visto, enviados };
}

/**
 * Reads of the lines are among the sent requests too, so the answers have to be picked out.
 */
const soDaResposta = (enviados: string[]) => enviados.filter((pedido) => pedido === RESPONDER);

test('a confirmation shows at once and stays; a second tap is the same answer', async () => {
  const { respostas, visto, enviados } = await abrirTela((guardar) => guardar());
  // The second tap comes while the first is still on its way. Both get the same result, but one
  // request and one haptic tap are all that follow.
  const toques = [respostas.responder('e', CONFIRMO), respostas.responder('e', CONFIRMO)];
  // Nothing has been awaited yet, so "confirmada" can't come from the church here.
  expect(visto).toEqual(['aguardando', 'confirmada']);
  expect(respostas.ler().busyScales.e).toBe(true);
  expect(await Promise.all(toques)).toEqual([{ ok: true }, { ok: true }]);
  expect(visto).toEqual(['aguardando', 'confirmada']);
  expect(soDaResposta(enviados())).toHaveLength(1);
  expect(tique).toHaveBeenCalledTimes(1);
  // The optimistic entry is gone at the end: the card now stays confirmed by the lines themselves.
  expect(respostas.ler()).toEqual({
    optimisticByScale: {},
    busyScales: { e: false },
    feedback: { kind: 'ok', text: 'Presença confirmada. A liderança já vê.' },
    recusas: {},
  });
});

const PERDIDA = 'Não foi possível enviar sua resposta agora. Tente de novo.';

type Falha = {
  responder: (guardar: () => void, igreja: { linhas: unknown[]; fora: boolean }) => unknown;
  /** What the card says after "confirmada". */
  depois?: (string | undefined)[];
  aviso: object;
};

test.each<[string, Falha]>([
  [
    'only the reply is lost',
    {
      // The answer is stored and the reply is a 502, so the success can be known only from the
      // lines.
      responder: (guardar) => {
        guardar();
        return recusa(502);
      },
      aviso: { kind: 'ok' },
    },
  ],
  [
    'half a reply comes',
    {
      // A reply cut in the middle of its JSON, with nothing stored. It carries no message from the
      // church, which is why the general text is expected.
      responder: () => new Response('{"ok":'),
      depois: ['aguardando'],
      aviso: { kind: 'error', text: PERDIDA },
    },
  ],
  [
    'the church is away altogether',
    {
      // Neither the answer nor a look at the lines gets through, so the card goes back and the
      // refusal's own message is shown.
      responder: (_, igreja) => {
        igreja.fora = true;
        return recusa(503);
      },
      depois: ['aguardando'],
      aviso: { kind: 'error', text: 'Não deu.' },
    },
  ],
  [
    'it arrives, and then the lines can’t be read',
    {
      responder: (guardar, igreja) => {
        guardar();
        igreja.fora = true;
      },
      aviso: { kind: 'ok' },
    },
  ],
  [
    'a leader has taken the line away',
    {
      // The card first returns to its old state and then vanishes when the new read has no line
      // for Ana.
      responder: (_, igreja) => {
        igreja.linhas = [];
        return recusa(403);
      },
      depois: ['aguardando', undefined],
      aviso: { kind: 'error', text: 'Não deu.' },
    },
  ],
])(
  'a confirmation ends with what the church holds: %s',
  async (_, { responder, depois = [], aviso }) => {
    // The callback runs when the answer is sent, by which time tela has its value.
    const tela = await abrirTela((guardar) => responder(guardar, tela.igreja));
    const resultado = await tela.respostas.responder('e', CONFIRMO);
    // A case without depois is one in which the church holds the confirmation, so the answer must
    // also report success.
    expect(resultado.ok).toBe(depois.length === 0);
    expect(tela.visto).toEqual(['aguardando', 'confirmada', ...depois]);
    expect(tela.respostas.ler()).toMatchObject({ busyScales: { e: false }, feedback: aviso });
    // Even after a lost or broken reply the answer itself isn't sent twice.
    expect(soDaResposta(tela.enviados())).toHaveLength(1);
  },
);

test('an answer that arrived unheard is told once the lines can be read', async () => {
  const tela = await abrirTela((guardar) => {
    guardar();
    tela.igreja.fora = true;
    // The answer is stored, but both its reply and the look at the lines fail, so it has to be
    // reported as an error for now.
    return recusa(502);
  });
  expect((await tela.respostas.responder('e', CONFIRMO)).ok).toBe(false);
  expect(tela.respostas.ler().feedback).toEqual({ kind: 'error', text: 'Não deu.' });
  tela.igreja.fora = false;
  // An ordinary read of the lines is enough to turn the error into a success; the member doesn't
  // answer again.
  await tela.linhas.refetch();
  expect(tela.visto.at(-1)).toBe('confirmada');
  expect(tela.respostas.ler().feedback).toMatchObject({ kind: 'ok' });
});

test.each([
  ['the member’s own schedules', {}],
  ['the whole team’s', { incluirVazias: true }],
])(
  'an answer whose reply went with the line is found a minute later, over %s',
  async (_, leitura) => {
    // Set before the screen is opened, so that all waiting started from there on follows the
    // test's clock.
    jest.useFakeTimers();
    try {
      const tela = await abrirTela((guardar) => {
        guardar();
        tela.igreja.fora = true;
        return recusa(502);
      }, leitura);
      await tela.respostas.responder('e', CONFIRMO);
      await jest.advanceTimersByTimeAsync(60_000);
      expect(tela.respostas.ler().feedback).toMatchObject({ kind: 'error' });
      tela.igreja.fora = false;
      // The church is back after 60 seconds, and the answer must be found by 91 seconds without
      // any tap.
      await jest.advanceTimersByTimeAsync(31_000);
      expect(tela.respostas.ler().feedback).toMatchObject({ kind: 'ok' });
      // Two more minutes must add no request: the looking stops once the answer is found.
      const lidas = tela.enviados().length;
      await jest.advanceTimersByTimeAsync(120_000);
      expect(tela.enviados()).toHaveLength(lidas);
    } finally {
      // Later tests wait on a real setTimeout and would hang with the fake clock.
      jest.useRealTimers();
    }
  },
);

test.each([
  [
    { data: '2025-01-12' },
    'O dia mudou: agora é domingo, 12 de janeiro, 19h · horário de Brasília.',
  ],
  [{ hora: '20:00' }, 'A hora mudou: agora é domingo, 5 de janeiro, 20h · horário de Brasília.'],
  [{ nome: 'Culto da família' }, undefined],
])('who confirms a schedule that was moved unseen is told: %j', async (mudanca, quando) => {
  const tela = await abrirTela((guardar) => guardar());
  // Changed after the screen has read the lines, so the member confirms with the old day or hour
  // in view.
  tela.igreja.linhas = tela.igreja.linhas.map((linha) => ({ ...linha, ...mudanca }));
  await tela.respostas.responder('e', CONFIRMO);
  const text = ['Presença confirmada. A liderança já vê.', quando].filter(Boolean).join(' ');
  // A new day or hour adds its sentence and the urgent flag, while a new name alone adds neither.
  expect(tela.respostas.ler().feedback).toEqual({
    kind: 'ok',
    text,
    ...(quando && { urgente: true }),
  });
});

test('a refused request for a substitute is told until its own schedule is answered', async () => {
  const { respostas } = await abrirTela((guardar) => guardar());
  // Refusals are kept by schedule, so the answer to "e" clears its own and leaves that of "outra".
  respostas.recusar('outra', 'Não deu.');
  respostas.recusar('e', 'Não deu.');
  await respostas.responder('e', CONFIRMO);
  expect(respostas.ler()).toMatchObject({
    feedback: { kind: 'ok' },
    recusas: { outra: 'Não deu.' },
  });
  expect(respostas.ler().recusas.e).toBeUndefined();
});

test('a request for a substitute fails in its own sheet, and gives no tap', async () => {
  const { respostas, enviados } = await abrirTela(() => recusa(422));
  // A reason as short as "oi" is turned down on the phone, as the empty list of sent answers below
  // shows.
  expect(await respostas.responder('e', { ...NAO_POSSO, motivoSubstituto: 'oi' })).toEqual({
    ok: false,
    error: 'Escreva o motivo para a liderança.',
  });
  expect(soDaResposta(enviados())).toEqual([]);
  expect(await respostas.responder('e', NAO_POSSO)).toEqual({ ok: false, error: 'Não deu.' });
  // The error goes back to the caller, which shows it in the sheet, so the general feedback stays
  // empty.
  expect(respostas.ler().feedback).toBeNull();
  expect(tique).not.toHaveBeenCalled();
});

/** Answers that stay on the way until they are let through, in any order. */
function aCaminho() {
  // Holds the resolvers in the order in which the requests reached the server: soltar[0] lets the
  // first one go.
  const soltar: ((resposta: unknown) => void)[] = [];
  const responder = () => new Promise<unknown>((chegou) => soltar.push(chegou));
  return { soltar, responder };
}
/**
 * Lets the waiting promises run, so that the request has reached the server. Without it soltar[0]
 * could still be missing, and the optional call would silently release nothing.
 */
const vezDosOutros = () => new Promise((continuar) => setTimeout(continuar, 0));

test('only the latest answer to a schedule touches its card', async () => {
  const { soltar, responder } = aCaminho();
  const { respostas, visto } = await abrirTela(responder);
  const primeira = respostas.responder('e', CONFIRMO);
  const segunda = respostas.responder('e', NAO_POSSO);
  await vezDosOutros();
  soltar[0]?.(recusa(422));
  // The overtaken answer ends without an error text, since its refusal no longer concerns the
  // card.
  expect(await primeira).toEqual({ ok: false });
  // The schedule stays busy for the second answer, although the first one has ended.
  expect(respostas.ler()).toMatchObject({ busyScales: { e: true }, feedback: null });
  expect(visto).toEqual(['aguardando', 'confirmada', 'substituto']);
  soltar[1]?.(recusa(422));
  await segunda;
  // With both refused, the card returns to what the church holds and not to the "confirmada" of
  // the first tap.
  expect(visto.at(-1)).toBe('aguardando');
  expect(respostas.ler().busyScales.e).toBe(false);
});

test.each([
  ['the live line has ended', false],
  ['the screen has closed', true],
])('a refusal that comes after %s leaves no card confirmed or busy', async (_, fechou) => {
  const { soltar, responder } = aCaminho();
  const { respostas, aoVivo, visto } = await abrirTela(responder);
  const resposta = respostas.responder('e', CONFIRMO);
  await vezDosOutros();
  // Both ways end the screen's interest while the request is still out: closing the answers
  // themselves, or just turning the live line off.
  if (fechou) respostas.encerrar();
  else aoVivo.ligado = false;
  soltar[0]?.(recusa(422));
  expect((await resposta).ok).toBe(false);
  expect(visto.at(-1)).toBe('aguardando');
  // The entry may be gone altogether after closing, and a missing one counts as not busy.
  expect(respostas.ler().busyScales.e ?? false).toBe(false);
  expect(respostas.ler().feedback).toBeNull();
});

test("nobody answers for somebody else's line", async () => {
  const { respostas, enviados } = await abrirTela((guardar) => guardar());
  const error = 'Você só pode responder à sua própria escala.';
  // "outra" isn't among the lines read. A request for a substitute gets the error back for its
  // sheet, a confirmation shows it in the feedback as well, and neither is sent.
  expect(await respostas.responder('outra', NAO_POSSO)).toEqual({ ok: false, error });
  expect(respostas.ler().feedback).toBeNull();
  expect(await respostas.responder('outra', CONFIRMO)).toEqual({ ok: false, error });
  expect(respostas.ler().feedback).toEqual({ kind: 'error', text: error });
  expect(soDaResposta(enviados())).toEqual([]);
});
