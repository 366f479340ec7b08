import { createApiClient } from '@/core/api/client';
import { ApiError } from '@/core/api/errors';
import {
  ACCOUNT_DELETION_OUTCOME,
  deleteMyAccount,
  finishAccountDeletion,
} from '@/session/account-deletion/account-deletion';

const { concluida, incompleta } = ACCOUNT_DELETION_OUTCOME;
const SEM_CONEXAO = 'Sem conexão com a igreja agora. Verifique a internet e tente novamente.';
const NADA_MUDOU = 'Não foi possível excluir a conta agora. Nada foi alterado. Tente novamente.';

const deletionAnswered = (answer: () => Response) =>
  deleteMyAccount(
    createApiClient({ baseUrl: 'https://igreja.test', fetchImpl: async () => answer() }),
  );

test.each([
  ['{"status":"incompleta"}', incompleta],
  ['{"status":"concluida"}', concluida],
  ['{}', concluida],
  ['', concluida],
])('the reply %j says what became of the data', async (body, message) => {
  const result = await deletionAnswered(() => new Response(body));
  expect(result).toEqual({ kind: 'deleted', message });
});

test.each([
  [401, 'Sua sessão expirou. Entre novamente para excluir a conta.'],
  [409, 'Passe o caixa dos Jovens para outra pessoa.'],
  [502, 'Passe o caixa dos Jovens para outra pessoa.'],
  [500, NADA_MUDOU],
  [403, NADA_MUDOU],
  [504, SEM_CONEXAO],
])('a refusal with status %d is worded for the member', async (status, message) => {
  const detail = 'Passe o caixa dos Jovens para outra pessoa.';
  const result = await deletionAnswered(() => Response.json({ detail }, { status }));
  expect(result).toEqual({ kind: 'error', message });
});

// In each of these the server may have deleted the account all the same.
test.each([
  ['no reply', () => Promise.reject(new ApiError(0, 'Falha de conexão.'))],
  ['time ran out', () => Promise.reject(new DOMException('Aborted', 'AbortError'))],
  ['the reply can’t be read', async () => JSON.parse('<!doctype html>')],
])('%s: nothing is said about the account', async (_case, post) => {
  expect(await deleteMyAccount({ post })).toEqual({ kind: 'error', message: SEM_CONEXAO });
});

test('after a deletion the sheet closes, the outcome is shown and the app signs out', async () => {
  const done: string[] = [];
  await finishAccountDeletion(incompleta, {
    close: () => done.push('close'),
    alert: (...texts) => done.push(...texts),
    signOut: async () => {
      done.push('signOut');
    },
  });
  expect(done).toEqual(['close', 'Conta excluída', incompleta, 'signOut']);
});
