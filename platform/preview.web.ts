export function playPreview(url: string, onEnd: () => void): () => void {
  const audio = new Audio(url);
  let stopped = false;
  const end = () => {
    if (stopped) return;
    stopped = true;
    onEnd();
  };
  audio.onended = end;
  // Refused or unplayable; a stop while it is still loading ends here too.
  audio.play().catch(end);
  return () => {
    stopped = true;
    audio.pause();
    audio.removeAttribute('src');
  };
}
