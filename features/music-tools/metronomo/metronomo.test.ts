/*
 * Runs real metronomes on a fake clock and reads the state that a screen would draw. Loading a
 * sound is always refused, so a started metronome has to beat without one. The listener notes
 * `batida` only when it changes.
 */
import { COMPASSOS, type Compasso } from '@/features/music-tools/metronomo/compasso';
import { criarMetronomo } from '@/features/music-tools/metronomo/metronomo';

const compasso = (id: string) => COMPASSOS.find((um) => um.id === id) as Compasso;

// Nothing can be heard here, and the clock keeps the time.
jest.mock('@/platform/sound', () => {
  const nada = () => Promise.reject(new Error('no sound'));
  return { openSound: nada, loadSound: nada, showOnLockScreen: nada, onLockScreen: nada };
});
jest.mock('@/platform/app-activity', () => ({
  onAppActivity: () => () => {},
  appActivity: () => 'active',
}));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('what a metronome begins with', () => {
  const comecar = (bpm?: number, acentos?: number[]) => criarMetronomo(bpm, acentos).estado();
  expect(comecar()).toMatchObject({ bpm: 120, acentos: [0], tocando: false, batida: -1 });
  // 72.6 rounds to 73, and accent 4 falls outside a 4/4 bar, whose clicks are 0 to 3. With [4]
  // alone nothing would be left, so the first click gets the accent.
  expect(comecar(72.6, [1, 4])).toMatchObject({ bpm: 73, acentos: [1] });
  expect(comecar(500, [4])).toMatchObject({ bpm: 300, acentos: [0] });
  expect(comecar(20, [])).toMatchObject({ bpm: 30, acentos: [] });
});

test('the beats light up, and another bar goes on counting', async () => {
  const metronomo = criarMetronomo(60);
  const vistas: number[] = [];
  metronomo.assinar(() => {
    const { batida } = metronomo.estado();
    if (batida !== vistas.at(-1)) vistas.push(batida);
  });
  metronomo.alternar();
  await jest.advanceTimersByTimeAsync(4600);
  expect(vistas).toEqual([-1, 0, 1, 2, 3, 0]);
  metronomo.setCompasso(compasso('3/4'));
  await jest.advanceTimersByTimeAsync(2000);
  // The count isn't restarted: clicks 0 to 4 have passed, so the next is 5 % 3 = 2, then 6 % 3 =
  // 0.
  expect(vistas.slice(6)).toEqual([-1, 2, 0]);
  metronomo.parar();
  await jest.advanceTimersByTimeAsync(2000);
  expect(vistas.slice(9)).toEqual([-1]);
});

test('only one metronome beats at a time', () => {
  const [um, outro] = [criarMetronomo(), criarMetronomo()];
  um.alternar();
  outro.alternar();
  expect([um.estado().tocando, outro.estado().tocando]).toEqual([false, true]);
  // `um` has no sound any more, so this returns early and leaves the shared `tocando` to `outro`.
  um.parar();
  expect(outro.estado().tocando).toBe(true);
  outro.alternar();
  expect(outro.estado().tocando).toBe(false);
});
