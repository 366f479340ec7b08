/*
 * Checks the recovery of a sign-up against a simulated church, with a variable in place of the
 * phone's storage. Tests save or plant a record, resume it for some e-mail, and look at the POST
 * requests and at what is still stored.
 */
import { createMobileApi } from '@/core/api/mobile-api';
import { createSignupRecovery } from '@/session/pending-signup';
import { createTestChurch } from '@/session/test-world';

const dados = { nome: ' Ana Lima ', telefone: ' ', tipo: 'visitante' } as const;

/**
 * The parameter is itself the storage: `set` and `remove` reassign it, and a test can pass in a
 * record's text to begin with.
 */
function createRecovery(stored: string | null = null) {
  const church = createTestChurch();
  church.setProfile('ana');
  const { api } = createMobileApi({
    baseUrl: 'https://igreja.example',
    getToken: () => 'token-ana',
    fetchImpl: church.fetchImpl,
  });
  const recovery = createSignupRecovery({
    get: async () => stored,
    set: async (text) => {
      stored = text;
    },
    remove: async () => {
      stored = null;
    },
  });
  const resume = (email: string | null) =>
    recovery.resume(api, email, new AbortController().signal);
  const sent = () => church.requests.filter(({ method }) => method === 'POST');
  return { recovery, church, resume, sent };
}

test('a sign-up waits for its own account, is sent once and forgotten', async () => {
  const { recovery, resume, sent } = createRecovery();
  // Saved with spaces and a capital, resumed in other capitals below: both sides are normalised
  // before they are compared.
  await recovery.save(' Ana@Exemplo.org ', dados);
  await resume('bia@exemplo.org');
  expect(sent()).toEqual([]);
  // Rejects only because a record is waiting; with nothing stored, a missing e-mail passes
  // quietly.
  await expect(resume(null)).rejects.toThrow('Não foi possível confirmar o e-mail da sua conta.');
  await resume('ANA@exemplo.org');
  // The second call finds the storage empty, so the list below holds one request and not two.
  await resume('ANA@exemplo.org');
  expect(sent()).toMatchObject([
    { path: '/api/cadastro', body: { nome: 'Ana Lima', tipo: 'visitante' } },
  ]);
  expect(await recovery.read()).toBeNull();
});

test('what the church did not take is kept for the next time', async () => {
  const { recovery, church, resume } = createRecovery();
  await recovery.save('ana@exemplo.org', dados);
  // The 503 rejects before `resume` gets to clearing the record.
  church.answer('POST /api/cadastro', () => ({ status: 503 }));
  await expect(resume('ana@exemplo.org')).rejects.toMatchObject({ status: 503 });
  expect(await recovery.read()).not.toBeNull();
});

// Each record breaks one rule: an unknown version, a `tipo` that is neither 'membro' nor
// 'visitante', and an e-mail that is not an address.
test.each([
  { version: 2, email: 'ana@exemplo.org', dados: { nome: 'Ana', tipo: 'membro' } },
  { version: 1, email: 'ana@exemplo.org', dados: { nome: 'Ana', tipo: 'lider' } },
  { version: 1, email: 'ana', dados: { nome: 'Ana', tipo: 'membro' } },
])('the record %j is refused', async (registro) => {
  await expect(createRecovery(JSON.stringify(registro)).recovery.read()).rejects.toThrow(
    'Não foi possível recuperar o cadastro. Entre em contato com a equipe da igreja.',
  );
});
