/*
 * Publishes, edits, deletes and restores a ministry's notices, each through a shared helper that
 * is given a way to write and a way to read back what is stored. Those reads go through
 * lerAvisosDoMinisterio, so a single notice is picked out of the whole list by its id. Edits and
 * deletions also change the cached list once the request has gone through; publishing and
 * restoring leave the cache alone.
 */
import { escritaDeExclusao } from '@/core/data/apagar-conferindo';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { amend } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { escritaJuntando } from '@/core/data/mudar-juntando';
import { mesmo } from '@/core/domain/juntar-mudancas';
import {
  type Aviso,
  apagarAviso,
  type CamposDoAviso,
  camposDoAviso,
  chaveDosAvisos,
  criarAviso,
  lerAvisosDoMinisterio,
  recriarAviso,
  salvarAviso,
} from '@/features/communication/publicar/avisos/dados';
import type { MemberResources } from '@/session/member-watcher';

export const publicacaoDoAviso = (
  { api, scope }: MemberResources,
  ministerioId: string,
  campos: CamposDoAviso,
  envios: EnviosDoFormulario<Aviso>,
) =>
  criarConferindo<Aviso, Aviso | undefined>({
    scope,
    pedido: ['aviso', ministerioId, campos],
    criar: () => criarAviso(api, ministerioId, campos),
    listar: () => lerAvisosDoMinisterio(api, ministerioId),
    // Both sides pass through camposDoAviso, so a stored notice and the form's fields are compared
    // in the same shape.
    igual: (aviso) => mesmo(camposDoAviso(aviso), camposDoAviso(campos)),
    formulario: {
      envios,
      corrigir: async (aviso) => {
        await salvarAviso(api, aviso, campos);
        return aviso;
      },
    },
  });

/** What was written shows, also where the list can't be read again just now. */
const mostrarNaLista = (
  { cache, scope }: MemberResources,
  ministerioId: string,
  mudar: (lista: Aviso[]) => Aviso[],
) => amend(cache, chaveDosAvisos(scope, ministerioId), mudar);

/** A notice goes out whole: saves what was changed here, and leaves another leader's changes. */
export function mudancaDoAviso(resources: MemberResources, aviso: Aviso, campos: CamposDoAviso) {
  const { api } = resources;
  const { id, ministerioId } = aviso;
  // The notice as last read. It is kept whole because salvarAviso takes the notice beside the
  // merged fields, and it stays as it was where a read no longer finds the id.
  let agora = aviso;
  const registro = {
    ler: async () => {
      const lido = (await lerAvisosDoMinisterio(api, ministerioId)).find((a) => a.id === id);
      agora = lido ?? agora;
      return lido && camposDoAviso(lido);
    },
    gravar: async (juntos: CamposDoAviso) => {
      await salvarAviso(api, agora, juntos);
      mostrarNaLista(resources, ministerioId, (lista) =>
        lista.map((a) => (a.id === id ? { ...a, ...juntos } : a)),
      );
    },
  };
  return escritaJuntando(registro, camposDoAviso(aviso), camposDoAviso(campos));
}

export const exclusaoDoAviso = (resources: MemberResources, ministerioId: string, id: string) =>
  escritaDeExclusao(
    resources.api,
    async (api) => {
      // The cached list is filtered only after the request: if apagarAviso throws, the notice
      // stays in it.
      await apagarAviso(api, id);
      mostrarNaLista(resources, ministerioId, (lista) => lista.filter((a) => a.id !== id));
    },
    { ler: lerAvisosDoMinisterio },
    ministerioId,
    id,
  );

/**
 * The check looks for the old id, so it counts on recriarAviso writing the notice under that same
 * id.
 */
export async function trazerDeVolta({ api }: MemberResources, aviso: Aviso): Promise<void> {
  await gravarConferindo(
    () => recriarAviso(api, aviso),
    async () =>
      (await lerAvisosDoMinisterio(api, aviso.ministerioId)).some(({ id }) => id === aviso.id),
  );
}
