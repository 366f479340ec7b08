import { criarSom } from '@/features/music-tools/ligar-som';
import { appActivity, onAppActivity } from '@/platform/app-activity';

/** Nearly every phone's own: at another one it would answer the finger later. */
export const TAXA = 48_000;
/** The longest sound of the metronome and the piano. */
const ATE_O_SILENCIO_MS = 3000;

const som = criarSom(TAXA);
/** The sound of the metronome and the piano once it runs, or nothing where there is none. */
export const somLigado = som.ligar;

const usos = new Set<object>();
/** Ends the wait for the last sounds to die away. */
let ficar = () => {};

function fecharDepois() {
  const fechar = () => {
    ficar();
    som.fechar();
  };
  // In the background the phone's timers stand still.
  if (appActivity() === 'background') return fechar();
  const espera = setTimeout(fechar, ATE_O_SILENCIO_MS);
  const deixarDeOuvir = onAppActivity(fechar);
  ficar = () => {
    clearTimeout(espera);
    deixarDeOuvir();
  };
}

/** Keeps the sound open, so that the next touch is heard at once, until what it returns is called. */
export function segurarSom(): () => void {
  const uso = {};
  usos.add(uso);
  ficar();
  somLigado();
  return () => {
    if (usos.delete(uso) && usos.size === 0) fecharDepois();
  };
}
