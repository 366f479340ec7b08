import { requireOptionalNativeModule } from 'expo';
import { useEffect } from 'react';
import { reportClientError } from '@/core/api/client-error-reports';
import type { QuorvaneLegacySession } from '@/session/legacy-exchange/run-context';
import { createQuorvaneStartup } from '@/session/legacy-exchange/startup';
import type { QuorvaneTokenCache } from '@/session/legacy-exchange/token-cache';

const startup = createQuorvaneStartup(
  'android',
  () => requireOptionalNativeModule<QuorvaneLegacySession>('QuorvaneLegacySession'),
  (diagnostic) => reportClientError({ category: 'quorvane_exchange', ...diagnostic }),
);

/** Told once by the root, when it first opens. */
export function reportQuorvaneLaunch(): void {
  startup.launch();
}

type Props = {
  /** Whether the sign-in provider has finished loading. */
  providerLoaded: boolean;
  tokenCache?: QuorvaneTokenCache;
};

/** Draws nothing; tells the exchange how the start of the session goes. */
export function QuorvaneStartup({ providerLoaded, tokenCache }: Props) {
  useEffect(() => startup.noteEntry(providerLoaded), [providerLoaded]);
  useEffect(() => {
    if (tokenCache) startup.recover(tokenCache.isSelected);
  }, [tokenCache]);
  return null;
}
