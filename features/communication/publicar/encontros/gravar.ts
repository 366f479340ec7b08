import type { ApiClient } from '@/core/api/client';
import { escritaDeExclusao } from '@/core/data/apagar-conferindo';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { amend } from '@/core/data/data-cache';
import { escritaDeMudanca } from '@/core/data/escrita';
import { escritaJuntando } from '@/core/data/mudar-juntando';
import { mesmo } from '@/core/domain/juntar-mudancas';
import {
  apagarEncontro,
  apagarEncontrosDaSerie,
  type CamposDoEncontro,
  camposDoEncontro,
  chaveDosEncontros,
  criarEncontro,
  criarSerieDeEncontros,
  type DataPulada,
  type Encontro,
  editarEncontro,
  lerEncontrosDoMinisterio,
  porDiaEHora,
} from '@/features/communication/publicar/encontros/dados';
import type { MemberResources } from '@/session/member-watcher';

/** What one press publishes: a meeting, or all those of a repetition. */
export type Publicacao = {
  /** The meeting's or the series'; empty where the church doesn't say. */
  id: string;
  repete: boolean;
  datas: readonly string[];
  campos: CamposDoEncontro;
};

/** One record for each series, and one for each meeting that doesn't repeat. */
export function emPublicacoes(encontros: readonly Encontro[]): Publicacao[] {
  const publicacoes = new Map<string, Publicacao>();
  for (const encontro of encontros) {
    const id = encontro.serieId ?? encontro.id;
    const antes = publicacoes.get(id);
    publicacoes.set(id, {
      id,
      repete: encontro.serieId !== undefined,
      datas: [...(antes?.datas ?? []), encontro.data],
      campos: antes?.campos ?? camposDoEncontro(encontro),
    });
  }
  return [...publicacoes.values()];
}

const semData = (campos: CamposDoEncontro) => ({ ...camposDoEncontro(campos), data: '' });

/** What was written shows, also where the list can't be read again just now. */
const mostrarNaLista = (
  { cache, scope }: MemberResources,
  ministerioId: string,
  mudar: (lista: Encontro[]) => Encontro[],
) => amend(cache, chaveDosEncontros(scope, ministerioId), mudar);

export function exclusaoDaPublicacao(
  resources: MemberResources,
  ministerioId: string,
  { id, repete }: Pick<Publicacao, 'id' | 'repete'>,
) {
  const apagar = async (api: ApiClient) => {
    if (repete) await apagarEncontrosDaSerie(api, id);
    else await apagarEncontro(api, id);
    mostrarNaLista(resources, ministerioId, (lista) =>
      lista.filter((outro) => (repete ? outro.serieId : outro.id) !== id),
    );
  };
  const ler = async (api: ApiClient) => {
    const encontros = await lerEncontrosDoMinisterio(api, ministerioId);
    // One of a series may go alone: then its own id must be gone, not the series'.
    return repete ? emPublicacoes(encontros) : encontros;
  };
  return escritaDeExclusao(resources.api, apagar, { ler }, ministerioId, id);
}

export type Publicado = {
  id: string;
  criados: number;
  pulados: DataPulada[];
};

/** Publishes a meeting on its own day, or on each of `datas` if there are any. */
export function publicacaoDoEncontro(
  resources: MemberResources,
  ministerioId: string,
  campos: CamposDoEncontro,
  datas: readonly string[],
  envios: EnviosDoFormulario<Publicacao>,
) {
  const { api, scope } = resources;
  const repete = datas.length > 0;
  const dias = repete ? datas : [campos.data];
  const criar = async (): Promise<Publicado> => {
    if (!repete) {
      const id = await criarEncontro(api, ministerioId, campos);
      return { id: id ?? '', criados: 1, pulados: [] };
    }
    const { serieId, ...serie } = await criarSerieDeEncontros(api, ministerioId, campos, datas);
    return { ...serie, id: serieId ?? '' };
  };
  return criarConferindo<Publicacao, Publicado>({
    scope,
    pedido: ['encontro', ministerioId, campos, datas],
    criar,
    listar: async () => emPublicacoes(await lerEncontrosDoMinisterio(api, ministerioId)),
    igual: (publicada) =>
      publicada.repete === repete &&
      publicada.datas.every((dia) => dias.includes(dia)) &&
      mesmo(semData(publicada.campos), semData({ ...campos, cancelado: false })),
    formulario: {
      envios,
      // Other days, perhaps, or a repetition where there was none: what has arrived makes room.
      corrigir: async (publicada) => {
        await exclusaoDaPublicacao(resources, ministerioId, publicada).gravar();
        const { id } = await criar();
        return { id, repete, datas: dias, campos };
      },
    },
  });
}

/** What has come of it, also where only the list tells. */
export const oQueFoiPublicado = (
  feito: Publicacao | Publicado,
  datas: readonly string[],
): Publicado =>
  'pulados' in feito
    ? feito
    : {
        id: feito.id,
        criados: feito.datas.length,
        pulados: datas
          .filter((data) => !feito.datas.includes(data))
          .map((data) => ({ data, motivo: 'não foi criado' })),
      };

/** A meeting goes out whole: saves what was changed here, and leaves another leader's changes. */
export function mudancaDoEncontro(
  resources: MemberResources,
  encontro: Encontro,
  campos: CamposDoEncontro,
) {
  const { api } = resources;
  const { id, ministerioId } = encontro;
  const registro = {
    ler: async () => {
      const lista = await lerEncontrosDoMinisterio(api, ministerioId);
      const agora = lista.find((outro) => outro.id === id);
      return agora && camposDoEncontro(agora);
    },
    gravar: async (juntos: CamposDoEncontro) => {
      await editarEncontro(api, id, juntos);
      mostrarNaLista(resources, ministerioId, (lista) =>
        lista.map((outro) => (outro.id === id ? { ...outro, ...juntos } : outro)).sort(porDiaEHora),
      );
    },
  };
  return escritaJuntando(registro, camposDoEncontro(encontro), camposDoEncontro(campos));
}

/** Deletes a meeting and those of its series after it. */
export function exclusaoDesteEmDiante(
  resources: MemberResources,
  { serieId = '', ministerioId, data }: Encontro,
) {
  const fica = (outro: Encontro) => outro.serieId !== serieId || outro.data < data;
  return escritaDeMudanca<true>(
    async () => {
      await apagarEncontrosDaSerie(resources.api, serieId, data);
      mostrarNaLista(resources, ministerioId, (lista) => lista.filter(fica));
      return true;
    },
    async () => (await lerEncontrosDoMinisterio(resources.api, ministerioId)).every(fica),
  );
}
