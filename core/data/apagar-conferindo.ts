import type { ApiClient } from '@/core/api/client';
import { type Escrita, escritaDeMudanca } from '@/core/data/escrita';

type Colecao = {
  ler: (api: ApiClient, ministerioId: string) => Promise<readonly { id: string }[]>;
};

type Exclusao = [
  api: ApiClient,
  apagar: (api: ApiClient, id: string) => Promise<unknown>,
  colecao: Colecao,
  ministerioId: string,
  id: string,
];

/** Deletes a record; one that has gone already is deleted too. */
export const escritaDeExclusao = (
  ...[api, apagar, { ler }, ministerioId, id]: Exclusao
): Escrita<true> =>
  escritaDeMudanca<true>(
    async () => {
      await apagar(api, id);
      return true;
    },
    async () => (await ler(api, ministerioId)).every((registro) => registro.id !== id),
  );

/** `escritaDeExclusao` for whoever doesn't look for it later. */
export const apagarConferindo = async (...exclusao: Exclusao): Promise<void> => {
  await escritaDeExclusao(...exclusao).gravar();
};
