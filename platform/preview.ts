import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';

/** Until it is said, the phone silences every other app at the first note. */
const aplicarModoDeAudio = () =>
  setAudioModeAsync({ playsInSilentMode: true, interruptionMode: 'mixWithOthers' }).catch(() => {});

/**
 * Plays a short recording from the network. `onEnd` is called once, when it is over or can't be
 * played. The function that comes back stops it, after which nothing is called any more.
 */
export function playPreview(url: string, onEnd: () => void): () => void {
  let player: AudioPlayer | undefined;
  let stopped = false;
  function stop() {
    if (stopped) return;
    stopped = true;
    // Only forgotten, a player would go on sounding and keep one of the phone's few audio tracks.
    player?.pause();
    player?.remove();
    player?.release();
  }
  function end() {
    if (stopped) return;
    stop();
    onEnd();
  }
  aplicarModoDeAudio()
    .then(() => {
      if (stopped) return;
      player = createAudioPlayer(url);
      player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
        if (didJustFinish || error) end();
      });
      player.play();
    })
    .catch(end);
  return stop;
}
