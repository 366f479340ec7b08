/*
 * Gives a test a church of its own with the API in front of it, called directly through
 * `api.request` without a server. The token is simply the person's name, which leads to the
 * account `conta-<name>`. `criarConta` must therefore come before that person's requests, unless
 * the church already has the account. Church and test share one clock, which stands still until
 * `mudarHora` moves it.
 */
import { createApi } from '@/local-church/api/app';
import { createChurch } from '@/local-church/church';
import { instanteDe } from '@/local-church/tempo';

/** A church of its own on Thursday, 12 March 2026, at the hour that the test sets. */
export function abrirIgreja(hora = '14:00', dia = '2026-03-12') {
  // The church reads this variable at each call of `now`, so a new value takes effect at once.
  let agora = new Date(instanteDe(dia, hora));
  const church = createChurch({ now: () => agora });
  const api = createApi(church, (token) => {
    const conta = church.contas.get(`conta-${token}`);
    return conta ? { contaId: conta.id, email: conta.email } : null;
  });

  /** Somebody signed in: `await ana('POST /api/…', corpo)` gives the status and what was answered. */
  const como = (quem: string) => async (pedido: string, corpo?: unknown) => {
    const [method, path = ''] = pedido.split(' ');
    const resposta = await api.request(path, {
      method,
      headers: { Authorization: `Bearer ${quem}` },
      body: corpo === undefined ? undefined : JSON.stringify(corpo),
    });
    // Read as text first, because parsing an empty body as JSON would throw; `dados` is then
    // undefined.
    const texto = await resposta.text();
    return { status: resposta.status, dados: texto ? JSON.parse(texto) : undefined };
  };

  return {
    api,
    church,
    como,
    hoje: dia,
    mudarHora: (nova: string) => {
      agora = new Date(instanteDe(dia, nova));
    },
    criarConta: (quem: string) => {
      const id = `conta-${quem}`;
      church.contas.set(id, { id, email: `${quem}@orvu.test`, senha: 'x', segundosFatores: [] });
      return como(quem);
    },
    /** The events that a person's open ministry hears, from now on. */
    ouvir: async (quem: string, ministerio: string) => {
      const resposta = await api.request(`/api/ministerios/${ministerio}/stream`, {
        headers: { Authorization: `Bearer ${quem}` },
      });
      const leitor = resposta.body?.pipeThrough(new TextDecoderStream()).getReader();
      return {
        status: resposta.status,
        proximo: async () => {
          // Skips chunks that don't begin with "data: " and waits without a time limit. It counts
          // on each event arriving whole, in a chunk of its own.
          for (;;) {
            const { value, done } = (await leitor?.read()) ?? { done: true };
            if (done) return 'fim';
            if (value?.startsWith('data: ')) return JSON.parse(value.slice(6));
          }
        },
        fechar: () => leitor?.cancel(),
      };
    },
  };
}
