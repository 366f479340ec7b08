import { createAudioPlayer } from 'expo-audio';

/**
 * Plays a short recording from the network. `onEnd` is called once, when it is over or can't be
 * played. The function that comes back stops it, after which nothing is called any more.
 */
export function playPreview(url: string, onEnd: () => void): () => void {
  const player = createAudioPlayer(url);
  let stopped = false;
  const listener = player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
    if (!didJustFinish && !error) return;
    stop();
    onEnd();
  });
  function stop() {
    if (stopped) return;
    stopped = true;
    listener.remove();
    // Only forgotten, a player would go on sounding and keep one of the phone's few audio tracks.
    player.pause();
    player.remove();
    player.release();
  }
  player.play();
  return stop;
}
