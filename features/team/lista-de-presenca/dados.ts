import type { ApiClient } from '@/core/api/client';
import { textoCru, umRegistro } from '@/core/api/dto';
import { isAmbiguousWriteError } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { poucasDeCadaVez } from '@/core/data/poucas-de-cada-vez';
import { contagem } from '@/core/domain/contagem';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';
import {
  aindaComoEscritas,
  comCelulas,
  type ListaDePresenca,
  listaDePresencaFromDto,
  type MarcaDaLideranca,
  type MudancaDePresenca,
} from '@/features/team/lista-de-presenca/regras';
import type { MemberResources } from '@/session/member-watcher';

export const presencaKeys = {
  mes: (scope: MemberScope, ministerioId: string, mes: string) =>
    chaveDaGestao({ scope }, ministerioId, 'presenca', mes),
  qr: (scope: MemberScope, ministerioId: string) =>
    chaveDaGestao({ scope }, ministerioId, 'presenca-qr'),
};

const caminho = (ministerioId: string) => `${ministryPath(ministerioId)}/presenca`;

export async function lerListaDePresenca(
  api: ApiClient,
  ministerioId: string,
  mes: string,
  signal?: AbortSignal,
): Promise<ListaDePresenca> {
  const endereco = `${caminho(ministerioId)}?mes=${segmento(mes)}`;
  return listaDePresencaFromDto(umRegistro(await lerAgora(api, endereco, signal)));
}

export const listaDePresencaOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  mes: string,
): QueryOptions<ListaDePresenca> => ({
  queryKey: presencaKeys.mes(scope, ministerioId, mes),
  queryFn: ({ signal }) => lerListaDePresenca(api, ministerioId, mes, signal),
  staleTime: 60_000,
  gcTime: 300_000,
  retry: false,
});

export type QrDaPresenca = { pngBase64: string; url: string };

export const qrDaPresencaOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<QrDaPresenca> => ({
  queryKey: presencaKeys.qr(scope, ministerioId),
  queryFn: async ({ signal }) => {
    const dto = umRegistro(await api.getPath(`${caminho(ministerioId)}/qrcode`, { signal }));
    return { pngBase64: textoCru(dto.png_base64) ?? '', url: textoCru(dto.url) ?? '' };
  },
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: 1_800_000,
  retry: false,
});

export const corrigirPresenca = (
  api: ApiClient,
  ministerioId: string,
  pessoaId: string,
  eventoId: string,
  status: MarcaDaLideranca,
): Promise<unknown> =>
  api.put(caminho(ministerioId), { pessoa_id: pessoaId, evento_id: eventoId, status });

/** Where marks are written: one service of a month. */
export type CultoAberto = { ministerioId: string; mes: string; eventoId: string };

/**
 * Writes a leader's marks and shows them at once. All of them end before the first failure is told, and
 * one whose reply was lost has failed only if the church doesn't hold it.
 */
export async function marcarPresencas(
  { api, cache, scope }: MemberResources,
  { ministerioId, mes, eventoId }: CultoAberto,
  mudancas: readonly MudancaDePresenca[],
): Promise<void> {
  const queryKey = presencaKeys.mes(scope, ministerioId, mes);
  await cache.cancelQueries({ queryKey });
  cache.setQueryData<ListaDePresenca>(
    queryKey,
    (lista) => lista && comCelulas(lista, eventoId, mudancas),
  );
  const falhas = await poucasDeCadaVez(mudancas, ({ pessoaId, status }) =>
    corrigirPresenca(api, ministerioId, pessoaId, eventoId, status),
  );
  const [primeira] = falhas;
  if (!primeira) return;
  if (falhas.every(({ erro }) => isAmbiguousWriteError(erro))) {
    const agora = await lerListaDePresenca(api, ministerioId, mes).catch(() => undefined);
    const escritas = falhas.map(({ item }) => item);
    if (agora && aindaComoEscritas(agora, eventoId, escritas).length === escritas.length) return;
  }
  throw primeira.erro;
}

/** Takes back those marks that nobody has changed since; tells how many have been. */
export async function desmarcarPresencas(
  resources: MemberResources,
  culto: CultoAberto,
  escritas: readonly (MudancaDePresenca & { volta: MarcaDaLideranca })[],
): Promise<string | undefined> {
  const agora = await lerListaDePresenca(resources.api, culto.ministerioId, culto.mes);
  const iguais = new Set(
    aindaComoEscritas(agora, culto.eventoId, escritas).map(({ pessoaId }) => pessoaId),
  );
  const voltam = escritas.filter(({ pessoaId }) => iguais.has(pessoaId));
  await marcarPresencas(
    resources,
    culto,
    voltam.map(({ pessoaId, volta }) => ({ pessoaId, status: volta })),
  );
  const outras = escritas.length - voltam.length;
  if (outras === 0) return undefined;
  const quais = contagem(outras, 'marca que outra pessoa mudou', 'marcas que outra pessoa mudou');
  return voltam.length > 0 ? `Voltou, menos ${quais}.` : 'Outra pessoa já mudou esta presença.';
}
