import { churchDay } from '@/core/domain/church-time';
import { isoToBrDate } from '@/core/domain/datas';

const SEM_FUSO = /T(?!.*(?:z|[+-]\d{2}:?\d{2})$)/i;

/** "05/03/2025", the church's day. A time that names no zone is the server's own, UTC. */
export const dataDoPedido = (criadoEm: string): string =>
  isoToBrDate(churchDay(SEM_FUSO.test(criadoEm) ? `${criadoEm}Z` : criadoEm));

export const areaDoPedido = (area: string | undefined): string | undefined =>
  area && `Quer servir na ${area.toLocaleLowerCase('pt-BR')}`;
