import type { Dto } from '@/core/api/dto';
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
