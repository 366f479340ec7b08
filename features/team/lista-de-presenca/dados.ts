/*
 * Builds the requests and cache options for a ministry's attendance: a month's list, the QR of the
 * entrance and a leader's correction. Answers are turned into the app's own shapes before they
 * reach the cache. The correction touches no cache, so whoever calls it has to bring the list up
 * to date.
 */
import type { ApiClient } from '@/core/api/client';
import { textoCru, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { SERVICE_PRESENCE_TABLES } from '@/core/data/checkin/kids-checkin';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';
import {
  type ListaDePresenca,
  listaDePresencaFromDto,
  type MarcaDaLideranca,
} from '@/features/team/lista-de-presenca/regras';

/**
 * The month is part of the list's key, so each month is cached apart. The QR's key has none, as
 * the code doesn't change with it.
 */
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
  // Passes the signal on, so that a reading nobody waits for any more can be cancelled.
  queryFn: ({ signal }) => lerListaDePresenca(api, ministerioId, mes, signal),
  ...GOOD_FOR_A_MINUTE,
  // Somebody checks in while a leader looks who is missing.
  meta: { tabelas: SERVICE_PRESENCE_TABLES },
});

export type QrDaPresenca = { pngBase64: string; url: string };

/**
 * Once read, the code never goes stale, and it stays cached for 30 minutes (1,800,000 ms) after
 * its last use.
 */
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

/**
 * Writes one person at one service in each call. Marking several people takes several calls, so
 * some may be written before another fails.
 */
export const corrigirPresenca = (
  api: ApiClient,
  ministerioId: string,
  pessoaId: string,
  eventoId: string,
  status: MarcaDaLideranca,
): Promise<unknown> =>
  api.put(caminho(ministerioId), { pessoa_id: pessoaId, evento_id: eventoId, status });
