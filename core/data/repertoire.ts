import type { ApiClient } from '@/core/api/client';
import {
  asDtoList,
  asStringList,
  type Dto,
  numero,
  texto,
  textoCru,
  textos,
  umRegistro,
} from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';

export const LOUVOR_TABLES = [
  'musicas',
  'versoes_de_musica',
  'pastas_de_musicas',
  'classificacoes_de_musica',
] as const;

export type Referencia = { titulo: string; url: string };

export type Versao = {
  id: string;
  nome: string;
  tom?: string;
  bpm?: number;
  duracaoSegundos?: number;
  observacao?: string;
  classificacoes: string[];
  video?: string;
  letra?: string;
  cifra?: string;
  audio?: string;
  referencias: Referencia[];
};

export type Musica = {
  id: string;
  titulo: string;
  artista: string;
  album?: string;
  observacao?: string;
  capa?: string;
  atualizadaEm: string;
  versoes: Versao[];
};

/** A song, and the version to use where one was chosen. */
export type ItemDaPasta = { musicaId: string; versaoId?: string };
export type Pasta = { id: string; nome: string; descricao?: string; itens: ItemDaPasta[] };

export type Repertorio = {
  musicas: Musica[];
  /** In the order in which they are offered as filters. */
  classificacoes: string[];
  pastas: Pasta[];
};

export type Relatorio = {
  escalas: number;
  musicasDistintas: number;
  ranking: { musicaId: string; versaoId?: string; vezes: number; ultimaData: string }[];
};

function referencias(valor: unknown): Referencia[] {
  return asDtoList(valor).flatMap((dto) => {
    const url = texto(dto.url);
    return url ? [{ titulo: texto(dto.titulo) ?? url, url }] : [];
  });
}

export const versaoDoDto = (dto: Dto): Versao => ({
  id: textoCru(dto.id) ?? '',
  nome: texto(dto.nome) ?? 'Original',
  tom: texto(dto.tom),
  bpm: numero(dto.bpm),
  duracaoSegundos: numero(dto.duracao_segundos),
  observacao: texto(dto.observacao),
  classificacoes: textos(dto.classificacoes),
  video: texto(dto.video),
  letra: texto(dto.letra),
  cifra: texto(dto.cifra),
  audio: texto(dto.audio),
  referencias: referencias(dto.referencias),
});

export const musicaDoDto = (dto: Dto): Musica => ({
  id: textoCru(dto.id) ?? '',
  titulo: texto(dto.titulo) ?? 'Sem título',
  artista: texto(dto.artista) ?? '',
  album: texto(dto.album),
  observacao: texto(dto.observacao),
  capa: texto(dto.capa),
  atualizadaEm: textoCru(dto.atualizada_em) ?? '',
  versoes: asDtoList(dto.versoes).map(versaoDoDto),
});

export const pastaDoDto = (dto: Dto): Pasta => ({
  id: textoCru(dto.id) ?? '',
  nome: texto(dto.nome) ?? 'Pasta',
  descricao: texto(dto.descricao),
  itens: asDtoList(dto.itens).map((item) => ({
    musicaId: textoCru(item.musica_id) ?? '',
    versaoId: texto(item.versao_id),
  })),
});

/** An empty reply is an empty repertoire. */
export function repertorioDoDto(reply: unknown): Repertorio {
  const dto = umRegistro(reply ?? {});
  return {
    musicas: asDtoList(dto.musicas).map(musicaDoDto),
    classificacoes: textos(dto.classificacoes),
    pastas: asDtoList(dto.pastas).map(pastaDoDto),
  };
}

export function relatorioDoDto(reply: unknown): Relatorio {
  const dto = umRegistro(reply ?? {});
  return {
    escalas: numero(dto.escalas) ?? 0,
    musicasDistintas: numero(dto.musicas_distintas) ?? 0,
    ranking: asDtoList(dto.ranking).map((posicao) => ({
      musicaId: textoCru(posicao.musica_id) ?? '',
      versaoId: texto(posicao.versao_id),
      vezes: numero(posicao.vezes) ?? 0,
      ultimaData: textoCru(posicao.ultima_data) ?? '',
    })),
  };
}

type OuNulo<T> = { [K in keyof T]: undefined extends T[K] ? T[K] | null : T[K] };

/** A new version has no id yet. */
export type VersaoInput = OuNulo<Omit<Versao, 'id'>> & { id?: string };
export type MusicaInput = OuNulo<Omit<Musica, 'id' | 'atualizadaEm' | 'versoes'>> & {
  versoes: VersaoInput[];
};
export type PastaParaSalvar = OuNulo<Omit<Pasta, 'id'>>;

/** In a body, null empties a field; a missing one would keep its old value. */
export const versaoParaApi = (versao: VersaoInput) => ({
  id: versao.id,
  nome: versao.nome,
  tom: versao.tom ?? null,
  bpm: versao.bpm ?? null,
  duracao_segundos: versao.duracaoSegundos ?? null,
  observacao: versao.observacao ?? null,
  classificacoes: versao.classificacoes,
  video: versao.video ?? null,
  letra: versao.letra ?? null,
  cifra: versao.cifra ?? null,
  audio: versao.audio ?? null,
  referencias: versao.referencias,
});

export const musicaParaApi = (musica: MusicaInput) => ({
  titulo: musica.titulo,
  artista: musica.artista,
  album: musica.album ?? null,
  observacao: musica.observacao ?? null,
  capa: musica.capa ?? null,
  versoes: musica.versoes.map(versaoParaApi),
});

const pastaParaApi = (pasta: PastaParaSalvar) => ({
  nome: pasta.nome,
  descricao: pasta.descricao ?? null,
  itens: pasta.itens.map(({ musicaId, versaoId }) => ({
    musica_id: musicaId,
    versao_id: versaoId ?? null,
  })),
});

export const repertorioPath = (ministerioId: string) => `${ministryPath(ministerioId)}/repertorio`;
const musicaPath = (ministerioId: string, musicaId: string) =>
  `${repertorioPath(ministerioId)}/musicas/${segmento(musicaId)}`;
const pastaPath = (ministerioId: string, pastaId: string) =>
  `${repertorioPath(ministerioId)}/pastas/${segmento(pastaId)}`;

/** What a write answers with. Without an id it is no record, and nobody knows what was saved. */
function salvo<T extends { id: string }>(registro: T): T {
  if (!registro.id) throw unreadableReply();
  return registro;
}

export async function fetchRepertorio(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<Repertorio> {
  return repertorioDoDto(await lerAgora(api, repertorioPath(ministerioId), signal));
}

export const repertorioOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<Repertorio> => ({
  queryKey: louvorKeys.repertorio(scope, ministerioId),
  queryFn: ({ signal }) => fetchRepertorio(api, ministerioId, signal),
  staleTime: 300_000,
  gcTime: Number.POSITIVE_INFINITY,
  retry: 1,
  meta: { tabelas: LOUVOR_TABLES },
});

export async function criarMusica(
  api: ApiClient,
  ministerioId: string,
  musica: MusicaInput,
): Promise<Musica> {
  const path = `${repertorioPath(ministerioId)}/musicas`;
  return salvo(musicaDoDto(umRegistro(await api.post(path, musicaParaApi(musica)))));
}

export async function salvarMusica(
  api: ApiClient,
  ministerioId: string,
  musicaId: string,
  musica: MusicaInput,
): Promise<Musica> {
  const reply = await api.put(musicaPath(ministerioId, musicaId), musicaParaApi(musica));
  return salvo(musicaDoDto(umRegistro(reply)));
}

/** The song goes to the ministry's trash. */
export async function excluirMusica(
  api: ApiClient,
  ministerioId: string,
  musicaId: string,
): Promise<void> {
  await api.delete(musicaPath(ministerioId, musicaId));
}

export async function restaurarMusica(
  api: ApiClient,
  ministerioId: string,
  musicaId: string,
): Promise<Musica> {
  const reply = await api.post(`${musicaPath(ministerioId, musicaId)}/restaurar`);
  return salvo(musicaDoDto(umRegistro(reply)));
}

export async function fetchLixeira(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<Musica[]> {
  const reply = await lerAgora(api, `${repertorioPath(ministerioId)}/lixeira`, signal);
  return asDtoList(reply).map(musicaDoDto);
}

export async function criarPasta(
  api: ApiClient,
  ministerioId: string,
  pasta: PastaParaSalvar,
): Promise<Pasta> {
  const reply = await api.post(`${repertorioPath(ministerioId)}/pastas`, pastaParaApi(pasta));
  return salvo(pastaDoDto(umRegistro(reply)));
}

export async function salvarPasta(
  api: ApiClient,
  ministerioId: string,
  pastaId: string,
  pasta: PastaParaSalvar,
): Promise<Pasta> {
  const reply = await api.put(pastaPath(ministerioId, pastaId), pastaParaApi(pasta));
  return salvo(pastaDoDto(umRegistro(reply)));
}

/** For good: folders have no trash. */
export async function excluirPasta(
  api: ApiClient,
  ministerioId: string,
  pastaId: string,
): Promise<void> {
  await api.delete(pastaPath(ministerioId, pastaId));
}

export async function salvarClassificacoes(
  api: ApiClient,
  ministerioId: string,
  nomes: readonly string[],
): Promise<string[]> {
  return asStringList(await api.put(`${repertorioPath(ministerioId)}/classificacoes`, { nomes }));
}

/** The most played songs between two days. */
export async function fetchRelatorio(
  api: ApiClient,
  ministerioId: string,
  de: string,
  ate: string,
  signal?: AbortSignal,
): Promise<Relatorio> {
  const periodo = new URLSearchParams({ de, ate });
  const path = `${repertorioPath(ministerioId)}/relatorio?${periodo}`;
  return relatorioDoDto(await lerAgora(api, path, signal));
}
