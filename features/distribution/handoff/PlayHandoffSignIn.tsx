import { useEffect, useEffectEvent } from 'react';
import { API_BASE_URL, SESSION_HANDOFF } from '@/core/settings';
import { createPlayHandoff } from '@/features/distribution/handoff/arrival';
import { loadHandoffModule } from '@/features/distribution/handoff/native';
import { report } from '@/features/distribution/handoff/requests';
import { appVariant } from '@/features/distribution/regras';
import { loadStreamingFetch } from '@/platform/http';
import { buildExtra } from '@/platform/installation';
import { read, write } from '@/platform/secure-storage';
import { useProviderAccount, useTicketSignIn } from '@/session/provider/account';

const variant = appVariant(buildExtra);

const handoff = createPlayHandoff({
  platform: 'android',
  variant,
  loadNative: loadHandoffModule,
  report,
});

/** Draws nothing; on the store's installation it signs the member in. */
export const PlayHandoffSignIn = () =>
  SESSION_HANDOFF && variant === 'play' ? <PlayHandoffRunner /> : null;

const ALREADY_USED = 'orvu_android_passagem_usada';

/**
 * Whoever signs out here means it, also while the other app is still on the phone: only an
 * installation where nobody has signed in yet takes a session over.
 */
const isNew = async () => (await read(ALREADY_USED).catch(() => null)) === null;

function PlayHandoffRunner() {
  const { loaded, userId } = useProviderAccount();
  const signIn = useTicketSignIn();
  const signedIn = userId !== null;
  const start = useEffectEvent(async () => {
    if (!(await isNew())) return;
    const fetch = await loadStreamingFetch();
    handoff.start({ baseUrl: API_BASE_URL, fetch, ...signIn });
  });
  useEffect(() => {
    if (!loaded) return;
    if (signedIn) write(ALREADY_USED, '1').catch(() => {});
    else start();
  }, [loaded, signedIn]);
  return null;
}
