/*
 * Renders short scores of strikes through `criarCordas` and compares the samples they leave. Each
 * score gives a moment and the notes struck then, and `tocar` turns it into two seconds of sound.
 * The first two tests listen from 1.01 s, just after the strike at 1 s, so that only what still
 * rings can differ.
 */
import { criarCordas } from '@/features/music-tools/piano/cordas';
import { SONS_DO_PIANO } from '@/features/music-tools/piano/sons-do-piano';
import { fileBuffer, loudness, renderSound } from '@/platform/test-sound';

const TAXA = 24_000;

/** What is heard in two seconds when notes are struck at these moments, in order. */
function tocar(...batidas: [segundo: number, ...notas: number[]][]) {
  // New for each score, so that no score inherits another's voices.
  const cordas = criarCordas();
  return renderSound(
    2,
    TAXA,
    batidas.map(([segundo, ...notas]) => [
      segundo,
      (contexto) => {
        for (const nota of notas) {
          cordas.bater(contexto, nota, fileBuffer(contexto, SONS_DO_PIANO[nota]));
        }
      },
    ]),
  );
}

const doSegundo = (som: Float32Array, segundo: number) => som.slice(segundo * TAXA);

test('a note struck again begins anew, and the others ring on', async () => {
  const [umaVez, deNovo, comOutra] = await Promise.all([
    tocar([1, 60]),
    tocar([0, 60], [1, 60]),
    tocar([0, 64], [1, 60]),
  ]);
  expect(doSegundo(deNovo, 1.01)).toEqual(doSegundo(umaVez, 1.01));
  expect(doSegundo(comOutra, 1.01)).not.toEqual(doSegundo(umaVez, 1.01));
});

test('a ninth note takes the place of the first', async () => {
  const oito = [48, 50, 52, 53, 55, 57, 59, 60];
  const [primeira = 0, ...resto] = oito;
  const [semAPrimeira, todas] = await Promise.all([
    tocar([0, ...resto], [1, 62]),
    tocar([0, primeira, ...resto], [1, 62]),
  ]);
  // Subtracting the two renderings leaves only what the first note still adds; near silence means
  // that the ninth strike stopped it.
  const diferenca = doSegundo(todas, 1.01).map(
    (v, i) => v - (doSegundo(semAPrimeira, 1.01)[i] ?? 0),
  );
  expect(loudness(diferenca)).toBeLessThan(-100);
});

test('as many notes as can sound at once stay clear of what crackles', async () => {
  for (const baixa of [36, 60]) {
    const acorde = await tocar([0, ...[0, 4, 7, 10, 12, 16, 19, 24].map((i) => baixa + i)]);
    // Eight peaks of 0.2, the most `sons.test.ts` allows a note, could add up to 1.6.
    expect(acorde.reduce((pico, amostra) => Math.max(pico, Math.abs(amostra)), 0)).toBeLessThan(
      0.6,
    );
  }
});
