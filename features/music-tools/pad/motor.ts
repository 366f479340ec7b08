import { criarSom } from '@/features/music-tools/ligar-som';
import { SONS_DO_PAD } from '@/features/music-tools/pad/sons-do-pad';
import { APAGAR_MS, criarVozes } from '@/features/music-tools/pad/vozes';
import { estadoDoPad, mudarEstadoDoPad, nomeDoPad } from '@/features/music-tools/pad-state';
import { mostrarNaTelaDeBloqueio } from '@/features/music-tools/tela-de-bloqueio';
import { holdAudioFocus, loadSound, onInterruption } from '@/platform/sound';

/** The rate of its files. Apart from the other tools, for what is too loud together crackles. */
const som = criarSom(24_000, 5000);
let vozes: ReturnType<typeof criarVozes> | undefined;

/** What should sound, whether it does already or not. */
let querido: number | undefined;
/** Who has stopped it for a while. */
let pausa: 'telefone' | 'pessoa' | undefined;

let ultima: Promise<unknown> = Promise.resolve();
/** What takes its time is done in the order in which it was asked. */
function emOrdem(tarefa: () => Promise<void>) {
  ultima = ultima.then(tarefa).catch(() => {});
}

function mostrar() {
  mostrarNaTelaDeBloqueio(
    'pad',
    querido === undefined
      ? undefined
      : {
          titulo: `Pad em ${nomeDoPad(querido)}`,
          tocando: !pausa,
          aoTocar: retomar,
          aoPausar: () => pausar('pessoa'),
        },
  );
}

/** The other apps fall silent while the pad is on, and may sound again afterwards. */
function ocuparTelefone(ocupar: boolean) {
  holdAudioFocus(ocupar).catch(() => {});
}

onInterruption((o) => {
  if (o === 'began') pausar('telefone');
  else if (o === 'ended' && pausa === 'telefone') retomar();
}).catch(() => {});

function descansar() {
  emOrdem(async () => {
    if (querido !== undefined) return;
    mostrar();
    ocuparTelefone(false);
    await som.descansar();
  });
}

/** For a sound that broke off: it never tells that it has ended. */
let desistencia: ReturnType<typeof setTimeout> | undefined;

export function tocar(tom: number): void {
  const pausado = pausa !== undefined;
  if (querido === undefined || pausado) ocuparTelefone(true);
  querido = tom;
  pausa = undefined;
  clearTimeout(desistencia);
  mostrar();
  emOrdem(async () => {
    if (querido !== tom || pausa) return;
    // The old key was silent already: it doesn't come back for its farewell.
    if (pausado && vozes?.tom() !== tom) vozes?.calar('todas');
    const contexto = await som.ligar();
    const arquivo = SONS_DO_PAD[tom];
    if (!contexto || arquivo === undefined || vozes?.tom() === tom) return;
    const gravacao = await loadSound(arquivo, contexto.sampleRate);
    if (querido !== tom || pausa) return;
    vozes ??= criarVozes(contexto, estadoDoPad().volume, () => {
      if (querido === undefined) descansar();
    });
    vozes.tocar(tom, gravacao);
  });
}

export function parar(): void {
  const pausado = pausa !== undefined;
  querido = undefined;
  pausa = undefined;
  clearTimeout(desistencia);
  desistencia = setTimeout(() => vozes?.calar('todas'), APAGAR_MS + 1000);
  emOrdem(async () => {
    if (querido !== undefined) return;
    if (!vozes || vozes.emSilencio()) descansar();
    else if (pausado) vozes.calar('todas');
    else vozes.parar();
  });
}

function pausar(quem: 'telefone' | 'pessoa') {
  if (pausa) return;
  if (querido === undefined) {
    vozes?.calar('todas');
    return;
  }
  pausa = quem;
  mudarEstadoDoPad({ tocando: false });
  mostrar();
  emOrdem(async () => {
    if (!pausa) return;
    vozes?.calar('as-que-saem');
    await som.descansar();
  });
}

function retomar() {
  if (querido === undefined || !pausa) return;
  // Another key may have been chosen meanwhile; it was not asked to sound.
  mudarEstadoDoPad({ tocando: true, tom: querido });
  tocar(querido);
}

export function ajustarVolume(): void {
  vozes?.ajustarVolume(estadoDoPad().volume);
}
