import { apagarConferindo } from '@/core/data/apagar-conferindo';
import {
  type EnviosDoFormulario,
  escritaDeCriacao,
  gravarConferindo,
} from '@/core/data/criar-conferindo';
import { mudarJuntando } from '@/core/data/mudar-juntando';
import { mesmo } from '@/core/domain/juntar-mudancas';
import {
  apagarEncontro,
  apagarEncontrosDaSerie,
  type CamposDoEncontro,
  camposDoEncontro,
  criarEncontro,
  criarSerieDeEncontros,
  type DataPulada,
  type Encontro,
  editarEncontro,
  lerEncontrosDoMinisterio,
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

export const apagarPublicacao = async (
  { api }: MemberResources,
  ministerioId: string,
  { id, repete }: Pick<Publicacao, 'id' | 'repete'>,
) => {
  const ler = async () => {
    const encontros = await lerEncontrosDoMinisterio(api, ministerioId);
    // One of a series may go alone: then its own id must be gone, not the series'.
    return repete ? emPublicacoes(encontros) : encontros;
  };
  await apagarConferindo(
    api,
    repete ? (deste, serie) => apagarEncontrosDaSerie(deste, serie) : apagarEncontro,
    { ler },
    ministerioId,
    id,
  );
};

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
  return escritaDeCriacao<Publicacao, Publicado>({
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
        await apagarPublicacao(resources, ministerioId, publicada);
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
export const mudarEncontro = (
  { api }: MemberResources,
  encontro: Encontro,
  campos: CamposDoEncontro,
): Promise<() => Promise<void>> =>
  mudarJuntando(
    {
      ler: async () => {
        const lista = await lerEncontrosDoMinisterio(api, encontro.ministerioId);
        const agora = lista.find(({ id }) => id === encontro.id);
        return agora && camposDoEncontro(agora);
      },
      gravar: (juntos) => editarEncontro(api, encontro.id, juntos),
    },
    camposDoEncontro(encontro),
    camposDoEncontro(campos),
  );

/** Deletes a meeting and those of its series after it. */
export async function apagarDesteEmDiante(
  { api }: MemberResources,
  { serieId, ministerioId, data }: Encontro,
): Promise<void> {
  if (!serieId) return;
  await gravarConferindo(
    () => apagarEncontrosDaSerie(api, serieId, data),
    async () =>
      (await lerEncontrosDoMinisterio(api, ministerioId)).every(
        (outro) => outro.serieId !== serieId || outro.data < data,
      ),
  );
}
