import type { ApiClient } from '@/core/api/client';
import type { Dto } from '@/core/api/dto';
import { ministryAgendaOptions } from '@/core/data/agenda';
import type { QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { comparar } from '@/core/domain/comparar';
import { type Encontro, encontroDaLinha } from '@/features/communication/registros';
import { colecao } from '@/features/management/colecao';

function comDia(dto: Dto): Encontro | undefined {
  const encontro = encontroDaLinha(dto);
  return /^\d{4}-\d{2}-\d{2}$/.test(encontro.data) ? encontro : undefined;
}

/** By day and hour; those without an hour come first in their day. */
export const encontros = colecao({
  path: 'eventos-ministerio',
  query: 'orderBy=data',
  daLinha: comDia,
  ordenar: (lista) => lista.sort((a, b) => comparar(a.data, b.data) || comparar(a.hora, b.hora)),
  este: 'Este encontro',
});

/** Out of the list that the home and the agenda show too: after a change it is read once for all. */
export const agendaDoMinisterioOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<Encontro[], Dto[]> => ({
  ...ministryAgendaOptions(api, scope),
  select: (linhas) => encontros.doMinisterio(linhas, ministerioId),
});
