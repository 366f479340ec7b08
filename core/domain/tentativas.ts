import type { Mudancas } from '@/core/domain/juntar-mudancas';

export type Tentativa<L> = {
  /** What the editor wants. */
  minha: L;
  /** The same in what others had made of it by then. */
  enviada: L;
  /** What the church would hold without it, and without the tries before it. */
  semMim: L;
  /** What the church held when it went out: by that it is known whether it has arrived. */
  havia: L;
  /** The church has said that it failed: what of it doesn't stand there by then never will. */
  recusada?: boolean;
};

/** What an editor has sent, the last try first. Of none of them it must be known whether it arrived. */
export type Tentativas<L> = Tentativa<L>[];

/** What stands there without all that this editor has sent: what others have made of it. */
export const semAsMinhas = <L>(
  deles: L,
  tentativas: Tentativas<L>,
  juntar: (mudancas: Mudancas<L>) => L,
): L =>
  tentativas.reduce(
    (resto, tentativa) =>
      juntar({ antes: tentativa.enviada, deles: tentativa.semMim, minha: resto }),
    deles,
  );

/**
 * Puts together what an editor sends: its change, in what others have made of it. An earlier try of its own
 * that has arrived without a reply, whole or by half, is no other leader's work: what the editor has taken
 * back since goes, and the undo takes back all. `cedendo`: where others have changed the same, theirs stands.
 */
export function montarEnvio<L>(
  { antes, deles, minha }: Mudancas<L>,
  tentativas: Tentativas<L>,
  juntar: (mudancas: Mudancas<L>) => L,
  cedendo = false,
): Tentativa<L> {
  const semMim = semAsMinhas(deles, tentativas, juntar);
  const enviada = cedendo
    ? juntar({ antes, deles: minha, minha: semMim })
    : juntar({ antes, deles: semMim, minha });
  return { minha, enviada, semMim, havia: deles };
}

/** The same, for what goes out at once. */
export function prepararEnvio<L>(
  mudancas: Mudancas<L>,
  tentativas: Tentativas<L>,
  juntar: (mudancas: Mudancas<L>) => L,
): Tentativa<L> {
  const envio = montarEnvio(mudancas, tentativas, juntar);
  tentativas.unshift(envio);
  return envio;
}
