/*
 * Drives the sign-in provider through its HTTP routes, with a real church behind it and a clock
 * that moves only when told. Each test opens its own provider, so accounts and sessions don't leak
 * from one to the next. Simulated devices carry their secret from reply to request, which lets a
 * test play two devices against each other and then check through identify whom a token still
 * stands for.
 */
import { createChurch } from '@/local-church/church';
import { createProvider } from '@/local-church/provedor/provider';

function openProvider() {
  // The church reads this variable through a closure, so assigning it in later moves time for the
  // provider too.
  let now = new Date('2026-03-12T10:00:00-03:00');
  const church = createChurch({ now: () => now });
  const provider = createProvider(church);

  /** A phone or a browser; like the SDK on it, it sends back what it was given to remember. */
  const device = (kind: 'phone' | 'browser') => {
    // Empty until the provider hands out a secret. For a phone it holds the bare header value, for
    // a browser the whole name=value pair.
    let secret = '';
    return async (path: string, form?: Record<string, string>) => {
      const native = kind === 'phone' ? '?_is_native=1' : '';
      // Passing a form, even an empty one, makes the request a POST; leaving it out makes it a
      // GET.
      const response = await provider.app.request(`/provedor/v1/client${path}${native}`, {
        method: form ? 'POST' : 'GET',
        headers: kind === 'phone' ? { Authorization: secret } : { Cookie: secret },
        body: form && new URLSearchParams(form),
      });
      const given = response.headers.get(kind === 'phone' ? 'Authorization' : 'Set-Cookie');
      // Cutting at the first semicolon drops the cookie's attributes, which a browser doesn't send
      // back. A reply without the header leaves the secret as it was.
      secret = given?.split(';')[0] ?? secret;
      const body = await response.json();
      return { status: response.status, code: body.errors?.[0].code, ...body };
    };
  };

  return {
    church,
    provider,
    device,
    later: (seconds: number) => {
      now = new Date(now.getTime() + seconds * 1000);
    },
  };
}

/**
 * Must match an account that createChurch already holds, one with no second factor: the tests
 * expect a session right after the password.
 */
const ANA = { identifier: 'ana@orvu.test', password: 'igreja-local' };

test.each(['phone', 'browser'] as const)('a %s is known again, and only it', async (kind) => {
  const { provider, device, later } = openProvider();
  const own = device(kind);
  const other = device(kind);
  await own('/sign_ins', ANA);

  const { response: client } = await own('');
  const { id, last_active_token } = client.sessions[0];
  expect(provider.identify(last_active_token.jwt)).toEqual({
    contaId: 'conta-ana',
    email: 'ana@orvu.test',
  });
  // The other device has begun no attempt, so the provider has no client for it.
  expect(await other('')).toMatchObject({ response: null });
  expect(await other(`/sessions/${id}/tokens`, {})).toMatchObject({ status: 401 });

  // A token lives for 60 seconds, so 61 put it just past its end. The session outlives it and can
  // issue the next one.
  later(61);
  expect(provider.identify(last_active_token.jwt)).toBeNull();
  const { jwt } = await own(`/sessions/${id}/tokens`, {});
  expect(provider.identify(jwt)).toMatchObject({ contaId: 'conta-ana' });
});

test('a new password signs the account out everywhere else', async () => {
  const { provider, device } = openProvider();
  const lost = device('phone');
  const { client } = await lost('/sign_ins', ANA);
  const { id, last_active_token } = client.sessions[0];

  const own = device('browser');
  const strategy = 'reset_password_email_code';
  // The space and the capital must not matter. Without a password the attempt stays at the first
  // factor, which the reset needs.
  const { response } = await own('/sign_ins', { identifier: ' Ana@orvu.test' });
  const step = (name: string, form: Record<string, string>) =>
    own(`/sign_ins/${response.id}/${name}`, form);
  await step('prepare_first_factor', { strategy });
  await step('attempt_first_factor', { strategy, code: '424242' });
  const reset = await step('reset_password', {
    password: 'outra-senha',
    sign_out_of_other_sessions: 'true',
  });

  // The old sessions end before the new one starts, so just the new one is left.
  expect(reset.client.sessions).toHaveLength(1);
  // The clock has not moved, so the token has not expired; it fails because its session is gone.
  expect(provider.identify(last_active_token.jwt)).toBeNull();
  expect(await lost(`/sessions/${id}/touch`, {})).toMatchObject({ code: 'signed_out' });
  expect(await lost('/sign_ins', ANA)).toMatchObject({ code: 'form_password_incorrect' });
});

test('whose account is gone can still sign out', async () => {
  const { church, provider, device } = openProvider();
  const phone = device('phone');
  const { client } = await phone('/sign_ins', ANA);
  // The session stays stored on the phone's client, but no longer counts as live.
  church.contas.delete('conta-ana');

  expect(provider.identify(client.sessions[0].last_active_token.jwt)).toBeNull();
  expect(await phone('/sessions', {})).toMatchObject({ status: 200, response: { sessions: [] } });
  expect(await phone('/sign_ins', ANA)).toMatchObject({ code: 'form_identifier_not_found' });
});

test('a sign-up waits with its device, and its address can be taken meanwhile', async () => {
  const { church, device } = openProvider();
  const bia = { email_address: 'bia@orvu.test', password: 'igreja-nova' };
  const phone = device('phone');
  await phone('/sign_ups', bia);
  const { sign_up } = (await phone('')).response;
  expect(sign_up).toMatchObject({ status: 'missing_requirements', email_address: 'bia@orvu.test' });

  const browser = device('browser');
  const code = { strategy: 'email_code', code: '424242' };
  const { response } = await browser('/sign_ups', bia);
  // The code is right, but nothing has been prepared yet, and that is checked first.
  const tooEarly = await browser(`/sign_ups/${response.id}/attempt_verification`, code);
  expect(tooEarly).toMatchObject({ code: 'verification_not_sent' });
  await browser(`/sign_ups/${response.id}/prepare_verification`, code);
  const done = await browser(`/sign_ups/${response.id}/attempt_verification`, code);
  expect(done).toMatchObject({ response: { status: 'complete' }, client: { sign_up: null } });
  expect([...church.contas.values()].at(-1)).toMatchObject({ email: 'bia@orvu.test' });

  // The phone's attempt is still valid and its code is accepted; the address is checked once more
  // before the account is made, and by then the browser has it.
  await phone(`/sign_ups/${sign_up.id}/prepare_verification`, code);
  const late = await phone(`/sign_ups/${sign_up.id}/attempt_verification`, code);
  expect(late).toMatchObject({ code: 'form_identifier_exists' });
});

// One bad input per row. The password 1234567 is one character short of eight, and ANA in capitals
// still meets the existing account.
test.each([
  ['/sign_ins', { identifier: '' }, 'form_param_nil'],
  ['/sign_ins', { strategy: 'ticket', ticket: 'x' }, 'ticket_invalid_code'],
  ['/sign_ins/another/attempt_first_factor', { code: '424242' }, 'client_state_invalid'],
  ['/sign_ups', { email_address: 'bia', password: 'igreja-nova' }, 'form_param_format_invalid'],
  ['/sign_ups', { email_address: 'b@c.de', password: '1234567' }, 'form_password_length_too_short'],
  ['/sign_ups', { email_address: 'ANA@orvu.test', password: '12345678' }, 'form_identifier_exists'],
])('%s with %j is refused: %s', async (path, form, code) => {
  const phone = openProvider().device('phone');
  expect(await phone(path, form)).toMatchObject({ status: 422, code });
});
