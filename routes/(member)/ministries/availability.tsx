/*
 * Opens the availability screen with the `from` read out of the address, and tells it whether this
 * member may use it.
 */
import { useLocalSearchParams } from 'expo-router';
import { canAccessAvailability } from '@/features/ministry-shell/access';
import { parseAvailabilityRouteParams } from '@/features/ministry-shell/route-params';
import { AvailabilityScreen } from '@/features/schedules/disponibilidade/AvailabilityScreen';
import { useSession } from '@/session/session-provider';

export default function MinistryAvailabilityRoute() {
  const { session } = useSession();
  const { from } = parseAvailabilityRouteParams(useLocalSearchParams());
  // `session.profile` is read only once the session is known to be approved; with any other kind
  // the screen still opens, with `allowed` false.
  return (
    <AvailabilityScreen
      from={from}
      allowed={session.kind === 'approved' && canAccessAvailability(session.profile)}
    />
  );
}
