/** Where a page stands in the browser's history, and where it is about to go; TypeScript doesn't know it yet. */
type Lugar = { index: number };
type Saida = Event & { navigationType?: string; userInitiated?: boolean; destination?: Lugar };
type Navegacao = EventTarget & { currentEntry?: Lugar | null };

/** Missing in browsers that don't tell. */
const navegacao = (): Navegacao | undefined => Reflect.get(globalThis, 'navigation');

const respostas: (() => void)[] = [];

function responder(saida: Saida) {
  // The app goes back in its history too.
  const peloBotao = saida.navigationType === 'traverse' && saida.userInitiated;
  const paraTras = (saida.destination?.index ?? 0) < (navegacao()?.currentEntry?.index ?? 0);
  if (!peloBotao || !paraTras || !saida.cancelable) return;
  saida.preventDefault();
  respostas.at(-1)?.();
}

/**
 * Answers the browser's back button until the function that this returns is called. No page can hold it
 * twice in a row, so pressed once more it leaves.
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
