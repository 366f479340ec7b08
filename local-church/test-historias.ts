/*
 * Random histories of several people, for what single cases don't find: lost replies, undos and other people's
 * changes in every order. Each begins with a seed, so that it can be told again.
 *
 *     HISTORIAS=5000 npx jest features/finance/dados/historias
 *     HISTORIA=412 npx jest features/finance/dados/historias
 */

/** How long a test of histories may take: as many of them as somebody asks for. */
export const DEMORA_MS = 24 * 3600_000;

export type Sorte = {
  /** In [0, 1). */
  acaso: () => number;
  um: <T>(de: readonly T[]) => T;
};

function sorteDe(semente: number): Sorte {
  let estado = semente * 7919;
  const acaso = () => {
    estado = (estado * 1_664_525 + 1_013_904_223) % 2 ** 32;
    return estado / 2 ** 32;
  };
  return { acaso, um: <T>(de: readonly T[]) => de[Math.floor(acaso() * de.length)] as T };
}

/**
 * Runs as many histories as a test takes time for, or as many as are asked for. `contar` gets a line for each
 * step, and all of them stand in the failure.
 */
export async function historias(
  quantas: number,
  umaHistoria: (sorte: Sorte, contar: (passo: string) => void, semente: number) => Promise<void>,
) {
  const { HISTORIA, HISTORIAS } = process.env;
  const ultima = Number(HISTORIAS ?? HISTORIA ?? quantas);
  for (let semente = Number(HISTORIA ?? 1); semente <= ultima; semente++) {
    const passos: string[] = [];
    try {
      await umaHistoria(sorteDe(semente), (passo) => passos.push(passo), semente);
    } catch (erro) {
      const falha = erro instanceof Error ? erro.message : String(erro);
      throw new Error(`História ${semente}:\n  ${passos.join('\n  ')}\n${falha}`);
    }
  }
}
