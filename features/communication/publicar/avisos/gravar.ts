import {
  type EnviosDoFormulario,
  escritaDeCriacao,
  gravarConferindo,
} from '@/core/data/criar-conferindo';
import { mudarJuntando } from '@/core/data/mudar-juntando';
import { mesmo } from '@/core/domain/juntar-mudancas';
import {
  type Aviso,
  type CamposDoAviso,
  camposDoAviso,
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
  escritaDeCriacao<Aviso, Aviso | undefined>({
    scope,
    pedido: ['aviso', ministerioId, campos],
    criar: () => criarAviso(api, ministerioId, campos),
    listar: () => lerAvisosDoMinisterio(api, ministerioId),
    igual: (aviso) => mesmo(camposDoAviso(aviso), camposDoAviso(campos)),
    formulario: {
      envios,
      corrigir: async (aviso) => {
        await salvarAviso(api, aviso, campos);
        return aviso;
      },
    },
  });

/** A notice goes out whole: saves what was changed here, and leaves another leader's changes. */
export function mudarAviso(
  { api }: MemberResources,
  aviso: Aviso,
  campos: CamposDoAviso,
): Promise<() => Promise<void>> {
  let agora = aviso;
  const registro = {
    ler: async () => {
      const lista = await lerAvisosDoMinisterio(api, aviso.ministerioId);
      const lido = lista.find(({ id }) => id === aviso.id);
      agora = lido ?? agora;
      return lido && camposDoAviso(lido);
    },
    gravar: (juntos: CamposDoAviso) => salvarAviso(api, agora, juntos),
  };
  return mudarJuntando(registro, camposDoAviso(aviso), camposDoAviso(campos));
}

export async function trazerDeVolta({ api }: MemberResources, aviso: Aviso): Promise<void> {
  await gravarConferindo(
    () => recriarAviso(api, aviso),
    async () =>
      (await lerAvisosDoMinisterio(api, aviso.ministerioId)).some(({ id }) => id === aviso.id),
  );
}
