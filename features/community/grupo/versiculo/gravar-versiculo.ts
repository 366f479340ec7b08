/*
 * Builds the writes for publishing and deleting a verse, which the screen then runs. Publishing
 * goes through criarConferindo, which gets the means to create, to list what is there and to
 * recognise this verse in it.
 */
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { mesmo } from '@/core/domain/juntar-mudancas';
import { versiculos } from '@/features/community/grupo/dados';
import {
  type CamposDoVersiculo,
  type VersiculoDoDia,
  versiculoDaLinha,
} from '@/features/community/grupo/registros';
import type { MemberResources } from '@/session/member-watcher';

export const publicacao = (
  { api, scope }: MemberResources,
  ministerioId: string,
  campos: CamposDoVersiculo,
  envios: EnviosDoFormulario<VersiculoDoDia>,
) =>
  criarConferindo<VersiculoDoDia, unknown>({
    scope,
    pedido: ['versiculo', ministerioId, campos],
    // The form knows nothing of the ministry, so its id is added here.
    criar: () => versiculos.criar(api, versiculoDaLinha.linha({ ministerioId, ...campos })),
    listar: () => versiculos.ler(api, ministerioId),
    // The form has no id to compare. A verse counts as this one if putting the form's fields on it
    // changes nothing.
    igual: (versiculo) => mesmo(versiculo, versiculoDaLinha.com(versiculo, campos)),
    formulario: {
      envios,
      // A verse can't be changed: what an earlier press has sent goes, and this one comes.
      corrigir: async (enviado) => {
        // Whatever the form doesn't fill in comes from the verse already sent. That one is deleted
        // before the corrected one is created, so the two don't stand side by side.
        const corrigido = versiculoDaLinha.com(enviado, campos);
        await versiculos.apagar(api, enviado);
        await versiculos.criar(api, versiculoDaLinha.linha(corrigido));
        return corrigido;
      },
    },
  });

/** Its way back brings the verse under the id that it had. */
export const exclusaoDoVersiculo = ({ api }: MemberResources, versiculo: VersiculoDoDia) =>
  versiculos.exclusao(api, versiculo, (volta) =>
    versiculos.criar(api, versiculoDaLinha.linha(volta)),
  );
