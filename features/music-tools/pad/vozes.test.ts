/*
 * Renders the pad's voices into samples and measures what would be heard: the loudness of each
 * second, how sharply the wave bends, and whether silence was reported. `ouvir` plays a script of
 * timed steps on one set of voices, and the tests hold key changes, stops and restarts against
 * these measures.
 */
import { SONS_DO_PAD } from '@/features/music-tools/pad/sons-do-pad';
import { criarVozes } from '@/features/music-tools/pad/vozes';
import { fileBuffer, loudness, renderSound } from '@/platform/test-sound';

/**
 * Samples per second, so second `i` begins at sample `i * TAXA`.
 */
const TAXA = 24_000;

type Vozes = ReturnType<typeof criarVozes>;
type Passo = readonly [
  segundo: number,
  passo: (vozes: Vozes, tocar: (tom: number) => void) => void,
];

/** What is heard of a pad that is told these things: the whole, and how loud each second was. */
async function ouvir(segundos: number, passos: readonly Passo[]) {
  const calou = jest.fn();
  let vozes: Vozes | undefined;
  const som = await renderSound(
    segundos,
    TAXA,
    passos.map(([segundo, passo]) => [
      segundo,
      (contexto) => {
        // Made at the first step, for only there is a context at hand; the later steps share the
        // same voices.
        vozes ??= criarVozes(contexto, 1, calou);
        // A constant keeps its narrowed type inside the function below, where `vozes` could be
        // undefined again.
        const pronto = vozes;
        passo(pronto, (tom) => pronto.tocar(tom, fileBuffer(contexto, SONS_DO_PAD[tom])));
      },
    ]),
  );
  // Whatever is quieter than -90 is raised to it, so silence compares as exactly -90.
  const volume = Array.from({ length: segundos }, (_, i) =>
    Math.max(-90, Math.round(loudness(som.slice(i * TAXA, (i + 1) * TAXA)))),
  );
  /** How sharply it bends anywhere in these seconds; a crack stands out. */
  const aspereza = (de: number, ate: number) =>
    som
      .slice(de * TAXA, ate * TAXA)
      .reduce(
        (maior, valor, i, trecho) =>
          Math.max(
            maior,
            Math.abs((trecho[i - 1] ?? valor) + (trecho[i + 1] ?? valor) - 2 * valor),
          ),
        0,
      );
  return { volume, aspereza, calou };
}

test('a pad comes and goes softly, and keeps its loudness from key to key, however quickly', async () => {
  const { volume, aspereza, calou } = await ouvir(20, [
    [0, (_, tocar) => tocar(0)],
    [4, (_, tocar) => tocar(5)],
    // Each of these interrupts the one before; the last goes back to a key that still fades out.
    [8, (_, tocar) => tocar(7)],
    [8.5, (_, tocar) => tocar(2)],
    [9.5, (_, tocar) => tocar(7)],
    [13.4, (vozes) => vozes.parar()],
  ]);
  // The first second is set apart because the fade in takes 1500 ms; the other twelve end before
  // the stop at 13.4.
  const [entrada = 0, ...cheio] = volume.slice(0, 13);
  expect(entrada).toBeLessThan(-22);
  expect(Math.max(...cheio) - Math.min(...cheio)).toBeLessThanOrEqual(1);
  // Stopped at 13.4 with a fade of 3 s, it is silent from 16.4, so 17 is the first wholly silent
  // second.
  expect(volume.slice(17)).toEqual([-90, -90, -90]);
  expect(calou).toHaveBeenCalledTimes(1);
  // A bend is a sample's distance from its neighbours, doubled: 0.5 between 0.1 and 0.3 gives 0.6.
  // Seconds 2 to 4, where the first key sounds alone and steady, set the measure for the rest.
  expect(aspereza(0, 20)).toBeLessThan(1.3 * aspereza(2, 4));
});

// `silencio` is the first silent second. A stop at 0 freezes the level where the fade in starts,
// at 0; a stop at 3 fades until 6.
test.each<[string, Passo[], silencio: number]>([
  [
    'before it was heard',
    [
      [0, (_, tocar) => tocar(0)],
      [0, (vozes) => vozes.parar()],
    ],
    0,
  ],
  [
    'in the middle of a change of key',
    [
      [0, (_, tocar) => tocar(0)],
      [2, (_, tocar) => tocar(9)],
      [3, (vozes) => vozes.parar()],
    ],
    6,
  ],
])('stopped %s it falls silent for good', async (_, passos, silencio) => {
  const { volume, calou } = await ouvir(8, passos);
  expect(volume.slice(silencio)).toEqual(Array(8 - silencio).fill(-90));
  expect(calou).toHaveBeenCalledTimes(1);
});

test('started again while it fades out, only the new key is left', async () => {
  const { volume, calou } = await ouvir(8, [
    [0, (_, tocar) => tocar(0)],
    [3, (vozes) => vozes.parar()],
    [4, (_, tocar) => tocar(9)],
    [6.5, (vozes) => expect(vozes.tom()).toBe(9)],
  ]);
  // In second 2 the first key sounded alone at its full level; equal loudness at the end means
  // that nothing of it is left underneath.
  expect(volume.at(-1)).toBe(volume[2]);
  // Silence is reported when the last voice goes, and the new key came before that.
  expect(calou).not.toHaveBeenCalled();
});
