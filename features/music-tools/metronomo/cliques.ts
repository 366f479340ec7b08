import {
  type Acentos,
  type Compasso,
  intervaloDoClique,
} from '@/features/music-tools/metronomo/compasso';
import type { SoundBuffer, SoundContext, SoundSource } from '@/platform/sound';

/** What the metronome beats. */
export type Marcacao = {
  readonly bpm: number;
  readonly compasso: Compasso;
  readonly acentos: Acentos;
};

export type SomDosCliques = {
  readonly contexto: SoundContext;
  readonly clique: SoundBuffer;
  readonly acento: SoundBuffer;
};

/** From one change of what it beats to the next. Frames are the samples of the sound's own clock. */
type Trecho = Marcacao & {
  /** The frame of its first click. */
  readonly inicio: number;
  /** Clicks before it: a change goes on counting. */
  readonly contagem: number;
  readonly fonte: SoundSource | undefined;
};

/** Seconds that a bar takes at most to be made and handed to the phone. */
const PREPARO = 0.05;
/** And that one takes which is made already. */
const ENTREGA = 0.03;

/** Frames from the first click to the nth. */
function quadrosAte(n: number, { bpm, compasso }: Marcacao, taxa: number): number {
  const noCompasso = (clique: number) =>
    Math.round((clique * intervaloDoClique(bpm, compasso) * taxa) / 1000);
  const voltas = Math.floor(n / compasso.tempos);
  return voltas * noCompasso(compasso.tempos) + noCompasso(n % compasso.tempos);
}

/** The last click of a stretch at or before a frame. */
function cliqueEm(trecho: Trecho, quadro: number, taxa: number): number {
  const intervalo = (intervaloDoClique(trecho.bpm, trecho.compasso) * taxa) / 1000;
  let n = Math.max(0, Math.floor((quadro - trecho.inicio) / intervalo) - 1);
  while (trecho.inicio + quadrosAte(n + 1, trecho, taxa) <= quadro) n += 1;
  return n;
}

/**
 * One bar that the phone repeats by itself, so that no click waits for the script: it may be busy,
 * and with the screen off it stands still.
 */
function montarCompasso(
  { contexto, clique, acento }: SomDosCliques,
  marcacao: Marcacao,
  contagem: number,
): SoundSource {
  const taxa = contexto.sampleRate;
  const { tempos } = marcacao.compasso;
  const compasso = contexto.createBuffer(1, quadrosAte(tempos, marcacao, taxa), taxa);
  for (let n = 0; n < tempos; n += 1) {
    const som = marcacao.acentos.includes((contagem + n) % tempos) ? acento : clique;
    compasso.copyToChannel(som.getChannelData(0), 0, quadrosAte(n, marcacao, taxa));
  }
  const fonte = contexto.createBufferSource();
  fonte.buffer = compasso;
  fonte.loop = true;
  // Without it some lengths lose their last sample on the phone, at each turn.
  fonte.loopEnd = 2 * compasso.duration;
  fonte.connect(contexto.destination);
  return fonte;
}

export type Cliques = {
  /** How many clicks have sounded before this one (-1 before the first), and milliseconds to the next. */
  agora: () => { contagem: number; falta: number };
  /** The next click keeps its time, and is the first to be as `proxima` says. */
  mudar: (proxima: Marcacao) => void;
  /** A click that has begun sounds to its end. */
  parar: () => void;
};

/** Without a sound the clock keeps the time, for who watches the beats. */
export function iniciarCliques(som: SomDosCliques | undefined, marcacao: Marcacao): Cliques {
  const taxa = som?.contexto.sampleRate ?? 1000;
  const preparo = Math.ceil(PREPARO * taxa);
  const quadroAtual = () =>
    Math.ceil((som?.contexto.currentTime ?? performance.now() / 1000) * taxa);
  function novo(nova: Marcacao, contagem: number, quando: () => number): Trecho {
    const fonte = som && montarCompasso(som, nova, contagem);
    const inicio = quando();
    fonte?.start(inicio / taxa);
    return { ...nova, inicio, contagem, fonte };
  }

  let ultimo = novo(marcacao, 0, () => quadroAtual() + Math.ceil(ENTREGA * taxa));
  /** Those before the last one that may still sound, newest first. */
  let anteriores: Trecho[] = [];

  function situacao() {
    const quadro = quadroAtual();
    const trecho = [ultimo, ...anteriores].find(({ inicio }) => inicio <= quadro);
    if (!trecho) return { quadro, trecho: ultimo, contagem: -1, proximo: ultimo.inicio };
    const n = cliqueEm(trecho, quadro, taxa);
    const proximo = trecho.inicio + quadrosAte(n + 1, trecho, taxa);
    return { quadro, trecho, contagem: trecho.contagem + n, proximo };
  }

  return {
    agora() {
      const { quadro, contagem, proximo } = situacao();
      return { contagem, falta: ((proximo - quadro) / taxa) * 1000 };
    },
    mudar(proxima) {
      const { quadro, trecho } = situacao();
      const pronto = quadro + preparo;
      if (ultimo.inicio >= pronto) {
        // Not its turn yet: the new one takes its place.
        ultimo.fonte?.stop();
        const { inicio, contagem } = ultimo;
        ultimo = novo(proxima, contagem, () => inicio);
        return;
      }
      const n = cliqueEm(ultimo, pronto - 1, taxa) + 1;
      const inicio = ultimo.inicio + quadrosAte(n, ultimo, taxa);
      ultimo.fonte?.stop(inicio / taxa);
      anteriores = [ultimo, ...anteriores].filter((outro) => outro.inicio >= trecho.inicio);
      ultimo = novo(proxima, ultimo.contagem + n, () => inicio);
    },
    parar() {
      const { quadro, proximo } = situacao();
      for (const { inicio, fonte } of [ultimo, ...anteriores]) {
        fonte?.stop(inicio > quadro ? 0 : proximo / taxa);
      }
    },
  };
}
