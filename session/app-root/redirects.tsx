import { router, useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { ROTA_DA_ENTRADA, ROTA_DO_INICIO } from '@/core/rotas';
import { useSession } from '@/session/session-provider';

/**
 * Leads to the side that is open: the router ignores a redirect into a closed group and leaves a
 * blank page behind. Going back to it, where it is already below, keeps it from being there twice.
 */
function OpenSide() {
  const { modes } = useSession();
  const destination = modes.includes('member') ? ROTA_DO_INICIO : ROTA_DA_ENTRADA;
  useFocusEffect(useCallback(() => router.dismissTo(destination), [destination]));
  return null;
}

export const ReturnEntry = OpenSide;
export const OAuthNativeCallback = OpenSide;
/** Without a screen for unknown addresses the router would tear down the session as well. */
export const UnknownAddress = OpenSide;
