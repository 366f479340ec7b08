/*
 * Checks who has the loudspeaker after calls, pauses, stops and sounds that break off, with a fake
 * phone in place of the sound platform. The mock writes what is asked of the phone into `telefone`
 * and keeps the listeners there too, so that a test can play a call or a lock-screen button
 * itself. Steps go through `fazer`, which lets pending promises and timers run, and `situacao()`
 * is then compared with one of three expected pictures.
 */
import type { Interruption, LockScreenEntry } from '@/platform/sound';

/** A phone with one loudspeaker, which others want too. */
const telefone = {
  estado: 'suspended',
  calaOsOutros: false,
  tela: null as LockScreenEntry | null,
  // Does nothing until `onInterruption` puts the engine's listener here.
  interromper: (_: Interruption) => {},
  apertar: (_: 'play' | 'pause') => {},
};

/**
 * Shared by all the fake nodes. It only has to accept the calls, for loudness is not looked at
 * here.
 */
const param = {
  value: 0,
  setValueAtTime() {},
  linearRampToValueAtTime() {},
  cancelScheduledValues() {},
};
/**
 * Serves as gain and as source alike, hence `gain` next to `start` and `stop`.
 */
const no = () => ({ connect() {}, disconnect() {}, gain: param, start() {}, stop() {} });

jest.mock('@/platform/sound', () => ({
  openSound: async () => ({
    currentTime: 0,
    // A getter, so that a context opened earlier also shows the phone's present state.
    get state() {
      return telefone.estado;
    },
    createGain: no,
    createBufferSource: no,
    async resume() {
      telefone.estado = 'running';
    },
    async suspend() {
      telefone.estado = 'suspended';
    },
  }),
  loadSound: async () => ({}),
  // Never calls back, so no voice reports its end here: after a stop, only the engine's own time
  // limit can let the phone go.
  whenEnded: () => {},
  holdAudioFocus: async (segurar: boolean) => {
    telefone.calaOsOutros = segurar;
  },
  onInterruption: async (avisar: typeof telefone.interromper) => {
    telefone.interromper = avisar;
  },
  showOnLockScreen: async (entrada: LockScreenEntry | null) => {
    telefone.tela = entrada;
  },
  onLockScreenButton: async (avisar: typeof telefone.apertar) => {
    telefone.apertar = avisar;
  },
}));

type Motor = typeof import('@/features/music-tools/pad/motor');
type Estado = typeof import('@/features/music-tools/pad-state');

let motor: Motor;
let estado: Estado;
beforeEach(() => {
  jest.useFakeTimers();
  // State and engine keep their variables at module level, so each test loads both anew. They come
  // from the same fresh registry, which makes `estado` the very state that the engine follows.
  jest.resetModules();
  estado = jest.requireActual<Estado>('@/features/music-tools/pad-state');
  motor = jest.requireActual<Motor>('@/features/music-tools/pad/motor');
  return fazer(() => tocar(G));
});

const escolher = (tom: number) => estado.mudarEstadoDoPad({ tom });
function tocar(tom: number) {
  estado.mudarEstadoDoPad({ tom, tocando: true });
  motor.tocar(tom);
}
function parar() {
  estado.mudarEstadoDoPad({ tocando: false });
  motor.parar();
}

/**
 * Semitones above C, which are also the places in `SONS_DO_PAD`.
 */
const [C, D, G] = [0, 2, 7];

/** Does something, and gives the phone the time for what follows from it. */
async function fazer(acao: () => void) {
  acao();
  // The async form lets promises settle between timers. 100 ms stays far below the 4000 ms after
  // which the engine gives up on a fade.
  await jest.advanceTimersByTimeAsync(100);
}

/**
 * `soa` tells only that the sound context runs, so a pad that still fades out counts as sounding.
 */
const situacao = () => {
  const { tom, tocando } = estado.estadoDoPad();
  const { calaOsOutros, tela } = telefone;
  const soa = telefone.estado === 'running';
  return { tom, tocando, soa, calaOsOutros, tela: tela?.title };
};
/**
 * A pause keeps the other apps silent and the entry on the lock screen; switched off, the pad
 * gives up both.
 */
const TOCANDO = { tom: G, tocando: true, soa: true, calaOsOutros: true, tela: 'Pad em G' };
const PAUSADO = { ...TOCANDO, tocando: false, soa: false };
const DESLIGADO = { ...PAUSADO, calaOsOutros: false, tela: undefined };

test('after a call the key that sounded goes on, under its own name', async () => {
  expect(situacao()).toEqual(TOCANDO);
  await fazer(() => telefone.interromper('began'));
  expect(situacao()).toEqual(PAUSADO);
  await fazer(() => escolher(D));
  expect(situacao()).toEqual({ ...PAUSADO, tom: D });
  // `retomar` takes the key from `pausado`, where G was kept, and not the D chosen meanwhile.
  await fazer(() => telefone.interromper('ended'));
  expect(situacao()).toEqual(TOCANDO);
});

test('the key chosen during a pause sounds when it is asked for', async () => {
  await fazer(() => telefone.interromper('began'));
  await fazer(() => escolher(D));
  await fazer(() => tocar(estado.estadoDoPad().tom));
  expect(situacao()).toEqual({ ...TOCANDO, tom: D, tela: 'Pad em D' });
  // The call ends when D has already been asked for; G must not come back.
  await fazer(() => telefone.interromper('ended'));
  expect(estado.estadoDoPad().tom).toBe(D);
});

test('what the member has paused on the lock screen no call resumes', async () => {
  await fazer(() => telefone.apertar('pause'));
  expect(situacao()).toEqual(PAUSADO);
  await fazer(() => telefone.interromper('began'));
  // The button paused with `por: 'pessoa'`, and 'ended' resumes only what 'telefone' has paused.
  await fazer(() => telefone.interromper('ended'));
  expect(situacao()).toEqual(PAUSADO);
  await fazer(() => telefone.apertar('play'));
  expect(situacao()).toEqual(TOCANDO);
});

test('another app that plays on keeps the sound until the member asks for it', async () => {
  await fazer(() => telefone.interromper('began'));
  // Matches neither branch of the engine's listener, so the pause stands.
  await fazer(() => telefone.interromper('ended-for-good'));
  expect(situacao()).toEqual(PAUSADO);
  // Set by hand, as if the other app had taken the sound; the last check then needs a new request
  // for it.
  telefone.calaOsOutros = false;
  await fazer(() => tocar(estado.estadoDoPad().tom));
  expect(situacao()).toEqual(TOCANDO);
});

test('stopped before it could sound, or while paused, it leaves the phone to the others', async () => {
  await fazer(() => telefone.interromper('began'));
  await fazer(parar);
  expect(situacao()).toEqual(DESLIGADO);
  await fazer(() => {
    tocar(C);
    parar();
  });
  expect(situacao()).toEqual({ ...DESLIGADO, tom: C });
});

test('a sound that broke off, and never tells of its end, doesn’t keep the phone either', async () => {
  await fazer(parar);
  // After 100 ms the fade of 3000 ms is still under way, and the phone still held.
  expect(situacao()).toEqual({ ...TOCANDO, tocando: false });
  // Longer than the fade and its grace together: 3000 + 1000 ms.
  await jest.advanceTimersByTimeAsync(5000);
  expect(situacao()).toEqual(DESLIGADO);
});
