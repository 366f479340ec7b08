/*
 * Joins the loading of piano sounds to the voices that play them, keeping one promise for each
 * note. `preparar` fills that store ahead of time, and `tocar` draws on it or loads what is
 * missing.
 */
import { criarCordas } from '@/features/music-tools/piano/cordas';
import { SONS_DO_PIANO } from '@/features/music-tools/piano/sons-do-piano';
import { somLigado, TAXA } from '@/features/music-tools/som-das-ferramentas';
import { loadSound, type SoundBuffer } from '@/platform/sound';

export function criarPiano() {
  const sons = new Map<number, Promise<SoundBuffer>>();
  const { bater, calar } = criarCordas();

  async function carregar(nota: number): Promise<SoundBuffer | undefined> {
    const arquivo = SONS_DO_PIANO[nota];
    if (arquivo === undefined) return undefined;
    const som = sons.get(nota) ?? loadSound(arquivo, TAXA);
    // The promise is kept, not its result, so that a touch during loading shares the same load.
    sons.set(nota, som);
    return som.catch(() => {
      // Forgotten after a failure, so that the next touch tries again.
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
