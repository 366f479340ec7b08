/*
 * Random histories of several people, for what single cases don't find: lost replies, undos and other people's
 * changes in every order. Each begins with a seed, so that it can be told again.
 *
 *     HISTORIAS=5000 npx jest --testTimeout=9999999 features/finance/dados/historias
 *     HISTORIA=412 npx jest features/finance/dados/historias
 */

export type Sorte = {
  /** From 0 up to, and without, `ate`. */
  numero: (ate: number) => number;
  um: <T>(de: readonly [T, ...T[]]) => T;
};

function sorteDe(semente: number): Sorte {
  let estado = semente;
  const numero = (ate: number) => {
    estado = (estado + 0x6d2b79f5) | 0;
    let t = Math.imul(estado ^ (estado >>> 15), 1 | estado);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) % ate;
  };
  return { numero, um: (de) => de[numero(de.length)] ?? de[0] };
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
