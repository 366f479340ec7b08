import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, texto, textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { type Mensagem, resumoDaConversa } from '@/core/data/conversations';
import { lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';

/** One moment of an order of service. */
export type ItemDoRoteiro = {
  id: string;
  titulo: string;
  /** Who leads it. */
  responsavel?: string;
  duracaoSegundos?: number;
  musicaId?: string;
};

/** A song as it will be played at one service. */
export type MusicaDoCulto = {
  musicaId: string;
  versaoId: string;
  tom?: string;
  observacao?: string;
};

/** What a schedule is to those who play at it. */
export type Culto = {
  escalaId: string;
  nome?: string;
  data: string;
  horaInicio?: string;
  local?: string;
  status: string;
  musicas: MusicaDoCulto[];
  roteiro: ItemDoRoteiro[];
  podeEditar: boolean;
  /** Not on the church's agenda. */
  soDoMinisterio?: true;
  /** Set only where no confirmation is asked. */
  pedirConfirmacao?: false;
  observacoes?: string;
  conversa: { naoLidas: number; ultima?: Mensagem } | null;
};

export type ResumoDaEscala = {
  escalaId: string;
  musicas: number;
  duracaoSegundos?: number;
  podeConversar: boolean;
  naoLidas: number;
  listaDeMusicas: { musicaId: string; titulo: string }[];
};

export type ModeloDeRoteiro = { id: string; nome: string; itens: ItemDoRoteiro[] };

const itemDoRoteiro = (dto: Dto): ItemDoRoteiro => ({
  id: textoCru(dto.id) ?? '',
  titulo: texto(dto.titulo) ?? '',
  responsavel: texto(dto.responsavel),
  duracaoSegundos: numero(dto.duracao_segundos),
  musicaId: texto(dto.musica_id),
});

const itemParaApi = (item: ItemDoRoteiro) => ({
  id: item.id,
  titulo: item.titulo,
  responsavel: item.responsavel ?? null,
  duracao_segundos: item.duracaoSegundos ?? null,
  musica_id: item.musicaId ?? null,
});

export const cultoDoDto = (dto: Dto, meuUserId: string | undefined): Culto => ({
  escalaId: textoCru(dto.escala_id) ?? '',
  nome: texto(dto.nome),
  data: textoCru(dto.data) ?? '',
  horaInicio: texto(dto.hora_inicio),
  local: texto(dto.local),
  status: texto(dto.status) ?? 'publicada',
  musicas: asDtoList(dto.musicas).map((musica) => ({
    musicaId: textoCru(musica.musica_id) ?? '',
    versaoId: textoCru(musica.versao_id) ?? '',
    tom: texto(musica.tom),
    observacao: texto(musica.observacao),
  })),
  roteiro: asDtoList(dto.roteiro).map(itemDoRoteiro),
  podeEditar: dto.pode_editar === true,
  soDoMinisterio: dto.so_do_ministerio ? true : undefined,
  pedirConfirmacao: dto.pedir_confirmacao === false ? false : undefined,
  observacoes: texto(dto.observacoes),
  conversa: ehRegistro(dto.conversa) ? resumoDaConversa(dto.conversa, meuUserId) : null,
});

/** Read as a service without songs, a reply that is none would take them away with the next save. */
function umCulto(reply: unknown, meuUserId: string | undefined): Culto {
  const culto = cultoDoDto(umRegistro(reply), meuUserId);
  if (!culto.escalaId) throw unreadableReply();
  return culto;
}

const resumoDaEscala = (dto: Dto): ResumoDaEscala => ({
  escalaId: textoCru(dto.escala_id) ?? '',
  musicas: numero(dto.musicas) ?? 0,
  duracaoSegundos: numero(dto.duracao_segundos),
  podeConversar: dto.pode_conversar === true,
  naoLidas: numero(dto.nao_lidas) ?? 0,
  listaDeMusicas: asDtoList(dto.lista_de_musicas).flatMap((musica) => {
    const musicaId = textoCru(musica.musica_id);
    return musicaId ? [{ musicaId, titulo: texto(musica.titulo) ?? 'Música' }] : [];
  }),
});

const modeloDeRoteiro = (dto: Dto, nomePadrao = 'Roteiro'): ModeloDeRoteiro => ({
  id: textoCru(dto.id) ?? '',
  nome: texto(dto.nome) ?? nomePadrao,
  itens: asDtoList(dto.itens).map(itemDoRoteiro),
});

const escalaPath = (ministerioId: string, escalaId: string) =>
  `${ministryPath(ministerioId)}/escalas/${segmento(escalaId)}`;
const modelosPath = (ministerioId: string) => `${ministryPath(ministerioId)}/modelos-de-roteiro`;

export async function fetchCulto(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
  meuUserId: string | undefined,
  signal?: AbortSignal,
): Promise<Culto> {
  const reply = await lerAgora(api, `${escalaPath(ministerioId, escalaId)}/culto`, signal);
  return umCulto(reply, meuUserId);
}

export const cultoOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  escalaId: string,
): QueryOptions<Culto> => ({
  queryKey: louvorKeys.culto(scope, ministerioId, escalaId),
  queryFn: ({ signal }) => fetchCulto(api, ministerioId, escalaId, scope.userId, signal),
  staleTime: 60_000,
  gcTime: 1_800_000,
  retry: 1,
});

/** `de`: only schedules from this day on. */
export async function fetchResumosDasEscalas(
  api: ApiClient,
  ministerioId: string,
  de?: string,
  signal?: AbortSignal,
): Promise<ResumoDaEscala[]> {
  const desde = de ? `?${new URLSearchParams({ de })}` : '';
  const path = `${ministryPath(ministerioId)}/escalas/resumos${desde}`;
  return asDtoList(await lerAgora(api, path, signal)).map(resumoDaEscala);
}

export const resumosDasEscalasOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  de?: string,
): QueryOptions<ResumoDaEscala[]> => ({
  queryKey: louvorKeys.resumos(scope, ministerioId, de),
  queryFn: ({ signal }) => fetchResumosDasEscalas(api, ministerioId, de, signal),
  staleTime: 30_000,
  gcTime: 600_000,
  retry: 1,
});

export async function salvarMusicasDoCulto(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
  musicas: readonly MusicaDoCulto[],
  meuUserId: string | undefined,
): Promise<Culto> {
  const reply = await api.put(`${escalaPath(ministerioId, escalaId)}/musicas`, {
    musicas: musicas.map((musica) => ({
      musica_id: musica.musicaId,
      versao_id: musica.versaoId,
      tom: musica.tom ?? null,
      observacao: musica.observacao ?? null,
    })),
  });
  return umCulto(reply, meuUserId);
}

/** An empty list clears the order of service. */
export async function salvarRoteiroDoCulto(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
  itens: readonly ItemDoRoteiro[],
  meuUserId: string | undefined,
): Promise<Culto> {
  const reply = await api.put(`${escalaPath(ministerioId, escalaId)}/roteiro`, {
    roteiro: itens.map(itemParaApi),
  });
  return umCulto(reply, meuUserId);
}

export async function fetchModelosDeRoteiro(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<ModeloDeRoteiro[]> {
  const reply = await lerAgora(api, modelosPath(ministerioId), signal);
  return asDtoList(reply).map((dto) => modeloDeRoteiro(dto));
}

/** Without an id it is a new template, even when it repeats a deleted one. */
export async function salvarModeloDeRoteiro(
  api: ApiClient,
  ministerioId: string,
  modelo: Omit<ModeloDeRoteiro, 'id'> & { id?: string },
): Promise<ModeloDeRoteiro> {
  const path = modelosPath(ministerioId);
  const body = { nome: modelo.nome, itens: modelo.itens.map(itemParaApi) };
  const reply = modelo.id
    ? await api.put(`${path}/${segmento(modelo.id)}`, body)
    : await api.post(path, body);
  const salvo = modeloDeRoteiro(umRegistro(reply), modelo.nome);
  if (!salvo.id) throw unreadableReply();
  return salvo;
}

export async function excluirModeloDeRoteiro(
  api: ApiClient,
  ministerioId: string,
  modeloId: string,
): Promise<void> {
  await api.delete(`${modelosPath(ministerioId)}/${segmento(modeloId)}`);
}
