import { useIsFocused } from 'expo-router/react-navigation';
import { useContext } from 'react';
import type { ApiClient } from '@/core/api/client';
import { kidsOptionsQueryOptions, kidsTodayQueryOptions } from '@/core/data/checkin/kids-checkin';
import { confirmedDay } from '@/core/data/daily-reads';
import { type QueryOptions, readIfOld } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import { useAoAparecer, useNaFrenteDesde } from '@/session/use-ao-aparecer';
import { useChurchToday } from '@/session/use-church-today';

/** So long after it was read, and no longer, a child's place holds while the church can't be asked. */
const VALE_MS = 60_000;

/** Read whenever the tab is in front, and again at each change. Yesterday's code opens no door today. */
function useDeHoje<T>(opcoes: (api: ApiClient, scope: MemberScope) => QueryOptions<T>) {
  const resources = useContext(MemberResourcesContext);
  const hoje = useChurchToday();
  const subscribed = useIsFocused();
  const naFrenteDesde = useNaFrenteDesde();
  // Visitors bring children too, and `useLeitura` has nothing for them.
  useAoAparecer(() => {
    if (resources) readIfOld(resources.cache, opcoes(resources.api, resources.scope));
  });
  const leitura = useMemberQuery((api, scope) => ({ ...opcoes(api, scope), subscribed }));
  if (!resources || !leitura) return undefined;
  const { api, cache, scope } = resources;
  const { isError, errorUpdatedAt, isFetching, dataUpdatedAt } = leitura;
  const deHoje = confirmedDay(cache, opcoes(api, scope).queryKey, leitura) === hoje;
  const perguntada = isError ? errorUpdatedAt : isFetching ? naFrenteDesde : dataUpdatedAt;
  return {
    ...leitura,
    data: deHoje ? leitura.data : undefined,
    velha: dataUpdatedAt < perguntada - VALE_MS,
  };
}

/** Who can go in, and who is inside. */
export function useLeiturasDoKids() {
  const opcoes = useDeHoje(kidsOptionsQueryOptions);
  const hoje = useDeHoje(kidsTodayQueryOptions);
  return {
    opcoes,
    hoje,
    velhas: opcoes?.velha || hoje?.velha,
    lendo: opcoes?.isFetching || hoje?.isFetching,
    reler: () => Promise.all([opcoes?.refetch(), hoje?.refetch()]),
  };
}
