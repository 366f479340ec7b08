import type { Mudancas } from '@/core/domain/juntar-mudancas';

/** What an editor has sent, the last try first. Of none of them it must be known whether it arrived. */
export type Tentativas<L> = {
  minha: L;
  enviada: L;
  /** What the church would hold without it. */
  semMim: L;
}[];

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
 * Puts together what an editor sends. Where an earlier try of its own has arrived without a reply, whole or
 * by half, that is no other leader's work: what the editor has taken back since must go, and the undo takes
 * back all. `cedendo`: where others have changed the same, theirs stands.
 */
export function prepararEnvio<L>(
  { antes, deles, minha }: Mudancas<L>,
  tentativas: Tentativas<L>,
  juntar: (mudancas: Mudancas<L>) => L,
  cedendo = false,
): { enviada: L; semMim: L } {
  const semMim = semAsMinhas(deles, tentativas, juntar);
  const enviada = cedendo
    ? juntar({ antes, deles: minha, minha: semMim })
    : juntar({ antes, deles: semMim, minha });
  const envio = { enviada, semMim };
  tentativas.unshift({ minha, ...envio });
  return envio;
}
