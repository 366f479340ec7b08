import { kidsOptionsQueryOptions, kidsTodayQueryOptions } from '@/core/data/kids-checkin';
import { useMemberQuery } from '@/session/member-resources';
import { useAoAparecer } from '@/session/use-ao-aparecer';

/** Who can go in and who is inside, read each time that the tab comes into view. */
export function useLeiturasDoKids() {
  const opcoes = useMemberQuery(kidsOptionsQueryOptions);
  const hoje = useMemberQuery(kidsTodayQueryOptions);
  const reler = () =>
    Promise.all([
      opcoes?.refetch({ cancelRefetch: false }),
      hoje?.refetch({ cancelRefetch: false }),
    ]);
  useAoAparecer(reler);
  return { opcoes, hoje, reler };
}
