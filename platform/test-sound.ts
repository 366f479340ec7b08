import { readFileSync } from 'node:fs';
import { OfflineAudioContext } from 'web-audio-api';
import type { SoundBuffer, SoundContext } from './sound';

/** What a sound file of the app holds: one channel of 16 bits behind a head of 44 bytes. */
export function fileSound(file: unknown) {
  const bytes = readFileSync(String(file));
  const samples = Float32Array.from(
    { length: (bytes.length - 44) / 2 },
    (_, i) => bytes.readInt16LE(44 + 2 * i) / 32768,
  );
  return { sampleRate: bytes.readUInt32LE(24), samples };
}

export function fileBuffer(context: SoundContext, file: unknown): SoundBuffer {
  const { sampleRate, samples } = fileSound(file);
  const buffer = context.createBuffer(1, samples.length, sampleRate);
  buffer.copyToChannel(samples, 0);
  return buffer;
}

/**
 * What would be heard in so many seconds, sample by sample. Each step is done when the sound has come
 * to its second, as a hand or a timer would do it.
 */
export async function renderSound(
  seconds: number,
  sampleRate: number,
  steps: readonly (readonly [second: number, step: (context: SoundContext) => void])[],
): Promise<Float32Array> {
  const context = new OfflineAudioContext(1, Math.round(seconds * sampleRate), sampleRate);
  let failure: { error: unknown } | undefined;
  for (const second of new Set(steps.map(([second]) => second))) {
    void context.suspend(second).then(() => {
      try {
        for (const [at, step] of steps) if (at === second) step(context);
      } catch (error) {
        failure = { error };
      }
      void context.resume();
    });
  }
  const heard = await context.startRendering();
  if (failure) throw failure.error;
  return heard.getChannelData(0);
}

/** How loud a stretch is, in decibels below the loudest that a phone can make. */
export function loudness(samples: Float32Array): number {
  const energy = samples.reduce((sum, sample) => sum + sample ** 2, 0) / samples.length;
  return 10 * Math.log10(energy + 1e-12);
}

/** How much of one pitch a stretch holds. */
export function strengthOf(hertz: number, samples: Float32Array, sampleRate: number): number {
  const turn = (2 * Math.PI * hertz) / sampleRate;
  let [x, y] = [0, 0];
  samples.forEach((sample, i) => {
    // Softened towards both ends, so that a neighbouring pitch doesn't leak in.
    const share = sample * Math.sin((Math.PI * i) / samples.length) ** 2;
    x += share * Math.cos(turn * i);
    y += share * Math.sin(turn * i);
  });
  return (2 * Math.hypot(x, y)) / samples.length;
}
