/*
 * Plays the pad and the sound that the other tools share on a simulated phone, which can take a
 * call, lose its output, have a cable plugged in and show a lock screen. Steps go through `fazer`,
 * which acts and then moves the fake clock, so that fades and promises get their turn. `situacao`
 * sets what the app believes beside what the phone does. `alto` and `mockCelular` are shared by
 * all the tests, so a test must not leave its sound held.
 */
import { NativeModules } from 'react-native';
import { alternarPad, escolherTomDoPad, pararPad, tocarPad } from '@/features/music-tools/pad';
import { estadoDoPad } from '@/features/music-tools/pad-state';
import { segurarSom, somLigado } from '@/features/music-tools/som-das-ferramentas';
import { createSpeaker } from '@/scripts/phone/speaker';

const alto = createSpeaker((nomes) => Object.assign(globalThis, nomes));
NativeModules.AudioAPIModule = alto.modules.AudioAPIModule;
// A factory that throws makes loading the module fail, as it would where it isn't installed.
jest.mock('react-native-worklets', () => {
  throw new Error('not on this phone');
});
jest.mock('expo-asset', () => ({
  Asset: { fromModule: () => ({ downloadAsync: async () => ({ uri: 'file:///pad' }) }) },
}));

/**
 * Jest lifts the mocks above this line, and lets their factories use outside variables whose names
 * begin with `mock`. The functions below read it when they are called, not when the mock is made,
 * so it exists by then.
 */
const mockCelular = { naFrente: true, ouvintes: new Set<() => void>() };
jest.mock('@/platform/app-activity', () => ({
  appActivity: () => (mockCelular.naFrente ? 'active' : 'background'),
  onAppActivity: (avisar: () => void) => {
    mockCelular.ouvintes.add(avisar);
    return () => mockCelular.ouvintes.delete(avisar);
  },
}));

beforeAll(() => jest.useFakeTimers());

/** Does something, and gives the phone the time for what follows from it. */
async function fazer(acao: () => unknown, ms = 100) {
  // Not awaited: an action that waits for a timer could never finish before the clock below has
  // moved.
  acao();
  await jest.advanceTimersByTimeAsync(ms);
}

const [C, D, G] = [0, 2, 7];
const situacao = () => {
  const { tom, tocando } = estadoDoPad();
  const [calaOsOutros, tela] = [alto.othersAreSilent(), alto.lockScreen()];
  return { tom, tocando, soa: alto.hear().length > 0, calaOsOutros, tela };
};
const TOCANDO = { tom: G, tocando: true, soa: true, calaOsOutros: true, tela: 'Pad em G' };
/**
 * A pause keeps its hold on the phone: the others stay silent and the lock screen keeps its entry.
 * Ending the pad gives up both, as in `DESLIGADO`.
 */
const PAUSADO = { ...TOCANDO, tocando: false, soa: false };
const DESLIGADO = { ...PAUSADO, calaOsOutros: false, tela: undefined };

describe('the pad', () => {
  beforeEach(() => fazer(() => tocarPad(G)));
  afterEach(async () => {
    // Five seconds outlast the fade, and after them nothing may be left open.
    await fazer(pararPad, 5000);
    expect(alto.open()).toEqual([]);
  });

  test('after a call the key that sounded goes on, under its own name', async () => {
    expect(situacao()).toEqual(TOCANDO);
    await fazer(() => alto.interrupt('began'));
    expect(situacao()).toEqual(PAUSADO);
    await fazer(() => escolherTomDoPad(D));
    // The chosen key and the paused one are kept apart: `tom` is D, while the lock screen still
    // names G, which the end of the call brings back.
    expect(situacao()).toEqual({ ...PAUSADO, tom: D });
    await fazer(() => alto.interrupt('ended', true));
    expect(situacao()).toEqual(TOCANDO);
  });

  test('the key chosen during a pause sounds when it is asked for', async () => {
    await fazer(() => alto.interrupt('began'));
    await fazer(() => escolherTomDoPad(D));
    await fazer(alternarPad);
    expect(situacao()).toEqual({ ...TOCANDO, tom: D, tela: 'Pad em D' });
    // Starting by hand has cleared `pausado`, so the end of the call finds no G to return to.
    await fazer(() => alto.interrupt('ended', true));
    expect(estadoDoPad().tom).toBe(D);
  });

  test('what the member has paused on the lock screen no call resumes; swiped away, it has ended', async () => {
    await fazer(() => alto.press('Pause'));
    expect(situacao()).toEqual(PAUSADO);
    // This pause belongs to the person, so the call that comes and goes during it has nothing of
    // its own to resume.
    await fazer(() => alto.interrupt('began'));
    await fazer(() => alto.interrupt('ended', true));
    expect(situacao()).toEqual(PAUSADO);
    await fazer(() => alto.press('Play'));
    expect(situacao()).toEqual(TOCANDO);
    await fazer(() => alto.press('Pause'));
    await fazer(() => alto.press('Dismissed'));
    expect(situacao()).toEqual(DESLIGADO);
  });

  test('another app that plays on keeps the sound until the member asks for it', async () => {
    await fazer(() => alto.interrupt('began'));
    await fazer(() => alto.interrupt('ended'));
    expect(situacao()).toEqual(PAUSADO);
    await fazer(alternarPad);
    expect(situacao()).toEqual(TOCANDO);
  });

  test('stopped before it could sound, or while paused, it leaves the phone to the others', async () => {
    await fazer(() => alto.interrupt('began'));
    await fazer(pararPad);
    expect(situacao()).toEqual(DESLIGADO);
    // Both in one step, so that no time passes between them. C stays as the key because stopping
    // leaves `tom` alone.
    await fazer(() => {
      tocarPad(C);
      pararPad();
    });
    expect(situacao()).toEqual({ ...DESLIGADO, tom: C });
  });

  test('stopped, it fades out and lets the others sound; a call ends that at once', async () => {
    await fazer(pararPad);
    // After 100 ms the fade is still heard, so the phone is still held although the state already
    // says stopped.
    expect(situacao()).toEqual({ ...TOCANDO, tocando: false });
    await fazer(() => alto.interrupt('began'));
    expect(situacao()).toEqual(DESLIGADO);
    await fazer(() => tocarPad(G));
    await fazer(pararPad, 5000);
    expect(situacao()).toEqual(DESLIGADO);
  });

  test('a sound that broke off, and never tells of its end, doesn’t keep the phone either', async () => {
    alto.breakOff();
    await fazer(pararPad);
    expect(situacao()).toMatchObject({ calaOsOutros: true, tela: 'Pad em G' });
    // No end will be reported, so the passing of time has to be enough to let the phone go.
    await fazer(() => {}, 5000);
    expect(situacao()).toEqual(DESLIGADO);
  });

  test('a sound that broke off comes back with the second change of key', async () => {
    alto.breakOff();
    await fazer(() => escolherTomDoPad(D), 600);
    await fazer(() => escolherTomDoPad(G));
    expect(situacao()).toEqual(TOCANDO);
  });

  test('a cable plugged in while it was silent doesn’t keep it so', async () => {
    // A pause keeps the phone and a stop gives it up, so the cable meets both cases. Each round
    // ends with the pad playing, which the next one needs.
    for (const calar of [() => alto.press('Pause'), pararPad]) {
      await fazer(calar, 5000);
      alto.plug();
      await fazer(alternarPad);
      expect(situacao()).toEqual(TOCANDO);
    }
  });
});

describe('metronome and piano', () => {
  test('sound again after a cable was plugged in, or where the phone has refused once', async () => {
    // `segurarSom()` runs first and `fazer` calls the function it returns, so the sound is held
    // and let go before the four seconds pass.
    await fazer(segurarSom(), 4000);
    alto.plug();
    alto.refuse();
    const soltar = segurarSom();
    await fazer(() => {});
    expect((await somLigado())?.state).toBe('running');
    expect(alto.open()).toEqual(['running']);
    await fazer(soltar, 4000);
    expect(alto.open()).toEqual([]);
  });

  test('sound again at the second touch where their way out broke off in the middle', async () => {
    const soltar = segurarSom();
    await fazer(() => {}, 1000);
    alto.breakOff();
    // The context's own clock is the measure here: if it has moved on between two readings, the
    // sound is running again.
    const segundo = async () => (await somLigado())?.currentTime;
    await segundo();
    await fazer(() => {}, 600);
    const antes = await segundo();
    await fazer(() => {});
    expect(await segundo()).toBeGreaterThan(antes ?? 0);
    await fazer(soltar, 4000);
  });

  test('closed just before the phone is locked, they leave nothing running', async () => {
    const soltar = segurarSom();
    await fazer(() => {});
    await fazer(soltar, 1000);
    expect(alto.open()).toEqual(['running']);
    // Set before the listeners are told, since they may ask `appActivity` straight away.
    mockCelular.naFrente = false;
    for (const avisar of mockCelular.ouvintes) avisar();
    // The phone's timers stand still.
    await fazer(() => {}, 0);
    expect(alto.open()).toEqual([]);
  });
});
