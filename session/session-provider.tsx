import { router } from 'expo-router';
import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from 'react';
import { reportClientError } from '@/core/api/client-error-reports';
import { esquecerNaoEnviadas } from '@/core/data/conversa/nao-enviadas';
import { nativeClock } from '@/core/data/native-clock';
import { API_BASE_URL } from '@/core/settings';
import { launchLink, onLink } from '@/platform/incoming-links';
import { createSessionController } from '@/session/access/session-controller';
import { createAppLifecycle } from '@/session/app-lifecycle';
import { subscribeAfterFirstReads } from '@/session/first-reads';
import { QuorvaneStartup } from '@/session/legacy-exchange/QuorvaneStartup';
import type { QuorvaneTokenCache } from '@/session/legacy-exchange/token-cache';
import { signupRecovery } from '@/session/pending-signup';
import { useSignInPort } from '@/session/provider/clerk';
import { removerAparelhoAntesDeSair } from '@/session/push-device';
import type { SessionContextValue } from '@/session/session-value';

export const SessionContext = createContext<SessionContextValue | null>(null);

export function useSession(): SessionContextValue {
  const value = useContext(SessionContext);
  if (!value) throw new Error('A sessão precisa estar dentro de SessionProvider.');
  return value;
}

type Props = {
  children: ReactNode;
  /** Of the earlier platform's exchange, where a build has one. */
  quorvaneTokenCache?: QuorvaneTokenCache;
};

export function SessionProvider({ children, quorvaneTokenCache }: Props) {
  const provider = useSignInPort();
  const [controller] = useState(() =>
    createSessionController({
      provider,
      server: { baseUrl: API_BASE_URL },
      signupRecovery,
      clock: nativeClock,
      createLifecycle: createAppLifecycle,
      links: { launchLink, onLink },
      // The member area has only just opened, at its first tab; `dismissTo` stays there. The screens
      // hear of it by a timer of the same moment, and phones don't keep those in order.
      openRoute: (route) => setTimeout(() => router.replace(route), 0),
      removeDevice: removerAparelhoAntesDeSair,
      report: reportClientError,
    }),
  );
  // Before the first picture, so that none shows a session that has gone.
  useLayoutEffect(() => controller.mount(), [controller]);
  const [subscribe] = useState(() => subscribeAfterFirstReads(controller));
  const value = useSyncExternalStore(subscribe, controller.read);
  const signedOut = value.session.kind === 'signedOut';
  // A failed sign-out leaves them: the member stays, and so does what is still to be sent.
  useEffect(() => {
    if (signedOut) esquecerNaoEnviadas();
  }, [signedOut]);
  const providerLoaded = useSyncExternalStore(provider.addListener, () => provider.loaded);
  return (
    <SessionContext value={value}>
      <QuorvaneStartup providerLoaded={providerLoaded} tokenCache={quorvaneTokenCache} />
      {children}
    </SessionContext>
  );
}
