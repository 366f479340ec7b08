import { useLeituraDaGestao } from '@/features/management/leitura';
import { listaDePresencaOptions } from '@/features/team/lista-de-presenca/dados';

/** A month's attendance, for who may write in the ministry; else nothing is read. */
export const useListaDoMes = (ministerioId: string, mes: string) =>
  useLeituraDaGestao(ministerioId, (api, scope, id) => listaDePresencaOptions(api, scope, id, mes));

/** What shows while a month's attendance is read, or where it couldn't be. */
export const ESPERA_DA_PRESENCA = {
  carregando: 'Carregando a presença…',
  falha: 'Não foi possível carregar a presença. Verifique a conexão.',
};
