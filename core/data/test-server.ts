import { createApiClient } from '@/core/api/client';

/** What a test's server answers to "METHOD /path"; a `Response` stands for anything but a 200. */
type Rotas = Record<string, (body: unknown) => unknown>;

/** The real client over answers written in the test. `pedidos` holds what was sent, in order. */
export function servidorDeTeste(rotas: Rotas) {
  const pedidos: { pedido: string; body?: unknown; cacheControl: string | null }[] = [];
  const api = createApiClient({
    baseUrl: 'https://igreja.example',
    maxRetries: 1,
    fetchImpl: async (url, { method, body, headers }) => {
      const pedido = `${method} ${url.slice('https://igreja.example'.length)}`;
      const enviado: unknown = typeof body === 'string' ? JSON.parse(body) : undefined;
      pedidos.push({
        pedido,
        ...(enviado === undefined ? {} : { body: enviado }),
        cacheControl: new Headers(headers).get('Cache-Control'),
      });
      const responder = rotas[pedido];
      if (!responder) return Response.json({ detail: `sem rota: ${pedido}` }, { status: 404 });
      const reply = await responder(enviado);
      return reply instanceof Response ? reply : Response.json(reply ?? null);
    },
  });
  return { api, pedidos, enviados: () => pedidos.map(({ pedido }) => pedido) };
}
