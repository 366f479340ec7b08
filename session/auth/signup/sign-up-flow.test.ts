/*
 * Presses the buttons of the sign-up flow against a fake provider and a fake phone. Both write
 * their calls to one list, `done`, so a test can check the order across the two, and the store
 * shows which step and error the person ends up with. Each test scripts only the answers that
 * differ from success.
 */
import { createFormStore } from '@/session/auth/form-store';
import {
  newForm,
  type SignUpForm,
  signUpActions,
  stepInProgress,
} from '@/session/auth/signup/sign-up-flow';

const EMAIL = 'bia@orvu.test';
/**
 * With the record read and no invitation, this form is unlocked and passes every check, so a test
 * overrides just the value it is about.
 */
const FILLED = {
  recordRead: true,
  email: EMAIL,
  nome: 'Beatriz Nogueira',
  password: 'uma-senha-boa',
  confirmation: 'uma-senha-boa',
};

type Answer = { error?: unknown; status?: string };

/** A provider and a phone that note what they are asked, in order. */
function openScreen(
  form: Partial<SignUpForm> = {},
  { status = 'missing_requirements', answers = {} as Record<string, Answer> } = {},
) {
  const done: string[] = [];
  const state = { status };
  const op = (name: string) => async () => {
    done.push(name);
    // An operation without a script succeeds and keeps the status. With `{ status: 'complete' }`
    // for 'verify code', the status goes from 'missing_requirements' to 'complete' once that call
    // is made.
    const { error = null, status: next = state.status } = answers[name] ?? {};
    state.status = next;
    return { error };
  };
  const note = (name: string) => async () => {
    done.push(name);
  };
  const attempt = {
    id: 'tentativa',
    hasPassword: true,
    emailAddress: EMAIL,
    // A getter, because the flow reads the status again after verifying the code; a plain property
    // would still give the first value.
    get status() {
      return state.status;
    },
    password: op('password'),
    verifications: { sendEmailCode: op('send code'), verifyEmailCode: op('verify code') },
    finalize: op('finalize'),
    reset: op('reset'),
  };
  const store = createFormStore<SignUpForm>({ ...newForm(undefined), ...FILLED, ...form });
  const actions = signUpActions(attempt, store, {
    recovery: { save: note('save record'), clear: note('clear record') },
    cancelEntry: () => done.push('cancel entry'),
    openSignIn: () => done.push('sign-in'),
    takeUpSession: async () => undefined,
  });
  return { done, read: store.read, actions };
}

// The first two cases hold two mistakes each and so fix the order of the checks: name before
// address, address before confirmation. The trailing space in the last one shows that passwords
// are compared untrimmed.
test.each<[Partial<SignUpForm>, string]>([
  [{ nome: ' ', email: 'x' }, 'Informe seu nome completo.'],
  [{ email: 'x', confirmation: 'outra' }, 'Informe um e-mail válido.'],
  [{ password: '' }, 'Informe uma senha.'],
  [{ confirmation: 'uma-senha-boa ' }, 'As senhas não coincidem.'],
])('"Criar conta" asks for what is missing: %j', async (form, error) => {
  const { done, read, actions } = openScreen(form);
  await actions.createAccount();
  expect(read().error).toBe(error);
  expect(done).toEqual([]);
});

test('the record is kept before the account is made, and the secrets are forgotten', async () => {
  const { done, read, actions } = openScreen();
  // The second press comes before the first has finished, and must add nothing to the list.
  await Promise.all([actions.createAccount(), actions.createAccount()]);
  expect(done).toEqual(['save record', 'password', 'send code']);
  expect(read()).toMatchObject({ step: 'code', password: '', confirmation: '', busy: false });
});

// Only the first error carries a code that `clerkErrorCode` recognises. After a network error the
// account may exist all the same, so its record has to stay.
test.each([
  ['refused by the provider', { errors: [{ code: 'form_identifier_exists' }] }, true],
  ['of unknown outcome', { code: 'network_error' }, false],
])('an account %s: is its record removed?', async (_case, error, removed) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { done, read, actions } = openScreen({}, { answers: { password: { error } } });
  await actions.createAccount();
  expect(done.includes('clear record')).toBe(removed);
  expect(read()).toMatchObject({ step: 'data', password: FILLED.password });
});

test('a code that can’t be sent leaves the code step, where it can be sent again', async () => {
  // The step changes before the code is sent, so this failure finds the form already at 'code',
  // with the resend action at hand.
  const { read, actions } = openScreen({}, { answers: { 'send code': { error: {} } } });
  await actions.createAccount();
  expect(read()).toMatchObject({
    step: 'code',
    error: 'Não foi possível criar a conta. Verifique os dados.',
  });
});

test('the right code signs in', async () => {
  const { done, read, actions } = openScreen(
    { step: 'code', code: ' 424242 ' },
    { answers: { 'verify code': { status: 'complete' } } },
  );
  await actions.confirmCode();
  expect(done).toEqual(['verify code', 'finalize']);
  expect(read()).toMatchObject({ step: 'activate', error: '' });
});

test('an account that needs more than the code gets no session', async () => {
  // No answer is scripted, so the status is still 'missing_requirements' after the code is
  // accepted, and `finalize` must not be called.
  const { done, read, actions } = openScreen({ step: 'code', code: '424242' });
  await actions.confirmCode();
  expect(done).toEqual(['verify code']);
  expect(read()).toMatchObject({ step: 'code', error: expect.stringContaining('etapa adicional') });
});

test('the code of another sign-up doesn’t serve an invitation', async () => {
  const invitation = { email: 'lia@orvu.test' };
  const { done, read, actions } = openScreen({ step: 'code', code: '424242', invitation });
  await actions.confirmCode();
  expect(done).toEqual([]);
  expect(read().error).toContain('Este código pertence a outro e-mail.');
});

// A complete account is neither reset nor stripped of its record, which is still needed to
// register it with the church.
test.each([
  ['missing_requirements', ['reset', 'clear record', 'cancel entry', 'sign-in']],
  ['complete', ['cancel entry', 'sign-in']],
])('back to the sign-in from an attempt that is "%s"', async (status, steps) => {
  const { done, actions } = openScreen({}, { status });
  await actions.backToSignIn();
  expect(done).toEqual(steps);
});

// The first case differs from the attempt's address only in capitals, which `sameEmail` ignores.
test.each([
  ['missing_requirements', 'BIA@orvu.test', 'code'],
  ['complete', EMAIL, 'activate'],
  // Cancelled before the last start, or begun for somebody else.
  ['missing_requirements', null, null],
  ['missing_requirements', 'lia@orvu.test', null],
])('an attempt that is "%s" while %s waits goes on at: %s', (status, pendingEmail, step) => {
  const attempt = { id: 'tentativa', status, hasPassword: true, emailAddress: EMAIL };
  expect(stepInProgress(attempt, pendingEmail)).toBe(step);
});
