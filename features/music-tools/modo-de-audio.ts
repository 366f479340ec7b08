import { setAudioModeAsync } from 'expo-audio';

/**
 * How the app's sounds live with those of other apps. Until it is said, the phone silences everybody
 * else at the first note.
 */
export async function aplicarModoDeAudio(): Promise<void> {
  await setAudioModeAsync({ playsInSilentMode: true, interruptionMode: 'mixWithOthers' }).catch(
    () => {},
  );
}
