import { ApiError, isAmbiguousWriteError } from '@/core/api/errors';

/** A write that can be looked for after it has failed: a screen asks once the line is back. */
export type Escrita<Feito> = {
  readonly gravar: () => Promise<Feito>;
  /** What has arrived all the same, if it did. Sends it no more, and fails while the church can't be asked. */
  readonly procurar: () => Promise<Feito | undefined>;
  /** The member has been told that what was found is done: an equal record is another one from now on. */
  readonly encerrar?: () => void;
};

/**
 * Thrown in place of writing, where the member must know something first. `seguir`, and the same write goes
 * on: it asks again only if there is something else to know by then.
 */
export class Pergunta extends Error {
  readonly confirmar: string;
  readonly seguir: () => void;

  constructor(texto: string, confirmar: string, seguir: () => void) {
    super(texto);
    this.name = 'Pergunta';
    this.confirmar = confirmar;
    this.seguir = seguir;
  }
}

/** Runs `fim` once the write has ended, well or not: the question that led to it goes. */
export const comFim = <T>(escrita: Escrita<T>, fim: () => void): Escrita<T> => ({
  ...escrita,
  gravar: () => escrita.gravar().finally(fim),
});

/** The same write, which gives what `dizer` makes of its outcome. */
export const dando = <T, R>(escrita: Escrita<T>, dizer: (feito: T) => R): Escrita<R> => ({
  ...escrita,
  gravar: async () => dizer(await escrita.gravar()),
  procurar: async () => {
    const achado = await escrita.procurar();
    return achado === undefined ? undefined : dizer(achado);
  },
});

/** What is gone or has changed may have been changed by an earlier press, whose reply was lost. */
const talvezJaFeito = (erro: unknown) =>
  erro instanceof ApiError && (erro.status === 404 || erro.status === 409);

type GravacaoConferida = {
  /**
   * "Gone" and "already done" are said of somebody else's doing, and are the answer: whoever takes a
   * child out that has left already must hear it.
   */
  recusaVale?: boolean;
};

/**
 * Changes something. Where the reply is lost, or says that there is nothing to change, what stands on the
 * server decides: `achar` reads it, past the cache, and gives it only if it says what was written.
 */
export async function gravarConferindo<T, A>(
  gravar: () => Promise<T>,
  achar: () => Promise<A | false | undefined>,
  { recusaVale = false }: GravacaoConferida = {},
): Promise<T | A> {
  try {
    return await gravar();
  } catch (erro) {
    const emDuvida = isAmbiguousWriteError(erro) || (!recusaVale && talvezJaFeito(erro));
    const achado = emDuvida && (await achar().catch(() => false as const));
    if (!achado) throw erro;
    return achado;
  }
}
