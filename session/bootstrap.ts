import { createApiClient } from '@/core/api/client';
import { checkAborted } from '@/core/api/errors';
import { createMobileApi } from '@/core/api/mobile-api';
import type { OnboardingRecord } from '@/core/domain/signup';
import {
  abrirConvite,
  type ConviteAberto,
  registrarOnboarding,
  type SignupProvider,
  withSignupSession,
} from '@/core/domain/signup-calls';
import type { HttpTransport } from '@/platform/http';

type Server = { baseUrl: string; fetchImpl?: HttpTransport };

/** Reads an invitation before anybody is signed in; null when there is no such open one. */
export async function loadSignupInvite(
  token: string,
  signal: AbortSignal,
  server: Server,
): Promise<ConviteAberto | null> {
  const api = createApiClient({ ...server, maxRetries: 1 });
  const convite = await abrirConvite(api, token, signal);
  checkAborted(signal);
  return convite;
}

/** Sends the answers to the optional first questions for the account of this very session. */
export function saveMobileOnboarding(
  provider: SignupProvider,
  sessionId: string,
  controller: AbortController,
  server: Server,
  record: OnboardingRecord,
): Promise<void> {
  return withSignupSession(provider, sessionId, controller, server, async (config, signal) => {
    const mobile = createMobileApi(config);
    try {
      await registrarOnboarding(mobile.api, record, signal);
    } finally {
      mobile.dispose();
    }
  });
}
