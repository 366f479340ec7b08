import { useIsFocused } from 'expo-router/react-navigation';
import type { ApiClient } from '@/core/api/client';
import type { MemberScope } from '@/core/data/member-keys';
import type { MinistrySummary } from '@/core/data/ministries';
import { type MesDeEscalas, mesDeEscalasOptions } from '@/core/data/schedule-months';
import { somarMeses } from '@/core/domain/meses';
import { permissoesDe } from '@/core/domain/permissions';
import { type AtencaoDasEscalas, atencaoDasEscalas } from '@/features/schedule-building/atencao';
import { useMemberQueries, useMinistryList } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';
import { useChurchToday } from '@/session/use-church-today';
import { useRelerAoAparecer } from '@/session/use-reler-ao-aparecer';

/** The service ministries that the member leads. An administrator leads none by that alone. */
export function useMinisteriosQueLidero(): MinistrySummary[] {
  const { session } = useSession();
  const ministerios = useMinistryList()?.data ?? [];
  const user = session.kind === 'approved' ? session.profile : null;
  return ministerios.filter(({ id, servico }) => servico && permissoesDe(user, id)?.lidera);
}

export type AtencaoDoMinisterio = { ministerio: MinistrySummary; atencao: AtencaoDasEscalas };

/**
 * What needs a leader in these ministries this month and the next. A ministry shows as soon as one of
 * its months has been read.
 */
export function useAtencaoDaLideranca(ministerios: readonly MinistrySummary[]): {
  itens: AtencaoDoMinisterio[];
  carregando: boolean;
} {
  const mes = useChurchToday().slice(0, 7);
  const meses = [mes, somarMeses(mes, 1)];
  const opcoes = (api: ApiClient, scope: MemberScope) =>
    scope.access === 'member'
      ? ministerios.flatMap(({ id }) =>
          meses.map((cada) => ({
            ...mesDeEscalasOptions(api, scope, id, cada),
            // Whoever comes back to the home after a long while finds what stood there.
            gcTime: Number.POSITIVE_INFINITY,
          })),
        )
      : [];
  const leituras = useMemberQueries<MesDeEscalas>(opcoes, useIsFocused());
  useRelerAoAparecer(opcoes);
  const itens = ministerios.flatMap((ministerio, i) => {
    const lidos = leituras
      .slice(i * meses.length, (i + 1) * meses.length)
      .flatMap(({ data }) => data ?? []);
    return lidos.length > 0 ? [{ ministerio, atencao: atencaoDasEscalas(lidos) }] : [];
  });
  return {
    itens,
    carregando: leituras.length < ministerios.length || leituras.some(({ isPending }) => isPending),
  };
}
