import { type Mudancas, mesmo } from '@/core/domain/juntar-mudancas';

/** What an editor has sent, the last try first. Of none of them it must be known whether it arrived. */
export type Tentativas<L> = {
  minha: L;
  enviada: L;
  /** What the church would hold without it. */
  semMim: L;
}[];

/**
 * Puts together what an editor sends. Where an earlier try of its own has arrived without a reply, that
 * is no other leader's work: what the editor has taken back since must go, and the undo takes back all.
 */
export function prepararEnvio<L>(
  { antes, deles, minha }: Mudancas<L>,
  tentativas: Tentativas<L>,
  juntar: (mudancas: Mudancas<L>) => L,
  igual: (a: L, b: L) => boolean = mesmo,
): { enviada: L; semMim: L } {
  const chegou = tentativas.find(({ semMim, enviada }) =>
    igual(juntar({ antes: semMim, deles, minha: enviada }), deles),
  );
  const envio = {
    enviada: juntar({ antes: chegou?.minha ?? antes, deles, minha }),
    semMim: chegou ? juntar({ antes: chegou.enviada, deles, minha: chegou.semMim }) : deles,
  };
  tentativas.unshift({ minha, ...envio });
  return envio;
}
