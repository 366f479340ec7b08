/*
 * Hands a sign-in from one installation to another over HTTP: the signed-in client asks for a
 * token, a second installation trades it for a ticket, and the ticket signs in at the provider's
 * route. The helpers read the shared igreja at the moment of the call, because a new church is
 * started before each test and stopped after it.
 */
import { z } from 'zod/v4';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const Passagem = z.object({ token: z.string() });

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

const MINUTO = 60_000;

/** A new installation, with nobody signed in: the status, the provider's or the church's words. */
async function pedir(caminho: string, corpo: object | URLSearchParams) {
  const form = corpo instanceof URLSearchParams;
  // A form goes out without a header of ours, since fetch sets the content type of URLSearchParams
  // itself.
  const resposta = await fetch(igreja.url + caminho, {
    method: 'POST',
    headers: form ? {} : { 'Content-Type': 'application/json' },
    body: form ? corpo : JSON.stringify(corpo),
  });
  const desfecho = resposta.headers.get('X-Handoff-Outcome');
  return { status: resposta.status, desfecho, dados: await resposta.json() };
}

const trocar = (token: string) => pedir('/api/auth/handoff/troca', { token });
const entrarCom = async (ticket: string) => {
  const form = new URLSearchParams({ strategy: 'ticket', ticket });
  const { dados } = await pedir('/provedor/v1/client/sign_ins?_is_native=1', form);
  // Gives the error code or else the user's id, so that success and refusal can stand in one
  // comparison.
  return dados.errors?.[0].code ?? dados.client.sessions[0].user.id;
};

test('a sign-in is handed on to another installation, once', async () => {
  const { client } = await igreja.entrar('sara');
  const passar = async () => Passagem.parse(await client.post('/api/auth/handoff')).token;
  const token = await passar();
  expect(token).toMatch(/^h1_[\w-]{43}$/);
  const { ticket } = (await trocar(token)).dados;
  // Sara's second factor was asked where she signed in.
  expect([await entrarCom(ticket), await entrarCom(ticket)]).toEqual([
    'conta-sara',
    'ticket_invalid_code',
  ]);
  expect(await trocar(token)).toMatchObject({ status: 401, desfecho: 'denied' });

  // Two fresh tokens: the first stays unused, the second is traded at once. After 31 minutes the
  // one shows an expired token, the other an expired ticket.
  const [tarde, bilheteVelho] = [await passar(), (await trocar(await passar())).dados.ticket];
  igreja.advance(31 * MINUTO);
  expect(await trocar(tarde)).toMatchObject({ status: 401, desfecho: 'denied' });
  expect(await entrarCom(bilheteVelho)).toBe('ticket_expired_code');
});

test('the church publishes nothing, or what a test wants to see published', async () => {
  const ler = () => fetch(`${igreja.url}/api/app/android-distribuicao`);
  expect((await ler()).status).toBe(204);
  igreja.church.distribuicao.publicada = { playStore: { disponivel: true } };
  expect(await (await ler()).json()).toEqual({ playStore: { disponivel: true } });
});
