/*
 * Measures the sound files themselves, so that a replaced recording that is out of tune, late, too
 * loud or badly looped fails here. Each test reads the samples, checks every file against fixed
 * limits, and then compares loudness between files. Pitch is judged by how strongly a frequency is
 * present in the samples.
 */
import { SONS_DO_PAD } from '@/features/music-tools/pad/sons-do-pad';
import { PIANO_ATE, PIANO_DE, SONS_DO_PIANO } from '@/features/music-tools/piano/sons-do-piano';
import { fileSound, loudness, strengthOf } from '@/platform/test-sound';

/**
 * Equal temperament from A4: note 69 gives 440 Hz, 81 gives 880 and 60 about 261.6.
 */
const altura = (nota: number) => 440 * 2 ** ((nota - 69) / 12);
const pico = (som: Float32Array) => som.reduce((a, b) => Math.max(a, Math.abs(b)), 0);

const maiorSalto = (valores: readonly number[]) => Math.max(...valores) - Math.min(...valores);

test('every piano note has its pitch, begins at once and is as loud as its neighbours', () => {
  const notas = Array.from({ length: PIANO_ATE - PIANO_DE + 1 }, (_, i) => PIANO_DE + i);
  const volumes = notas.map((nota) => {
    const { samples, sampleRate } = fileSound(SONS_DO_PIANO[nota]);
    // A fifth of a semitone below, on and above the pitch; the middle one, index 1, must be the
    // strongest.
    const desafinado = [-0.2, 0, 0.2].map((semitons) =>
      strengthOf(altura(nota + semitons), samples.slice(0, sampleRate / 2), sampleRate),
    );
    expect([nota, desafinado.indexOf(Math.max(...desafinado))]).toEqual([nota, 1]);
    // The first 5 ms must already reach half the peak, or the key would seem to answer late.
    expect(pico(samples.slice(0, 0.005 * sampleRate))).toBeGreaterThan(pico(samples) / 2);
    expect(pico(samples)).toBeLessThanOrEqual(0.2);
    expect(pico(samples.slice(-10))).toBeLessThan(0.001);
    return loudness(samples.slice(0, sampleRate / 3));
  });
  // The slice shifts the index by one, so `volumes[i]` is the note just below `volume`.
  for (const [i, volume] of volumes.slice(1).entries()) {
    expect(Math.abs(volume - (volumes[i] ?? 0))).toBeLessThan(0.5);
  }
});

test('every pad holds its root and fifth, with no third, and goes round without a seam', () => {
  const volumes = SONS_DO_PAD.map((arquivo, tom) => {
    const { samples, sampleRate } = fileSound(arquivo);
    const trecho = samples.slice(0, 2 * sampleRate);
    // Root, fifth, minor third and major third, each taken in the strongest of three octaves.
    // `outros` therefore begins with the fifth, and `outros.slice(1)` holds the two thirds.
    const [raiz = 0, ...outros] = [0, 7, 3, 4].map((intervalo) =>
      Math.max(
        ...[48, 60, 72].map((c) => strengthOf(altura(c + tom + intervalo), trecho, sampleRate)),
      ),
    );
    expect(raiz).toBeGreaterThan(Math.max(...outros));
    expect(Math.max(...outros.slice(1))).toBeLessThan(raiz / 50);
    expect(pico(samples)).toBeLessThanOrEqual(0.35);

    // How far each sample lies from where its neighbours lead: a seam would stand out.
    const dobras = samples.map((valor, i) => {
      // At index 0 this is `at(-1)`, the last sample, just as the remainder below leads from the
      // last to the first: the file is measured as a ring.
      const antes = samples.at(i - 1) ?? 0;
      return Math.abs(antes + (samples[(i + 1) % samples.length] ?? 0) - 2 * valor);
    });
    // The two samples on either side of the join may bend no more than the sharpest bend
    // elsewhere.
    expect(pico(new Float32Array([...dobras.slice(0, 2), ...dobras.slice(-2)]))).toBeLessThan(
      pico(dobras.slice(2, -2)),
    );

    const segundos = Array.from({ length: 8 }, (_, i) =>
      loudness(samples.slice(i * sampleRate, (i + 1) * sampleRate)),
    );
    expect(maiorSalto(segundos)).toBeLessThan(1.5);
    return loudness(samples);
  });
  expect(maiorSalto(volumes)).toBeLessThan(0.5);
});

test('the clicks are short and the accent stands out', () => {
  const [acento, clique] = [
    require('@/assets/metronomo-acento.wav'),
    require('@/assets/metronomo-clique.wav'),
  ].map((arquivo) => {
    const { samples, sampleRate } = fileSound(arquivo);
    expect(samples.length / sampleRate).toBeLessThanOrEqual(0.05);
    expect(pico(samples.slice(0, 0.002 * sampleRate))).toBe(pico(samples));
    return loudness(samples);
  });
  expect(acento).toBeGreaterThan((clique ?? 0) + 2);
});
