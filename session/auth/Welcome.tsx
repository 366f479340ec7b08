import { useReduceMotion } from '@/design/motion';
import { ErrorGate } from '@/session/auth/gates/ErrorGate';
import { InactiveGate } from '@/session/auth/gates/InactiveGate';
import { LoadingGate } from '@/session/auth/gates/LoadingGate';
import { RejectedGate } from '@/session/auth/gates/RejectedGate';
import { Login } from '@/session/auth/login/Login';
import { useSession } from '@/session/session-provider';

/** The first screen of whoever is not, or not yet, in the member area. */
export function Welcome() {
  const { session } = useSession();
  // Read while the session is being resolved, so that the form knows it when it first shows.
  useReduceMotion();

  switch (session.kind) {
    case 'signedOut':
      return <Login />;
    case 'resolvingClerk':
    case 'loadingProfile':
    case 'approved':
      return <LoadingGate />;
    case 'rejected':
      return <RejectedGate />;
    case 'inactive':
      return <InactiveGate />;
    default:
      return <ErrorGate session={session} />;
  }
}
