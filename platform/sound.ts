import { Asset } from 'expo-asset';

/*
 * The phone's sound by the names of Web Audio, as far as the app uses it: the browser's contexts and
 * those that a test renders fit too. The library is loaded with the first context, never at the start.
 */
const library = () => import('react-native-audio-api');

export type SoundParam = {
  value: number;
  setValueAtTime(value: number, time: number): unknown;
  linearRampToValueAtTime(value: number, time: number): unknown;
  cancelScheduledValues(time: number): unknown;
};

export type SoundNode = {
  connect(destination: SoundNode): unknown;
  disconnect(): void;
};

export type SoundBuffer = {
  readonly length: number;
  readonly duration: number;
  readonly sampleRate: number;
  getChannelData(channel: number): Float32Array;
  copyToChannel(source: Float32Array, channel: number, start?: number): void;
};

export type SoundSource = SoundNode & {
  buffer: SoundBuffer | null;
  loop: boolean;
  /** Seconds into the buffer; beyond its end it means the end. */
  loopEnd: number;
  start(when?: number, offset?: number): void;
  stop(when?: number): void;
};

/** What builds a sound takes one of these, so that a test can render it. */
export type SoundContext = {
  readonly currentTime: number;
  readonly sampleRate: number;
  readonly destination: SoundNode;
  createGain(): SoundNode & { readonly gain: SoundParam };
  createBufferSource(): SoundSource;
  createBuffer(channels: number, length: number, sampleRate: number): SoundBuffer;
};

/**
 * A context that can be heard. It begins suspended, and `start()` of a source doesn't wake it. Make
 * nodes only while `state` is "running": on a phone they otherwise pile up until the app freezes.
 */
export type LiveSoundContext = SoundContext & {
  readonly state: string;
  /** Refused by a phone whose way out of the sound has changed since it was opened. */
  resume(): Promise<void>;
  close(): Promise<void>;
};

export async function openSound(sampleRate: number): Promise<LiveSoundContext> {
  const { AudioContext } = await library();
  return new AudioContext({ sampleRate });
}

/** A sound that ships with the app: what `require` gives for its file. */
export async function loadSound(file: number, sampleRate: number): Promise<SoundBuffer> {
  const [{ decodeAudioData }, asset] = await Promise.all([
    library(),
    Asset.fromModule(file).downloadAsync(),
  ]);
  // Given the file's number, the library would send all its bytes through the script as text.
  return decodeAudioData(asset.localUri ?? asset.uri, sampleRate);
}

/** Also tells with the screen off, when the script's timers stand still. */
export function whenEnded(source: SoundSource, tell: () => void): void {
  Object.assign(source, { onEnded: tell });
}

/** Silences the other apps, or lets them sound beside this one. */
export async function holdAudioFocus(hold: boolean): Promise<void> {
  const { AudioManager } = await library();
  AudioManager.observeAudioInterruptions(hold ? 'gain' : false);
}

/** A call or another app takes the sound, and may give it back. */
export type Interruption = 'began' | 'ended' | 'ended-for-good';

export async function onInterruption(tell: (event: Interruption) => void): Promise<void> {
  const { AudioManager } = await library();
  AudioManager.addSystemEventListener('interruption', ({ type, shouldResume }) =>
    tell(type === 'ended' && !shouldResume ? 'ended-for-good' : type),
  );
}

export type LockScreenEntry = { title: string; artist: string; playing: boolean };

/** The entry has its buttons. Taken away it forgets them, and at too many changes Android skips some. */
let withButtons = false;

/**
 * What the lock screen says is playing; it also keeps the app alive there. Only for an app in front:
 * from the background Android lets no entry begin, but an old one may change.
 */
export async function showOnLockScreen(entry: LockScreenEntry | null): Promise<void> {
  const { PlaybackNotificationManager } = await library();
  if (!entry) {
    withButtons = false;
    return PlaybackNotificationManager.hide();
  }
  const { playing, ...texts } = entry;
  await PlaybackNotificationManager.show({ ...texts, state: playing ? 'playing' : 'paused' });
  if (withButtons) return;
  withButtons = true;
  await PlaybackNotificationManager.enableControl('play', true);
  await PlaybackNotificationManager.enableControl('pause', true);
}

/** What can be done with the entry: its buttons, and that it is swiped away. */
export type LockScreenGesture = 'play' | 'pause' | 'dismiss';

export async function onLockScreen(tell: (gesture: LockScreenGesture) => void): Promise<void> {
  const { PlaybackNotificationManager } = await library();
  PlaybackNotificationManager.addEventListener('playbackNotificationPlay', () => tell('play'));
  PlaybackNotificationManager.addEventListener('playbackNotificationPause', () => tell('pause'));
  PlaybackNotificationManager.addEventListener('playbackNotificationDismissed', () =>
    tell('dismiss'),
  );
}
