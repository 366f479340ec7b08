import { onLockScreen, showOnLockScreen } from '@/platform/sound';

type Entrada = {
  titulo: string;
  tocando: boolean;
  /** The buttons beside it. */
  aoTocar: () => void;
  aoPausar: () => void;
  /** It was swiped away. */
  aoFechar: () => void;
};

/** The phone has room for one: the first of these that sounds, or else one that is paused. */
const ORDEM = ['pad', 'metronomo'] as const;

const entradas = new Map<(typeof ORDEM)[number], Entrada>();
function visivel(): Entrada | undefined {
  const emOrdem = ORDEM.flatMap((quem) => entradas.get(quem) ?? []);
  return emOrdem.find(({ tocando }) => tocando) ?? emOrdem[0];
}

let botoes: Promise<void> | undefined;
let ultima: Promise<void> = Promise.resolve();

async function mostrar() {
  botoes ??= onLockScreen((botao) => {
    const entrada = visivel();
    if (botao === 'play') entrada?.aoTocar();
    else if (botao === 'pause') entrada?.aoPausar();
    else entrada?.aoFechar();
  });
  await botoes;
  const entrada = visivel();
  await showOnLockScreen(
    entrada ? { title: entrada.titulo, artist: 'Louvor · ORVU', playing: entrada.tocando } : null,
  );
}

/** What a locked phone says is sounding; nothing takes it away. It also keeps the sound alive. */
export function mostrarNaTelaDeBloqueio(
  quem: (typeof ORDEM)[number],
  entrada: Entrada | undefined,
): void {
  if (entrada) entradas.set(quem, entrada);
  else if (!entradas.delete(quem)) return;
  // One after the other, or an entry that goes could take the next one with it.
  ultima = ultima.then(mostrar).catch(() => {});
}
