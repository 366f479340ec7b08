import type { ApiClient } from '@/core/api/client';
import { gravarConferindo } from '@/core/data/criar-conferindo';

type Colecao = {
  ler: (api: ApiClient, ministerioId: string) => Promise<readonly { id: string }[]>;
};

/** Deletes a record; one that has gone already is deleted too. */
export const apagarConferindo = async (
  api: ApiClient,
  apagar: (api: ApiClient, id: string) => Promise<unknown>,
  { ler }: Colecao,
  ministerioId: string,
  id: string,
): Promise<void> => {
  await gravarConferindo(
    () => apagar(api, id),
    async () => (await ler(api, ministerioId)).every((registro) => registro.id !== id),
  );
};
