import { createMobileApi } from '@/core/api/mobile-api';
import type { QuemEnvia } from '@/core/data/checkin/checkin-writes';
import { createDataCache } from '@/core/data/data-cache';
import { CODE } from '@/local-church/provedor/refusal';
import { PRIMEIRA_SENHA } from '@/local-church/seed/contas';
import { startChurch } from '@/local-church/server';

/**
 * A church for one test, and its members signed in: what the app's data functions want as their
 * client, cache and scope, over the real wire. `stop` ends all of it.
 */
export async function startTestChurch(options: Parameters<typeof startChurch>[0] = {}) {
  const igreja = await startChurch(options);
  const left: (() => void)[] = [];

  /** Somebody on a phone of his or her own; `quem` is what stands before the "@". */
  async function entrar(quem: string, access: 'member' | 'visitor' = 'member'): Promise<QuemEnvia> {
    const ask = async (path: string, body: Record<string, string>, client = '') => {
      const response = await fetch(`${igreja.url}/provedor/v1/client/${path}?_is_native=1`, {
        method: 'POST',
        headers: { Authorization: client },
        body: new URLSearchParams(body),
      });
      if (!response.ok) throw new Error(`${quem} can't sign in: ${await response.text()}`);
      return { reply: await response.json(), client: response.headers.get('Authorization') ?? '' };
    };
    const { reply, client } = await ask('sign_ins', {
      identifier: `${quem}@orvu.test`,
      password: PRIMEIRA_SENHA,
    });
    const code = { strategy: 'totp', code: CODE };
    const signedIn =
      reply.response.status === 'needs_second_factor'
        ? await ask(`sign_ins/${reply.response.id}/attempt_second_factor`, code, client)
        : { reply };
    const [sessao] = signedIn.reply.client.sessions;

    const { api, dispose } = createMobileApi({
      baseUrl: igreja.url,
      // A new one for each call: tokens last a minute, and a test may let an hour pass.
      getToken: async () => (await ask(`sessions/${sessao.id}/tokens`, {}, client)).reply.jwt,
    });
    const cache = createDataCache();
    left.push(dispose, () => cache.clear());
    const { id: userId } = await api.getMe();
    const scope = { baseUrl: igreja.url, sessionId: sessao.id, userId, access };
    return { client: api, cache, scope, isActive: () => true };
  }

  return {
    ...igreja,
    entrar,
    stop: () => {
      for (const leave of left) leave();
      return igreja.stop();
    },
  };
}

export type TestChurch = Awaited<ReturnType<typeof startTestChurch>>;
