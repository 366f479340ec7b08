import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, textoCru } from '@/core/api/dto';
import { ApiError } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import type { User } from '@/core/domain/user';
import { type Estudo, estudoDaLinha, type LicaoDoEstudo } from '@/features/community/estudo';
import {
  enderecoDaWeb,
  resolveMinistryCoverUrl,
} from '@/features/ministry-shell/cabecalho/cover-url';

const chave = (scope: MemberScope, ministerioId: string, ...mais: readonly unknown[]) =>
  ministryShellKeys.tab(scope, ministerioId, 'estudos', ...mais);

export const studiesKeys = {
  /** All that the tab has read. */
  all: (scope: MemberScope, ministerioId: string) => chave(scope, ministerioId),
  catalog: (scope: MemberScope, ministerioId: string) => chave(scope, ministerioId, 'catalog'),
  progress: (scope: MemberScope, ministerioId: string, studyId: string, personId: string) =>
    chave(scope, ministerioId, 'progress', studyId, personId),
};

export const ministryStudiesOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<Estudo[]> => ({
  ...KEPT_FRESH,
  queryKey: studiesKeys.catalog(scope, ministerioId),
  // The server lists those of the whole church.
  queryFn: async ({ signal }) =>
    asDtoList(await lerAgora(api, '/api/estudos?orderBy=ano&desc=true', signal))
      .filter((dto) => dto.ministerio_id === ministerioId)
      .map(estudoDaLinha),
});

/** The lessons that the member has marked as done; none without a record of them. */
const licoesDe = (registros: readonly Dto[]): string[] => [
  ...new Set(
    registros.flatMap(({ licoes_concluidas: licoes }) =>
      Array.isArray(licoes) ? licoes.flatMap((id) => textoCru(id) ?? []) : [],
    ),
  ),
];

export const studyProgressOptions = (
  api: ApiClient,
  scope: MemberScope,
  { id, ministerioId }: Estudo,
  pessoaId: string,
): QueryOptions<string[]> => ({
  ...KEPT_FRESH,
  queryKey: studiesKeys.progress(scope, ministerioId, id, pessoaId),
  queryFn: async ({ signal }) =>
    licoesDe(
      asDtoList(await lerAgora(api, '/api/progressos-estudo', signal)).filter(
        (dto) => dto.pessoa_id === pessoaId && dto.estudo_id === id,
      ),
    ),
});

export type MarcaDaLicao = { readonly licaoId: string; readonly concluida: boolean };

export const marcarLicao = (
  api: ApiClient,
  estudoId: string,
  { licaoId, concluida }: MarcaDaLicao,
) => api.put(`/api/estudos/${segmento(estudoId)}/meu-progresso`, { licao_id: licaoId, concluida });

/** Whose progress it is; nobody's while the session belongs to somebody else. */
export const memberPerson = ({ access, userId }: MemberScope, { id, pessoaId }: User) =>
  access === 'member' && id === userId ? pessoaId || undefined : undefined;

export const isStudiesAccessDenied = (erro: unknown): boolean =>
  erro instanceof ApiError && (erro.status === 401 || erro.status === 403);

/** The one that the group studies now, and the others: the newest first. */
export function selectStudyCatalog(estudos: readonly Estudo[]) {
  const doMaisNovo = [...estudos].sort((a, b) => b.ano - a.ano);
  const current = doMaisNovo.find(({ atual }) => atual) ?? doMaisNovo[0];
  return { current, library: doMaisNovo.filter((estudo) => estudo !== current) };
}

export function selectStudyProgress({ licoes }: Estudo, concluidas: readonly string[]) {
  const lessons = [...licoes].sort((a, b) => a.ordem - b.ordem);
  const completedIds = new Set(concluidas);
  const feita = ({ id }: LicaoDoEstudo) => completedIds.has(id);
  const completedCount = lessons.filter(feita).length;
  return {
    lessons,
    completedIds,
    completedCount,
    next: lessons.find((licao) => !feita(licao)),
    percent: lessons.length > 0 ? Math.round((completedCount / lessons.length) * 100) : 0,
  };
}

const LINK = /^https?:\/\/[^/\\\p{Cc}][^\\\p{Cc}]*$/iu;

/** Where a material is fetched from; nothing for what is no address of a file. */
export function resolveStudyMaterialUrl(url: string, apiBaseUrl: string): string | undefined {
  const texto = url.trim();
  if (texto.startsWith('/api/arquivos/')) return resolveMinistryCoverUrl(texto, apiBaseUrl);
  return LINK.test(texto) ? enderecoDaWeb(texto)?.href : undefined;
}
