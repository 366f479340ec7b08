/**
 * Turns the space bar into the given action, and cancels the key's default so that the page
 * doesn't scroll.
 */
export const comEspaco = (pressionar: () => void) => ({
  onKeyDown: (tecla: { key: string; preventDefault: () => void }) => {
    if (tecla.key !== ' ') return;
    tecla.preventDefault();
    pressionar();
  },
});
