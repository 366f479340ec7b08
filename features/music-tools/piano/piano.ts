import { SONS_DO_PIANO } from '@/features/music-tools/piano/sons-do-piano';
import { somLigado, TAXA } from '@/features/music-tools/som-das-ferramentas';
import { loadSound, type SoundBuffer, type SoundContext, type SoundSource } from '@/platform/sound';

/** A cheap phone crackles when more of them sound at once. */
const VOZES = 8;

/** What sounds on a piano: a note that is struck again begins anew, and the others ring on. */
export function criarCordas() {
  /** The last notes, oldest first; some may have died away. */
  let ultimas: readonly { nota: number; fonte: SoundSource }[] = [];

  function deixarSo(ficam: typeof ultimas) {
    for (const corda of ultimas) if (!ficam.includes(corda)) corda.fonte.stop();
    ultimas = ficam;
  }
  return {
    bater(contexto: SoundContext, nota: number, som: SoundBuffer) {
      const fonte = contexto.createBufferSource();
      fonte.buffer = som;
      fonte.connect(contexto.destination);
      deixarSo(ultimas.filter((corda) => corda.nota !== nota).slice(1 - VOZES));
      fonte.start();
      ultimas = [...ultimas, { nota, fonte }];
    },
    calar: () => deixarSo([]),
  };
}

export function criarPiano() {
  const sons = new Map<number, Promise<SoundBuffer>>();
  const { bater, calar } = criarCordas();

  async function carregar(nota: number): Promise<SoundBuffer | undefined> {
    const arquivo = SONS_DO_PIANO[nota];
    if (arquivo === undefined) return undefined;
    const som = sons.get(nota) ?? loadSound(arquivo, TAXA);
    sons.set(nota, som);
    return som.catch(() => {
      sons.delete(nota);
      return undefined;
    });
  }
  return {
    /** So that the first touch of each is heard at once. */
    preparar(de: number, ate: number) {
      for (let nota = de; nota <= ate; nota += 1) carregar(nota);
    },
    async tocar(nota: number) {
      const [contexto, som] = await Promise.all([somLigado(), carregar(nota)]);
      if (contexto && som) bater(contexto, nota, som);
    },
    calar,
  };
}
