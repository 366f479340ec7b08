/*
 * Tests the calls of the sign-up: opening an invitation, asking for a membership and keeping work
 * tied to one session. A fake transport answers by method and path and logs the requests, while a
 * fake provider can change its account in the middle of a test. Together they show what was sent
 * before a refusal and whether the session listener was removed.
 */
import { createApiClient } from '@/core/api/client';
import { createMobileApi } from '@/core/api/mobile-api';
import {
  abrirConvite,
  type SignupProvider,
  solicitarCadastro,
  withSignupSession,
} from '@/core/data/signup-calls';
import type { HttpTransport } from '@/platform/http';

const baseUrl = 'https://igreja.exemplo';

/** A server that gives each path its reply and notes what it was asked. */
function servidor(respostas: Record<string, Response>) {
  // The log adds a text body to the entry, but the lookup uses method and path alone. A path
  // without a reply gets an empty 204. The body of a Response can be read only once, so a key
  // serves one reading.
  const pedidos: string[] = [];
  const fetchImpl: HttpTransport = async (url, { method, body }) => {
    const pedido = `${method} ${url.slice(baseUrl.length)}`;
    pedidos.push(typeof body === 'string' ? `${pedido} ${body}` : pedido);
    return respostas[pedido] ?? new Response(null, { status: 204 });
  };
  return { pedidos, fetchImpl, api: createApiClient({ baseUrl, fetchImpl, maxRetries: 1 }) };
}

test('abrirConvite', async () => {
  const { api } = servidor({
    'GET /api/convite/bom': Response.json({ email: ' ana@exemplo.com ', pessoa_nome: 'Ana' }),
    'GET /api/convite/a%2Fb': Response.json({ email: 'ana@exemplo.com', pessoa_nome: null }),
    'GET /api/convite/sem': Response.json({ email: '  ' }),
    'GET /api/convite/nenhum': new Response('', { status: 404 }),
    'GET /api/convite/quebrado': new Response('', { status: 500 }),
  });
  expect(await abrirConvite(api, 'bom')).toEqual({ email: 'ana@exemplo.com', pessoaNome: 'Ana' });
  // The slash in the code must arrive encoded, or it would split the path. A null person name
  // leaves pessoaNome out.
  expect(await abrirConvite(api, 'a/b')).toEqual({ email: 'ana@exemplo.com' });
  // Only the 404 means that there is no such invitation. A blank e-mail and a 500 reject, so a
  // caller can tell a failure from a missing invitation.
  expect(await abrirConvite(api, 'nenhum')).toBeNull();
  await expect(abrirConvite(api, 'sem')).rejects.toThrow(
    'Não foi possível confirmar o convite. Tente novamente.',
  );
  await expect(abrirConvite(api, 'quebrado')).rejects.toMatchObject({ status: 500 });
});

test('solicitarCadastro asks only for an account whose e-mail the church knows', async () => {
  const dados = { nome: ' Ana ', tipo: 'membro' } as const;
  const sem = servidor({ 'GET /api/me': Response.json({ id: 'u1', email: ' ' }) });
  await expect(solicitarCadastro(sem.api, dados)).rejects.toThrow(
    'Não foi possível confirmar o e-mail do cadastro. Tente novamente.',
  );
  // A blank e-mail counts as none, and the call stops before the POST.
  expect(sem.pedidos).toEqual(['GET /api/me']);

  const com = servidor({ 'GET /api/me': Response.json({ id: 'u1', email: 'ana@exemplo.com' }) });
  await solicitarCadastro(com.api, dados);
  expect(com.pedidos[1]).toBe('POST /api/cadastro {"nome":"Ana","tipo":"membro"}');
});

describe('withSignupSession', () => {
  // Null gives a session that exists but has no token; the default 'ficha' applies only when the
  // argument is left out.
  function provedor(token: string | null = 'ficha') {
    const ouvintes = new Set<() => void>();
    const sessao = (id: string) => ({ id, getToken: async () => token });
    let session = sessao('s1');
    const provider: SignupProvider = {
      // A getter, so that each access sees the current account; a plain property would keep 's1'
      // after entrarComo.
      get session() {
        return session;
      },
      addListener(ouvinte) {
        ouvintes.add(ouvinte);
        return () => ouvintes.delete(ouvinte);
      },
    };
    const entrarComo = (id: string) => {
      // The session changes before the listeners run, so one that looks at provider.session finds
      // the new account.
      session = sessao(id);
      for (const ouvinte of ouvintes) ouvinte();
    };
    return { provider, ouvintes, entrarComo };
  }

  test('lets the work of its own session through', async () => {
    const { provider, ouvintes } = provedor();
    const { fetchImpl, pedidos } = servidor({});
    await withSignupSession(
      provider,
      's1',
      new AbortController(),
      { baseUrl, fetchImpl },
      async (config, signal) => {
        await createMobileApi(config).api.post('/api/x', undefined, { signal });
      },
    );
    expect(pedidos).toEqual(['POST /api/x']);
    expect(ouvintes.size).toBe(0);
  });

  test('refuses another session at once', async () => {
    const { provider, ouvintes } = provedor();
    const work = jest.fn();
    // The provider holds 's1' while 's2' is asked for, so the call must reject before the work
    // starts and leave no listener behind.
    await expect(
      withSignupSession(provider, 's2', new AbortController(), { baseUrl }, work),
    ).rejects.toThrow('A sessão do cadastro mudou. Entre na conta criada para continuar.');
    expect(work).not.toHaveBeenCalled();
    expect(ouvintes.size).toBe(0);
  });

  test('a change of account stops the request under way and every later one', async () => {
    const { provider, ouvintes, entrarComo } = provedor();
    const enviados: string[] = [];
    // The account changes while the first request is under way, and the promise returned never
    // settles. Only the abort can end that request; without it the test would hang.
    const fetchImpl: HttpTransport = (url) => {
      enviados.push(url);
      entrarComo('s2');
      return new Promise(() => {});
    };
    const falhas: unknown[] = [];
    await expect(
      withSignupSession(
        provider,
        's1',
        new AbortController(),
        { baseUrl, fetchImpl },
        async (config, signal) => {
          const { api } = createMobileApi(config);
          for (const path of ['/api/a', '/api/b']) {
            // Both failures are caught here, so the work itself ends normally. The AbortError
            // expected outside therefore has to come from withSignupSession, not from the work.
            await api.post(path, {}, { signal }).catch((falha) => falhas.push(falha));
          }
        },
      ),
    ).rejects.toMatchObject({ name: 'AbortError' });
    // The second path never reaches the transport, though its call fails too, which makes two
    // failures for one request.
    expect(enviados).toEqual([`${baseUrl}/api/a`]);
    expect(falhas).toHaveLength(2);
    expect(ouvintes.size).toBe(0);
  });

  test('sends nothing without a token', async () => {
    const { provider } = provedor(null);
    const { fetchImpl, pedidos } = servidor({});
    await expect(
      withSignupSession(
        provider,
        's1',
        new AbortController(),
        { baseUrl, fetchImpl },
        async (config, signal) => {
          await createMobileApi(config).api.post('/api/x', {}, { signal });
        },
      ),
    ).rejects.toMatchObject({ name: 'AbortError' });
    // The missing token has to stop the call before the transport is reached, not after a refusal
    // by the server.
    expect(pedidos).toEqual([]);
  });
});
