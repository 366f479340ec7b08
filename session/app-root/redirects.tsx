import { useFocusEffect, useRouter } from 'expo-router';
import { useCallback } from 'react';
import { useSession } from '@/session/session-provider';

/**
 * Leads to the side that is open: the router ignores a redirect into a closed group and leaves a
 * blank page behind. Going back to it, where it is already below, keeps it from being there twice.
 */
function OpenSide() {
  const { modes } = useSession();
  const router = useRouter();
  const destination = modes.includes('member') ? '/(member)/(tabs)' : '/(auth)';
  useFocusEffect(useCallback(() => router.dismissTo(destination), [router, destination]));
  return null;
}

export function ReturnEntry() {
  return <OpenSide />;
}

export function OAuthNativeCallback() {
  return <OpenSide />;
}

/** Without a screen for unknown addresses the router would tear down the session as well. */
export function UnknownAddress() {
  return <OpenSide />;
}
