import { gravarConferindo } from '@/core/data/escrita';
import { type Coisa, mudanca, novaEdicao } from '@/core/data/mudanca';
import { juntarListas } from '@/core/domain/juntar-mudancas';
import { mover } from '@/core/domain/mover';

type Numerado = { readonly id: string; readonly ordem: number };

type ListaNumerada<T> = {
  /** All of them in their order, past the cache. */
  ler: () => Promise<readonly T[]>;
  /** Gives one its number, the first 0. */
  numerar: (registro: T, ordem: number) => Promise<unknown>;
  /** For whoever moves what somebody else has deleted. */
  sumiu: () => Error;
};

/**
 * Takes a record one place up or down, from where it stands in the `lista` on the screen. Gaps and doubles
 * in the stored order are put right on the way.
 */
export function mudancaDeLugar<T extends Numerado>(
  { ler, numerar, sumiu }: ListaNumerada<T>,
  lista: readonly T[],
  { id }: T,
  passo: -1 | 1,
) {
  let lidos: readonly T[] = [];
  const ordem: Coisa<readonly string[]> = {
    ler: async () => {
      lidos = await ler();
      if (!lidos.some((registro) => registro.id === id)) throw sumiu();
      return lidos.map((registro) => registro.id);
    },
    gravar: async (fica) => {
      for (const [lugar, qual] of fica.entries()) {
        const registro = lidos.find((um) => um.id === qual);
        if (!registro || registro.ordem === lugar) continue;
        await gravarConferindo(
          () => numerar(registro, lugar),
          async () => (await ler()).some((um) => um.id === qual && um.ordem === lugar),
        );
      }
    },
    juntar: (mudancas) => juntarListas(mudancas, { id: (qual) => qual }),
  };
  const antes = lista.map((registro) => registro.id);
  return mudanca(
    ordem,
    novaEdicao<readonly string[]>(antes),
    mover(antes, antes.indexOf(id), passo),
  );
}
