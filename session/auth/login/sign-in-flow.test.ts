/*
 * Runs the sign-in actions against a scripted provider and a form store, with no screen drawn.
 * `openScreen` builds both and hands back the form through `read` and `change`, the actions, and
 * the list of calls that reached the provider. A test sets the form, awaits an action, then
 * compares the form and that list. Status is what steers the flow: an operation moves it only
 * where `answers` says so, and the actions choose their next call by it.
 */
import { createFormStore } from '@/session/auth/form-store';
import {
  EMPTY_FORM,
  type SignInAttempt,
  type SignInForm,
  signInActions,
} from '@/session/auth/login/sign-in-flow';

type Answer = { status?: string; error?: unknown };

/**
 * The error part of an operation's result. `checked` throws it, and the start of the code matters
 * there: a code beginning with `form_` never makes `runAlone` look for a lost session.
 */
const refusal = (code: string) => ({ errors: [{ code }] });

/**
 * A provider that notes what it is asked. `answers` says what an operation leads to: another
 * status, or a refusal; the others succeed and change nothing.
 */
function openScreen({
  form = {},
  status = 'needs_first_factor',
  factors = [],
  answers = {},
}: {
  form?: Partial<SignInForm>;
  status?: string;
  factors?: SignInAttempt['supportedSecondFactors'];
  answers?: Record<string, Answer>;
} = {}) {
  // Calls in the order they were made. One without parameters is noted as its name alone, so
  // `['finalize']` also proves that nothing was passed.
  const asked: [string, unknown?][] = [];
  // Kept in an object of its own so that the operations and the `status` getter share one changing
  // value.
  const state = { status };
  // The call is noted before the first await, so even an operation nobody has waited for yet shows
  // up. The answer is looked up at call time, which lets a test alter `answers` between two
  // submissions. An answer without a status keeps the current one.
  const op = (name: string) => async (params?: unknown) => {
    asked.push(params === undefined ? [name] : [name, params]);
    const answer = answers[name] ?? {};
    state.status = answer.status ?? state.status;
    return { error: answer.error ?? null };
  };
  const attempt: SignInAttempt = {
    // Must be a getter: the actions read the status again after an operation, and a copied value
    // would stay at the one the screen was opened with.
    get status() {
      return state.status;
    },
    supportedSecondFactors: factors,
    create: op('create'),
    password: op('password'),
    emailCode: { sendCode: op('emailCode.send'), verifyCode: op('emailCode.verify') },
    mfa: {
      sendPhoneCode: op('phone.send'),
      sendEmailCode: op('email.send'),
      verifyTOTP: op('totp.verify'),
      verifyPhoneCode: op('phone.verify'),
      verifyEmailCode: op('email.verify'),
      verifyBackupCode: op('backup.verify'),
    },
    resetPasswordEmailCode: {
      sendCode: op('reset.send'),
      verifyCode: op('reset.verify'),
      submitPassword: op('reset.password'),
    },
    finalize: op('finalize'),
    reset: op('reset'),
  };
  const store = createFormStore<SignInForm>({ ...EMPTY_FORM, ...form });
  // The last argument finds no lost session, so a failed operation is not tried again and ends as
  // the form's error.
  return { asked, ...store, actions: signInActions(attempt, store, async () => undefined) };
}

/**
 * The two left out are synchronous and send nothing that a form check could hold back.
 */
type Action = Exclude<keyof ReturnType<typeof signInActions>, 'openReset' | 'goBackToStart'>;

// Each row leaves out or spoils one thing, and the message shows which check speaks first. In the
// last row 'a' and 'a ' differ by one space: passwords are compared as typed, while the e-mail '
// ' counts as empty.
test.each<[Action, Partial<SignInForm>, string]>([
  ['onPasswordSubmit', { email: '  ', password: 'x' }, 'Informe seu e-mail.'],
  ['onPasswordSubmit', { email: 'ana@orvu.test' }, 'Informe sua senha.'],
  ['onRequestEmailCode', { email: ' ' }, 'Informe seu e-mail para receber o código.'],
  ['onSubmitEmailCode', { code: ' ' }, 'Informe o código de acesso.'],
  ['onSubmitSecondFactor', { secondFactor: 'totp' }, 'Informe o código de verificação.'],
  ['onRequestReset', {}, 'Informe seu e-mail.'],
  ['onSubmitReset', { newPassword: 'a' }, 'Informe o código recebido por e-mail.'],
  ['onSubmitReset', { code: '1', confirmation: 'a' }, 'Informe a nova senha.'],
  [
    'onSubmitReset',
    { code: '1', newPassword: 'a', confirmation: 'a ' },
    'As senhas não coincidem.',
  ],
])('%s asks for what is missing before it asks the provider: %j', async (action, form, error) => {
  const { asked, read, actions } = openScreen({ form: { ...form, notice: 'Enviamos um código.' } });
  await actions[action]();
  expect(read()).toMatchObject({ error, notice: 'Enviamos um código.', busy: false });
  // The checks stand before `run`, so a refused form costs no call and never turns busy.
  expect(asked).toEqual([]);
});

// The refusal belongs to the e-mail field. Typing in the password therefore leaves it standing,
// and the first change to the e-mail clears both the text and the mark.
test('why a field was refused is told until somebody corrects it', async () => {
  const { read, change, actions } = openScreen({ form: { email: '', password: 'x' } });
  await actions.onPasswordSubmit();
  change({ password: 'xy' });
  expect(read().error).toBe('Informe seu e-mail.');
  change({ email: 'a' });
  expect(read()).toMatchObject({ email: 'a', error: '', wrong: null });
});

test('the e-mail is sent without the spaces around it, the password as typed', async () => {
  const { asked, read, actions } = openScreen({
    form: { email: ' ana@orvu.test ', password: ' com espaços ' },
    answers: { password: { status: 'complete' } },
  });
  await actions.onPasswordSubmit();
  expect(asked).toEqual([
    ['password', { emailAddress: 'ana@orvu.test', password: ' com espaços ' }],
    ['finalize'],
  ]);
  expect(read()).toMatchObject({ password: '', error: '' });
});

// The first action runs up to its first await without a pause, so `busy` is already true when the
// second starts. The second has a valid e-mail and is stopped by `runAlone` alone.
test('a second tap while the first still runs does nothing', async () => {
  const { asked, actions } = openScreen({ form: { email: 'ana@orvu.test', password: 'x' } });
  await Promise.all([actions.onPasswordSubmit(), actions.onRequestEmailCode()]);
  expect(asked.map(([name]) => name)).toEqual(['password']);
});

describe('second factor', () => {
  const phone = { strategy: 'phone_code', safeIdentifier: '+55 •• •••42' };
  const email = { strategy: 'email_code', safeIdentifier: 'a•••@orvu.test' };
  const backup = { strategy: 'backup_code' };
  const signIn = { form: { email: 'sara@orvu.test', password: 'x' } };

  // The offered factors are listed out of order on purpose: e-mail, backup, totp and phone still
  // give totp. The identifier 42 is no string, so the notice falls back to 'seu telefone'.
  test.each([
    [
      [email, backup, { strategy: 'totp' }, phone],
      'totp',
      'Digite o código do seu aplicativo autenticador.',
      'totp.verify',
    ],
    [[backup, phone], 'phone_code', 'Enviamos um código para +55 •• •••42.', 'phone.verify'],
    [
      [{ strategy: 'phone_code', safeIdentifier: 42 }],
      'phone_code',
      'Enviamos um código para seu telefone.',
      'phone.verify',
    ],
    [
      [backup, email],
      'email_code',
      'Enviamos um código de verificação para a•••@orvu.test. Não chegou em alguns minutos? Confira a caixa de spam.',
      'email.verify',
    ],
    [[backup], 'backup_code', 'Digite um dos seus códigos de recuperação.', 'backup.verify'],
  ])('of %j the app takes %s', async (factors, secondFactor, notice, operation) => {
    const { asked, read, change, actions } = openScreen({
      ...signIn,
      factors,
      answers: {
        password: { status: 'needs_second_factor' },
        [operation]: { status: 'complete' },
      },
    });
    await actions.onPasswordSubmit();
    expect(read()).toMatchObject({ step: 'secondFactor', secondFactor, notice });

    // Drops the calls of the password step, leaving only those of the code to compare.
    asked.length = 0;
    change({ code: ' 424242 ' });
    await actions.onSubmitSecondFactor();
    expect(asked).toEqual([[operation, { code: '424242' }], ['finalize']]);
  });

  // Two ways to a dead end: 'passkey' is not among the factors the app knows, and
  // 'needs_identifier' is refused before the offered factors are looked at, although a backup code
  // is there.
  test.each([
    ['needs_second_factor', [{ strategy: 'passkey' }], /^Sua conta exige uma verificação/],
    ['needs_identifier', [backup], /^Não foi possível concluir o login/],
  ])('%s with %j ends on the step it came from', async (status, factors, error) => {
    const { read, actions } = openScreen({ ...signIn, factors, answers: { password: { status } } });
    await actions.onPasswordSubmit();
    expect(read()).toMatchObject({ step: 'start', error: expect.stringMatching(error) });
  });
});

describe('password reset', () => {
  const form = {
    step: 'forgotReset',
    email: 'ana@orvu.test',
    code: '424242',
    newPassword: 'nova-senha',
    confirmation: 'nova-senha',
  } as const;

  test('a code that was accepted is not asked for again when the password is refused', async () => {
    // Held in a variable because the second half of the test replaces one answer in the same
    // object.
    const answers: Record<string, Answer> = {
      'reset.verify': { status: 'needs_new_password' },
      'reset.password': { error: refusal('form_password_pwned') },
    };
    const { asked, read, change, actions } = openScreen({ form, answers });
    await actions.onSubmitReset();
    expect(read().error).toMatch(/^Esta senha apareceu em vazamentos/);

    asked.length = 0;
    answers['reset.password'] = { status: 'complete' };
    // An empty code would be refused if the form had forgotten that the first one was accepted.
    change({ code: '' });
    await actions.onSubmitReset();
    expect(asked).toEqual([
      ['reset.password', { password: 'nova-senha', signOutOfOtherSessions: true }],
      ['finalize'],
    ]);
  });

  // Verifying leads straight to 'complete', so `submitPassword` must not be called although a new
  // password was typed.
  test('a code that signs in by itself leaves the password as it was', async () => {
    const { asked, actions } = openScreen({
      form,
      answers: { 'reset.verify': { status: 'complete' } },
    });
    await actions.onSubmitReset();
    expect(asked).toEqual([['reset.verify', { code: '424242' }], ['finalize']]);
  });

  test('a new code leaves the new password as typed', async () => {
    const { read, actions } = openScreen({ form: { ...form, resetCodeAccepted: true } });
    await actions.onResendResetCode();
    expect(read()).toMatchObject({
      ...form,
      code: '',
      resetCodeAccepted: false,
      notice:
        'Enviamos um novo código para ana@orvu.test. Não chegou em alguns minutos? Confira a caixa de spam.',
    });
  });
});

// The refusal comes as a result that nobody reads, and the form is checked without waiting for it.
test('going back keeps only the e-mail, whatever the provider answers', async () => {
  const { read, actions } = openScreen({
    form: { step: 'emailCode', email: 'ana@orvu.test', code: '1', error: 'x', notice: 'y' },
    answers: { reset: { error: refusal('client_state_invalid') } },
  });
  actions.goBackToStart();
  expect(read()).toEqual({ ...EMPTY_FORM, email: 'ana@orvu.test' });
});
