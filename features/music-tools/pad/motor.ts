import { criarSom } from '@/features/music-tools/ligar-som';
import { SONS_DO_PAD } from '@/features/music-tools/pad/sons-do-pad';
import { APAGAR_MS, criarVozes } from '@/features/music-tools/pad/vozes';
import {
  acompanharPad,
  type EstadoDoPad,
  estadoDoPad,
  mudarEstadoDoPad,
  nomeDoPad,
  PARADO,
} from '@/features/music-tools/pad-state';
import { mostrarNaTelaDeBloqueio } from '@/features/music-tools/tela-de-bloqueio';
import { holdAudioFocus, type LiveSoundContext, loadSound, onInterruption } from '@/platform/sound';

/*
 * Makes the phone do what the pad's state says:
 *
 *     tocando    its key sounds, and the other apps are silent
 *     pausado    nothing sounds; the lock screen offers to go on
 *     neither    what sounds fades out, and then the phone is the others' again
 */

/** The rate of its files. Apart from the other tools, for what is too loud together crackles. */
const som = criarSom(24_000, 5000);
let vozes: ReturnType<typeof criarVozes> | undefined;
/** The sound that they were made in, and end with. */
let delas: LiveSoundContext | undefined;

let ultima: Promise<unknown> = Promise.resolve();
/** What takes its time is done in the order in which it was asked. */
function emOrdem(tarefa: () => Promise<void> | void) {
  ultima = ultima.then(tarefa).catch(() => {});
}

/** The other apps fall silent while the pad is on, and may sound again afterwards. */
const ocuparTelefone = (ocupar: boolean) => void holdAudioFocus(ocupar).catch(() => {});

const mostrar = (tom: number, tocando: boolean) =>
  mostrarNaTelaDeBloqueio('pad', {
    titulo: `Pad em ${nomeDoPad(tom)}`,
    tocando,
    aoTocar: retomar,
    aoPausar: () => pausar('pessoa'),
    aoFechar: () => mudarEstadoDoPad(PARADO),
  });

async function calar() {
  vozes = undefined;
  await som.fechar();
}

async function tocar(tom: number) {
  mostrar(tom, true);
  if (vozes?.tom() === undefined) ocuparTelefone(true);
  const contexto = await som.ligar();
  const arquivo = SONS_DO_PAD[tom];
  if (!contexto || arquivo === undefined) return;
  if (contexto !== delas) vozes = undefined;
  delas = contexto;
  if (vozes?.tom() === tom) return;
  const gravacao = await loadSound(arquivo, contexto.sampleRate);
  const { tocando, tom: agora, volume } = estadoDoPad();
  if (!tocando || agora !== tom) return;
  vozes ??= criarVozes(contexto, volume, () => emOrdem(soltar));
  vozes.tocar(tom, gravacao);
}

/** For a sound that broke off: it never tells that it has ended. */
let desistencia: ReturnType<typeof setTimeout> | undefined;

async function parar() {
  if (!vozes || vozes.emSilencio()) return soltar();
  vozes.parar();
  desistencia = setTimeout(() => emOrdem(soltar), APAGAR_MS + 1000);
}

async function soltar() {
  const { tocando, pausado } = estadoDoPad();
  if (tocando || pausado) return;
  mostrarNaTelaDeBloqueio('pad', undefined);
  ocuparTelefone(false);
  await calar();
}

async function acertar() {
  const { tocando, pausado, tom } = estadoDoPad();
  clearTimeout(desistencia);
  if (tocando) return tocar(tom);
  if (!pausado) return parar();
  mostrar(pausado.tom, false);
  await calar();
}

function pausar(por: 'telefone' | 'pessoa') {
  const { tocando, tom } = estadoDoPad();
  if (tocando) mudarEstadoDoPad({ tocando: false, pausado: { tom, por } });
  // What still fades out would come back for its farewell.
  else emOrdem(soltar);
}

function retomar() {
  const { pausado } = estadoDoPad();
  // Another key may have been chosen meanwhile; it was not asked to sound.
  if (pausado) mudarEstadoDoPad({ tocando: true, pausado: undefined, tom: pausado.tom });
}

onInterruption((o) => {
  if (o === 'began') pausar('telefone');
  else if (o === 'ended' && estadoDoPad().pausado?.por === 'telefone') retomar();
}).catch(() => {});

let feito: EstadoDoPad | undefined;
function seguir() {
  const antes = feito;
  feito = estadoDoPad();
  if (feito.volume !== antes?.volume) vozes?.ajustarVolume(feito.volume);
  const soa = ({ tocando, tom, pausado }: EstadoDoPad) => (tocando ? tom : pausado);
  if (!antes || soa(feito) !== soa(antes)) emOrdem(acertar);
}
acompanharPad(seguir);
seguir();
