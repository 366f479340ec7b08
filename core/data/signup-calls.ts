import { type ApiClient, createApiClient, type TokenGetter } from '@/core/api/client';
import { texto, textoCru } from '@/core/api/dto';
import { ApiError, checkAborted } from '@/core/api/errors';
import { createMobileApi } from '@/core/api/mobile-api';
import { segmento } from '@/core/api/path';
import { ehRegistro } from '@/core/domain/registro';
import {
  type DadosDoCadastro,
  normalizarCadastro,
  type OnboardingRecord,
} from '@/core/domain/signup';
import { type HttpTransport, httpFetch } from '@/platform/http';

type Server = { baseUrl: string; fetchImpl?: HttpTransport };

export type ConviteAberto = { email: string; pessoaNome?: string };

export function mapConviteAberto(reply: unknown): ConviteAberto {
  const dto = ehRegistro(reply) ? reply : {};
  const email = texto(dto.email);
  if (!email) throw new Error('Não foi possível confirmar o convite. Tente novamente.');
  return { email, pessoaNome: textoCru(dto.pessoa_nome) };
}

/** The open invitation; null when there is none behind the token. */
export async function abrirConvite(
  api: ApiClient,
  token: string,
  signal?: AbortSignal,
): Promise<ConviteAberto | null> {
  try {
    return mapConviteAberto(await api.get(`/api/convite/${segmento(token)}`, { signal }));
  } catch (error) {
    if (error instanceof ApiError && error.status === 404) return null;
    throw error;
  }
}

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

/** Asks the church to register the signed-in account. */
export async function solicitarCadastro(
  api: ApiClient,
  dados: DadosDoCadastro,
  signal?: AbortSignal,
): Promise<void> {
  const { email } = await api.getMe('', { signal });
  if (!email.trim()) {
    throw new Error('Não foi possível confirmar o e-mail do cadastro. Tente novamente.');
  }
  await api.post('/api/cadastro', normalizarCadastro(dados), { signal });
}

export const lerOnboarding = (api: ApiClient, signal?: AbortSignal): Promise<unknown> =>
  api.get('/api/me/onboarding', { signal });

export async function registrarOnboarding(
  api: ApiClient,
  registro: OnboardingRecord,
  signal?: AbortSignal,
): Promise<void> {
  if (registro.kind === 'skip') {
    await api.post('/api/me/onboarding/pular', undefined, { signal });
  } else {
    await api.put('/api/me/onboarding', registro.answers, { signal });
  }
}

/** The part of the sign-in provider's client that the guard watches. */
export type SignupProvider = {
  readonly session?: { readonly id: string; getToken(): Promise<string | null> } | null;
  /** Returns its remover. */
  addListener(onChange: () => void): () => void;
};

export type SignupConnection = {
  baseUrl: string;
  getToken: TokenGetter;
  fetchImpl: HttpTransport;
};

/**
 * Runs `work` for one session of the provider and no other: once another account is signed in, or
 * none, every request fails before it is sent, and so does the whole.
 */
export async function withSignupSession(
  provider: SignupProvider,
  sessionId: string,
  controller: AbortController,
  { baseUrl, fetchImpl = httpFetch }: Server,
  work: (connection: SignupConnection, signal: AbortSignal) => Promise<void>,
): Promise<void> {
  const { session } = provider;
  if (session?.id !== sessionId) {
    throw new Error('A sessão do cadastro mudou. Entre na conta criada para continuar.');
  }
  const { signal } = controller;
  const abortIfChanged = () => {
    if (provider.session?.id !== sessionId) controller.abort();
  };
  const checkCurrent = () => {
    abortIfChanged();
    checkAborted(signal);
  };

  const getToken = async () => {
    checkCurrent();
    try {
      const token = await session.getToken();
      if (!token) controller.abort();
      return token;
    } catch (error) {
      controller.abort();
      throw error;
    }
  };

  const stopListening = provider.addListener(abortIfChanged);
  try {
    await work(
      {
        baseUrl,
        getToken,
        fetchImpl: async (url, request) => {
          checkCurrent();
          return fetchImpl(url, request);
        },
      },
      signal,
    );
    checkCurrent();
  } finally {
    stopListening();
  }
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
