import { churchToday } from '@/core/domain/church-time';
import { temDireito, useGestao } from '@/features/management/gestao';
import { listaDePresencaOptions } from '@/features/team/lista-de-presenca/dados';
import { useConsulta, useOpcoes } from '@/session/leitura';

export const mesDeHoje = (): string => churchToday().slice(0, 7);

/** A month's attendance, for who may write in the ministry; else nothing is read. */
export function useListaDoMes(ministerioId: string, mes: string) {
  const { gestao } = useGestao(ministerioId);
  return useConsulta(
    useOpcoes(
      temDireito(gestao) &&
        (({ api, scope }) => listaDePresencaOptions(api, scope, ministerioId, mes)),
    ),
  );
}

export const SEM_PRESENCA = 'Não foi possível carregar a presença. Verifique a conexão.';
