import { useLayoutEffect, useState } from 'react';
import type { MinistryStreamAdapter } from '@/core/api/ministry-stream';
import { aplicarEventoNoCache, registrarStream } from '@/core/data/conversa/conversation-live';
import { leaveMinistry, MINISTRY_SHELL_TABLES, ministryShellKeys } from '@/core/data/ministries';
import { nativeClock } from '@/core/data/native-clock';
import type { MinistryShellSubscription } from '@/features/ministry-shell/context';
import { createMinistryShellSubscription } from '@/features/ministry-shell/subscription';
import { createAppLifecycle } from '@/session/app-lifecycle';
import type { MemberResources } from '@/session/member-watcher';

function openMinistry(
  { api, cache, scope }: MemberResources,
  ministerioId: string,
  streamAdapter: MinistryStreamAdapter | undefined,
) {
  const subscription = createMinistryShellSubscription({
    api,
    cache,
    scope,
    ministerioId,
    lifecycle: createAppLifecycle(),
    clock: nativeClock,
    streamAdapter,
  });
  const listKey = ministryShellKeys.list(scope);
  // The stream can end because the member has lost the ministry. What the table versions say of the
  // list the member area hears too, so a read that is under way is good enough.
  subscription.subscribeTables(MINISTRY_SHELL_TABLES, () =>
    cache.invalidateQueries({ queryKey: listKey, exact: true }, { cancelRefetch: false }),
  );
  subscription.subscribeLiveEvents((event) =>
    aplicarEventoNoCache(cache, scope, ministerioId, event),
  );
  const releaseStream = streamAdapter && registrarStream(ministerioId);
  return {
    subscription,
    close: () => {
      releaseStream?.();
      subscription.stop();
      // Only then have the screens that go as well let go of what they were showing.
      queueMicrotask(() => leaveMinistry(cache, scope, ministerioId));
    },
  };
}

/**
 * The live layer of the ministry that a screen has open. It changes before the next picture: what one
 * ministry kept is gone when another one's is drawn.
 */
export function useLiveMinistry(
  resources: MemberResources | null,
  ministerioId: string | undefined,
  /** Only for a member who may have the ministry's stream. */
  streamAdapter: MinistryStreamAdapter | undefined,
): MinistryShellSubscription | null {
  const [subscription, setSubscription] = useState<MinistryShellSubscription | null>(null);
  useLayoutEffect(() => {
    if (!resources || ministerioId === undefined) return;
    const live = openMinistry(resources, ministerioId, streamAdapter);
    setSubscription(live.subscription);
    return () => {
      live.close();
      setSubscription((current) => (current === live.subscription ? null : current));
    };
  }, [resources, ministerioId, streamAdapter]);
  return subscription;
}
