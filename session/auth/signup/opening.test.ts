/*
 * Runs the two opening reads of the sign-up form against a form store and hand-made answers, then
 * looks at what they leave in it. Both functions return before their promise answers, so a test
 * waits with `settled` before it reads the store; the refusal of an unreadable token happens at
 * once and needs no wait.
 */
import type { ConviteAberto } from '@/core/data/signup-calls';
import { createFormStore } from '@/session/auth/form-store';
import { checkInvitation, readPendingSignup } from '@/session/auth/signup/opening';
import { newForm, type SignUpForm } from '@/session/auth/signup/sign-up-flow';

const LIA: ConviteAberto = { email: 'lia@orvu.test', pessoaNome: 'Lia Campos' };

/**
 * Starts as the form of an invitation, with 'loading' and `recordRead: false`, until a test's own
 * values override that.
 */
const openForm = (form: Partial<SignUpForm> = {}) =>
  createFormStore<SignUpForm>({ ...newForm('convite'), ...form });

/** Lets what has been answered arrive. */
const settled = () => new Promise(setImmediate);

test('an invitation names the person, unless the person already did', async () => {
  const store = openForm();
  const named = openForm({ nome: 'Lia C.' });
  for (const form of [store, named]) checkInvitation('convite', form, async () => LIA);
  await settled();
  expect(store.read()).toMatchObject({
    invitationState: 'valid',
    nome: 'Lia Campos',
    email: LIA.email,
  });
  expect(named.read().nome).toBe('Lia C.');
});

// `inviteToken` yields nothing usable for these, 201 characters being too long. The empty one
// counts as 'invalid' too, since only undefined means 'none'.
test.each(['', 'a.b', 'x'.repeat(201)])(
  'the invitation %j is refused without a question',
  (token) => {
    const store = openForm();
    const load = jest.fn();
    checkInvitation(token, store, load);
    expect(store.read().invitationState).toBe('invalid');
    expect(load).not.toHaveBeenCalled();
  },
);

test('a check that takes too long ends, and its late answer changes nothing', async () => {
  // `settled` waits on setImmediate; were it faked as well, that wait would never end.
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  const store = openForm();
  let answer = (_: ConviteAberto) => {};
  let signal: AbortSignal | undefined;
  checkInvitation('convite', store, (_token, given) => {
    signal = given;
    return new Promise((resolve) => {
      answer = resolve;
    });
  });
  jest.advanceTimersByTime(14_999);
  expect(store.read().invitationState).toBe('loading');
  jest.advanceTimersByTime(1);
  expect(store.read().invitationState).toBe('error');
  expect(signal?.aborted).toBe(true);
  // This load ignores its signal and still resolves, so only the check for an aborted question
  // keeps 'valid' out of the store.
  answer(LIA);
  await settled();
  expect(store.read()).toMatchObject({ invitationState: 'error', invitation: null });
  jest.useRealTimers();
});

test('a sign-up that waits on this phone fills the form, but not that of an invitation', async () => {
  const record = {
    version: 1,
    email: 'bia@orvu.test',
    dados: { nome: 'Beatriz', tipo: 'membro' },
  } as const;
  const own = openForm();
  const invited = openForm();
  readPendingSignup(undefined, own, { read: async () => record });
  readPendingSignup('convite', invited, { read: async () => record });
  await settled();
  // The record is marked as read in both forms, but only the one without an invitation takes its
  // values.
  expect(own.read()).toMatchObject({ recordRead: true, email: record.email, nome: 'Beatriz' });
  expect(invited.read()).toMatchObject({ recordRead: true, email: '', nome: '' });
});

test('a record that can’t be read keeps the form locked', async () => {
  const store = openForm();
  readPendingSignup(undefined, store, { read: () => Promise.reject(new Error('?')) });
  await settled();
  expect(store.read()).toMatchObject({
    recordRead: false,
    error: 'Não foi possível recuperar o cadastro. Volte ao login e tente novamente.',
  });
});
