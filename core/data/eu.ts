import type { ApiClient } from '@/core/api/client';
import { texto, umRegistro } from '@/core/api/dto';

/** The name under which the church keeps what this member writes. */
export const meuNome = async (api: Pick<ApiClient, 'getMeRaw'>): Promise<string | undefined> =>
  texto(umRegistro(await api.getMeRaw()).nome);
