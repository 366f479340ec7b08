/** What the page tells before it goes anywhere, in the browsers that have it; TypeScript doesn't know it yet. */
type Saida = Event & { navigationType?: string; userInitiated?: boolean };

const respostas: (() => void)[] = [];

/** Only the browser's own buttons: the app goes back in its history too. */
function responder(saida: Saida) {
  if (saida.navigationType !== 'traverse' || !saida.userInitiated || !saida.cancelable) return;
  saida.preventDefault();
  respostas.at(-1)?.();
}

const navegacao = (): EventTarget | undefined => Reflect.get(globalThis, 'navigation');

/**
 * Answers the browser's back button until the function that this returns is called. A browser that doesn't
 * let itself be held, or is pressed twice in a row, leaves the page.
 */
export function onBackButton(answer: () => void): () => void {
  if (respostas.length === 0) navegacao()?.addEventListener('navigate', responder);
  respostas.push(answer);
  return () => {
    respostas.splice(respostas.indexOf(answer), 1);
    if (respostas.length === 0) navegacao()?.removeEventListener('navigate', responder);
  };
}

export const onBackButtonInSheet = onBackButton;

export const leaveApp = (): void => {};
