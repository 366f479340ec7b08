import type { Escrita } from '@/core/data/escrita';
import type { ResultadoDaAcao } from '@/design/feedback/acao';

/** What an action says, with the write that takes it back, where there is one. */
export const comVolta = (texto: string, volta: Escrita<unknown> | undefined): ResultadoDaAcao =>
  volta
    ? {
        texto,
        desfazer: async () => {
          await volta.gravar();
        },
        desfeito: async () => (await volta.procurar()) !== undefined,
      }
    : texto;
