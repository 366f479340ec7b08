/*
 * Browser side of the sound functions, built on Web Audio: it opens a live context, fetches and
 * decodes a sound asset and reports a source's end, while the remaining functions resolve at once
 * and do nothing.
 */
import type { LiveSoundContext, SoundBuffer, SoundSource } from './sound';

export async function openSound(sampleRate: number): Promise<LiveSoundContext> {
  return new AudioContext({ sampleRate });
}

export async function loadSound(file: number, sampleRate: number): Promise<SoundBuffer> {
  const { Asset } = await import('expo-asset');
  const answer = await fetch(Asset.fromModule(file).uri);
  // `fetch` rejects when the network fails but not on a 404, so a bad status has to be thrown
  // here.
  if (!answer.ok) throw new Error(`The sound did not load: ${answer.status}`);
  // Decoding resamples to this context's rate; its single frame is never rendered.
  return new OfflineAudioContext(1, 1, sampleRate).decodeAudioData(await answer.arrayBuffer());
}

export function whenEnded(source: SoundSource, tell: () => void): void {
  Object.assign(source, { onended: tell });
}

/** A page sounds beside the other apps, and has no place on the lock screen. */
export async function holdAudioFocus(): Promise<void> {}

export async function onInterruption(): Promise<void> {}

export async function showOnLockScreen(): Promise<void> {}

export async function onLockScreen(): Promise<void> {}
