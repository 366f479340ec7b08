/*
 * Follows one sequence of entries through the lock screen's queue, with the platform's sound
 * replaced by a record of titles and a button that the test can press. The entries outlive each
 * call, so the order of the steps matters.
 */
import { mostrarNaTelaDeBloqueio } from '@/features/music-tools/tela-de-bloqueio';

const tela: unknown[] = [];
let apertar = (_botao: 'play' | 'pause') => {};
jest.mock('@/platform/sound', () => ({
  showOnLockScreen: async (entrada: { title: string } | null) => {
    tela.push(entrada?.title);
  },
  onLockScreen: async (avisar: typeof apertar) => {
    apertar = avisar;
  },
}));

test('the lock screen shows the pad before the metronome, and its buttons go to the one that shows', async () => {
  const pausados: string[] = [];
  const mostrar = async (quem: 'pad' | 'metronomo', titulo?: string) => {
    mostrarNaTelaDeBloqueio(
      quem,
      titulo
        ? {
            titulo,
            tocando: true,
            aoTocar: () => {},
            aoPausar: () => pausados.push(titulo),
            aoFechar: () => {},
          }
        : undefined,
    );
    // Updates wait in a chain of promises; this lets them finish before the button is pressed.
    await new Promise(setImmediate);
    apertar('pause');
  };
  await mostrar('metronomo', 'Metrônomo');
  await mostrar('pad', 'Pad em G');
  await mostrar('pad');
  await mostrar('metronomo');
  expect(tela).toEqual(['Metrônomo', 'Pad em G', 'Metrônomo', undefined]);
  // Three pauses for four steps: after the last one no entry is left to receive the press.
  expect(pausados).toEqual(['Metrônomo', 'Pad em G', 'Metrônomo']);
});
