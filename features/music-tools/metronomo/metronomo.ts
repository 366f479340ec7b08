import { BPM_PADRAO, limitarBpm } from '@/features/music-tools/metronomo/andamento';
import {
  type Cliques,
  iniciarCliques,
  type Marcacao,
} from '@/features/music-tools/metronomo/cliques';
import {
  ACENTO_PADRAO,
  type Acentos,
  acentosNoCompasso,
  alternarAcento,
  type Compasso,
  QUATRO_POR_QUATRO,
} from '@/features/music-tools/metronomo/compasso';
import { segurarSom, somLigado, TAXA } from '@/features/music-tools/som-das-ferramentas';
import { mostrarNaTelaDeBloqueio } from '@/features/music-tools/tela-de-bloqueio';
import { onAppActivity } from '@/platform/app-activity';
import { loadSound } from '@/platform/sound';

type EstadoDoMetronomo = Marcacao & {
  readonly tocando: boolean;
  /** The place in its bar of the click last heard; -1 while there is none. */
  readonly batida: number;
};

/**
 * How long before its first click a new bar is made. A finger on the dial asks for dozens a second,
 * and only the last one will be heard.
 */
const ADIANTO_MS = 150;

let sons: ReturnType<typeof carregarSons> | undefined;

async function carregarSons() {
  const [clique, acento] = await Promise.all([
    loadSound(require('@/assets/metronomo-clique.wav'), TAXA),
    loadSound(require('@/assets/metronomo-acento.wav'), TAXA),
  ]);
  return { clique, acento };
}

/** Called with a metronome's screen, so that its first beat has nothing to wait for. */
export function prepararSons() {
  sons ??= carregarSons();
  return sons.catch(() => {
    sons = undefined;
    return undefined;
  });
}

async function prepararSom() {
  const [contexto, prontos] = await Promise.all([somLigado(), prepararSons()]);
  return contexto && prontos && { contexto, ...prontos };
}

/** Beats what `ler` says until it is stopped. */
function bater(ler: () => Marcacao, aoBater: (contagem: number) => void) {
  let som: Awaited<ReturnType<typeof prepararSom>>;
  let cliques: Cliques | undefined;
  let parado = false;
  let proxima: ReturnType<typeof setTimeout> | undefined;
  let troca: ReturnType<typeof setTimeout> | undefined;

  function mostrar() {
    if (!cliques) return;
    const { contagem, falta } = cliques.agora();
    aoBater(contagem);
    proxima = setTimeout(mostrar, Math.max(falta, 5));
  }
  function trocar() {
    clearTimeout(troca);
    // A phone that has taken the sound away keeps what is made for it, until the app freezes.
    const calado = som !== undefined && som.contexto.state !== 'running';
    troca = calado ? setTimeout(trocar, ADIANTO_MS) : undefined;
    if (!calado) cliques?.mudar(ler());
  }
  const soltarSom = segurarSom();
  // With the screen off the timer would come too late.
  const deixarDeOuvir = onAppActivity(() => {
    if (troca !== undefined) trocar();
  });
  prepararSom().then((pronto) => {
    if (parado) return;
    som = pronto;
    cliques = iniciarCliques(som, ler());
    mostrar();
  });

  return {
    mudar() {
      clearTimeout(troca);
      const falta = (cliques?.agora().falta ?? 0) - ADIANTO_MS;
      if (falta > 0) troca = setTimeout(trocar, falta);
      else trocar();
    },
    parar() {
      parado = true;
      clearTimeout(proxima);
      clearTimeout(troca);
      cliques?.parar();
      deixarDeOuvir();
      soltarSom();
    },
  };
}

/** The metronome that sounds: a second one would beat against it. */
let tocando: { parar: () => void } | undefined;

/** One for each screen. It is silent until it is started, and then goes on until it is stopped. */
export function criarMetronomo(
  bpmInicial: number = BPM_PADRAO,
  acentosIniciais: Acentos = ACENTO_PADRAO,
) {
  let estado: EstadoDoMetronomo = {
    bpm: limitarBpm(bpmInicial),
    compasso: QUATRO_POR_QUATRO,
    acentos: acentosNoCompasso(acentosIniciais, QUATRO_POR_QUATRO),
    tocando: false,
    batida: -1,
  };
  const ouvintes = new Set<() => void>();
  let som: ReturnType<typeof bater> | undefined;
  let ouvida = -1;

  function avisar() {
    for (const ouvinte of [...ouvintes]) ouvinte();
  }
  function mudar(parte: Partial<EstadoDoMetronomo>) {
    estado = { ...estado, ...parte };
    avisar();
  }
  function marcar(parte: Partial<Marcacao> & { batida?: -1 }) {
    mudar(parte);
    som?.mudar();
  }
  function aoBater(contagem: number) {
    if (contagem === ouvida) return;
    ouvida = contagem;
    mudar({ batida: contagem % estado.compasso.tempos });
  }

  const metronomo = {
    assinar(avisar: () => void) {
      ouvintes.add(avisar);
      return () => {
        ouvintes.delete(avisar);
      };
    },
    estado: () => estado,
    setBpm(bpm: number) {
      const limitado = limitarBpm(bpm);
      if (limitado !== estado.bpm) marcar({ bpm: limitado });
    },
    setCompasso: (compasso: Compasso) =>
      marcar({ compasso, acentos: acentosNoCompasso(estado.acentos, compasso), batida: -1 }),
    alternarAcento: (posicao: number) =>
      marcar({ acentos: alternarAcento(estado.acentos, posicao) }),
    tirarAcentos: () => marcar({ acentos: [] }),
    alternar() {
      if (som) return metronomo.parar();
      tocando?.parar();
      tocando = metronomo;
      ouvida = -1;
      som = bater(metronomo.estado, aoBater);
      estado = { ...estado, tocando: true };
      // The first beat comes before its picture.
      setTimeout(avisar);
      mostrarNaTelaDeBloqueio('metronomo', {
        titulo: 'Metrônomo',
        tocando: true,
        aoTocar: () => {},
        aoPausar: metronomo.parar,
        aoFechar: metronomo.parar,
      });
    },
    parar() {
      if (!som) return;
      som.parar();
      som = undefined;
      tocando = undefined;
      mudar({ tocando: false, batida: -1 });
      mostrarNaTelaDeBloqueio('metronomo', undefined);
    },
  };
  return metronomo;
}
