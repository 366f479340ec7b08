import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { API_BASE_URL } from '@/core/settings';
import { createGrantSync, syncHandoffGrant } from '@/features/distribution/handoff/grant';
import { loadHandoffModule } from '@/features/distribution/handoff/native';
import {
  report,
  requestHandoffGrant,
  requestHandoffToken,
} from '@/features/distribution/handoff/requests';
import { onAppActivity } from '@/platform/app-activity';
import { loadStreamingFetch } from '@/platform/http';
import { type ProviderAccount, useProviderAccount } from '@/session/provider/account';

const signedIn = async (getToken: ProviderAccount['getToken']) => ({
  baseUrl: API_BASE_URL,
  getToken,
  fetch: await loadStreamingFetch(),
  report,
});

/** The token for a link to the store; none for who isn't signed in, and on any failure. */
export const handoffTokenOf = async (account: ProviderAccount | null) =>
  account?.userId ? requestHandoffToken(await signedIn(account.getToken)) : undefined;

/** Draws nothing; keeps the phone's grant with whoever is signed in, and says who that is. */
export function GrantSync({ onAccount }: { onAccount: (account: ProviderAccount) => void }) {
  const current = useProviderAccount();
  const account = useRef<ProviderAccount>(null);
  const { loaded, userId } = current;
  const [inTurn] = useState(createGrantSync);
  useLayoutEffect(() => {
    account.current = current;
    onAccount(current);
  });
  const sync = useEffectEvent(() => {
    if (!loaded) return;
    const { getToken } = current;
    inTurn(async () =>
      syncHandoffGrant({
        native: loadHandoffModule(),
        userId,
        baseUrl: API_BASE_URL,
        now: Date.now(),
        request: async () => requestHandoffGrant(await signedIn(getToken)),
        report,
        isCurrent: () => account.current?.userId === userId,
      }),
    );
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them asks for another grant.
  useEffect(() => sync(), [loaded, userId]);
  useEffect(() => onAppActivity((activity) => activity === 'active' && sync()), []);
  return null;
}
