/*
 * Defines the sign-in form and the actions that carry it from step to step. An action reads the
 * typed values from the store, refuses incomplete ones before asking the provider, and hands the
 * rest to `run`, which lets one action through at a time. Inside it, `checked` throws on a
 * refusal, so the operations after it and the change of step do not happen. The password, the
 * e-mail code and the reset all meet in `finishOrAdvance`, which goes by the attempt's status
 * after the last operation.
 */
import type { FormStore } from '@/session/auth/form-store';
import { AVISO_SPAM } from '@/session/auth/kit/provider-texts';
import {
  type ActionContext,
  checked,
  type Operation,
  runAlone,
} from '@/session/auth/provider-action';
import { NOTHING_WRONG, type Refusal, refusal } from '@/session/auth/wrong-field';

type SignInStep = 'start' | 'emailCode' | 'secondFactor' | 'forgotRequest' | 'forgotReset';

/** In the order in which they are preferred. */
const FACTORS = ['totp', 'phone_code', 'email_code', 'backup_code'] as const;

/**
 * Taken from the list, so a factor added there also needs a case in both switches below; strict
 * type checks report a missing one.
 */
type SecondFactor = (typeof FACTORS)[number];

export type SignInForm = Refusal & {
  readonly step: SignInStep;
  readonly email: string;
  readonly password: string;
  readonly code: string;
  readonly newPassword: string;
  readonly confirmation: string;
  /**
   * Spares the person the code on a second try after the new password was refused. Sending another
   * code sets it back to false.
   */
  readonly resetCodeAccepted: boolean;
  /**
   * Null until `prepareSecondFactor` has chosen; submitting a second-factor code does nothing
   * before that.
   */
  readonly secondFactor: SecondFactor | null;
  /** One of the provider's operations is running. */
  readonly busy: boolean;
  readonly notice: string;
};

export const EMPTY_FORM: SignInForm = {
  step: 'start',
  email: '',
  password: '',
  code: '',
  newPassword: '',
  confirmation: '',
  resetCodeAccepted: false,
  secondFactor: null,
  busy: false,
  ...NOTHING_WRONG,
  notice: '',
};

/**
 * What is wiped before the session is opened; the e-mail stays.
 */
const NO_SECRETS = { password: '', code: '', newPassword: '', confirmation: '' };

/** The provider's sign-in attempt. Its status and factors are those after its last operation. */
export type SignInAttempt = {
  /**
   * Read it from the attempt after each awaited operation. A copy taken earlier would send the
   * flow down the wrong branch.
   */
  readonly status: string | null;
  readonly supportedSecondFactors: readonly { strategy: string; safeIdentifier?: unknown }[];
  create: (params: { identifier: string }) => Operation;
  password: (params: { emailAddress: string; password: string }) => Operation;
  emailCode: { sendCode: () => Operation; verifyCode: (params: { code: string }) => Operation };
  mfa: {
    sendPhoneCode: () => Operation;
    sendEmailCode: () => Operation;
    verifyTOTP: (params: { code: string }) => Operation;
    verifyPhoneCode: (params: { code: string }) => Operation;
    verifyEmailCode: (params: { code: string }) => Operation;
    verifyBackupCode: (params: { code: string }) => Operation;
  };
  resetPasswordEmailCode: {
    sendCode: () => Operation;
    verifyCode: (params: { code: string }) => Operation;
    submitPassword: (params: { password: string; signOutOfOtherSessions: boolean }) => Operation;
  };
  finalize: () => Operation;
  reset: () => Operation;
};

/** What the buttons of the sign-in screen do. */
export function signInActions(
  attempt: SignInAttempt,
  store: Pick<FormStore<SignInForm>, 'read' | 'change'>,
  takeUpSession: ActionContext['takeUpSession'],
) {
  const { read, change } = store;
  // Changes only the refusal's part of the form, so the step, the typed values and the notice
  // stay.
  const refuse = (...why: Parameters<typeof refusal>) => change(refusal(...why));
  const run = (fallback: string, action: () => Promise<void>) =>
    runAlone({ store, takeUpSession }, fallback, action);

  // Call it only after a checked operation, since the status decides. The secrets leave the form
  // before `finalize`, so they are gone even if opening the session fails.
  async function finishOrAdvance(): Promise<void> {
    if (attempt.status !== 'complete') return prepareSecondFactor();
    change(NO_SECRETS);
    await checked(attempt.finalize());
  }

  // Chooses by the app's preference, not the provider's order: with backup_code and phone_code
  // offered, the search through `FACTORS` meets phone_code first. Where nothing fits, it refuses
  // and returns normally, so `runAlone` sees no failure and the message stands as written.
  async function prepareSecondFactor(): Promise<void> {
    const { status, supportedSecondFactors: offered } = attempt;
    if (status !== 'needs_second_factor' && status !== 'needs_client_trust') {
      return refuse('Não foi possível concluir o login. Tente outro método.');
    }
    const secondFactor = FACTORS.find((factor) => offered.some((o) => o.strategy === factor));
    if (!secondFactor) {
      return refuse(
        'Sua conta exige uma verificação que ainda não está disponível por aqui. Contate um administrador.',
      );
    }
    const where = offered.find((o) => o.strategy === secondFactor)?.safeIdentifier;
    // The code is sent before the step changes. If sending fails, the throw skips the change and
    // the form stays on the step it came from.
    const notice = await announceSecondFactor(
      secondFactor,
      typeof where === 'string' ? where : undefined,
    );
    change({ step: 'secondFactor', secondFactor, notice, code: '', error: '' });
  }

  // Gives the notice for the step, and for phone and e-mail sends the code first, so the text
  // never claims a code that was refused. The other two factors need nothing sent.
  async function announceSecondFactor(factor: SecondFactor, where?: string): Promise<string> {
    switch (factor) {
      case 'totp':
        return 'Digite o código do seu aplicativo autenticador.';
      case 'phone_code':
        await checked(attempt.mfa.sendPhoneCode());
        return `Enviamos um código para ${where || 'seu telefone'}.`;
      case 'email_code':
        await checked(attempt.mfa.sendEmailCode());
        return `Enviamos um código de verificação para ${where || 'seu e-mail'}. ${AVISO_SPAM}`;
      case 'backup_code':
        return 'Digite um dos seus códigos de recuperação.';
    }
  }

  // Hands back the operation unchecked; the caller must pass it to `checked`, or a refusal would
  // go unnoticed.
  function verifySecondFactor(factor: SecondFactor, code: string): Operation {
    const { mfa } = attempt;
    switch (factor) {
      case 'totp':
        return mfa.verifyTOTP({ code });
      case 'phone_code':
        return mfa.verifyPhoneCode({ code });
      case 'email_code':
        return mfa.verifyEmailCode({ code });
      case 'backup_code':
        return mfa.verifyBackupCode({ code });
    }
  }

  // Shared by the first request and the resend. The attempt has to be created for this e-mail
  // first, because `sendCode` takes no address.
  async function sendResetCode(email: string): Promise<void> {
    await checked(attempt.create({ identifier: email }));
    await checked(attempt.resetPasswordEmailCode.sendCode());
  }

  return {
    async onPasswordSubmit() {
      const { password, email } = read();
      const emailAddress = email.trim();
      if (!emailAddress) return refuse('Informe seu e-mail.', 'email');
      // Tested without trimming: spaces may belong to a password, so it is sent exactly as typed.
      if (!password) return refuse('Informe sua senha.', 'password');
      await run('Não foi possível entrar. Verifique e-mail e senha.', async () => {
        await checked(attempt.password({ emailAddress, password }));
        await finishOrAdvance();
      });
    },

    async onRequestEmailCode() {
      const email = read().email.trim();
      if (!email) return refuse('Informe seu e-mail para receber o código.', 'email');
      await run('Não foi possível enviar o código.', async () => {
        await checked(attempt.create({ identifier: email }));
        await checked(attempt.emailCode.sendCode());
        const notice = `Enviamos um código para ${email}. ${AVISO_SPAM}`;
        // Reached only once the code was sent. A password typed before switching to this method is
        // dropped here.
        change({ step: 'emailCode', notice, password: '', code: '' });
      });
    },

    async onSubmitEmailCode() {
      const code = read().code.trim();
      if (!code) return refuse('Informe o código de acesso.', 'code');
      await run('Código inválido. Tente novamente.', async () => {
        await checked(attempt.emailCode.verifyCode({ code }));
        await finishOrAdvance();
      });
    },

    async onSubmitSecondFactor() {
      const { secondFactor, code: typed } = read();
      const code = typed.trim();
      if (!secondFactor) return;
      if (!code) return refuse('Informe o código de verificação.', 'code');
      await run('Código inválido. Tente novamente.', async () => {
        await checked(verifySecondFactor(secondFactor, code));
        // A verified factor has to complete the sign-in. Any other status is refused here instead
        // of going through `finishOrAdvance`, which could ask for yet another factor.
        if (attempt.status !== 'complete') {
          return refuse('Não foi possível concluir a verificação. Volte e tente entrar de novo.');
        }
        change({ password: '', code: '' });
        await checked(attempt.finalize());
      });
    },

    openReset() {
      change({ step: 'forgotRequest', error: '', notice: '' });
    },

    async onRequestReset() {
      const email = read().email.trim();
      if (!email) return refuse('Informe seu e-mail.', 'email');
      await run('Não foi possível iniciar a redefinição de senha.', async () => {
        await sendResetCode(email);
        change({
          step: 'forgotReset',
          notice: `Enviamos um código de redefinição para ${email}. ${AVISO_SPAM}`,
          resetCodeAccepted: false,
          code: '',
          newPassword: '',
          confirmation: '',
        });
      });
    },

    async onSubmitReset() {
      const { newPassword, confirmation, resetCodeAccepted, code: typed } = read();
      const code = typed.trim();
      // Either the form remembers the accepted code or the attempt itself already waits for a
      // password. In both cases an empty code field is fine and `verifyCode` is skipped.
      const accepted = resetCodeAccepted || attempt.status === 'needs_new_password';
      if (!accepted && !code) return refuse('Informe o código recebido por e-mail.', 'code');
      if (!newPassword) return refuse('Informe a nova senha.', 'password');
      if (newPassword !== confirmation) return refuse('As senhas não coincidem.', 'confirmation');
      await run('Não foi possível redefinir a senha.', async () => {
        const reset = attempt.resetPasswordEmailCode;
        if (!accepted) {
          await checked(reset.verifyCode({ code }));
          // The code alone may complete the sign-in or lead to a second factor. The new password
          // is submitted only when the provider asks for one.
          if (attempt.status !== 'needs_new_password') return finishOrAdvance();
          // Noted before the password is submitted, so that it survives a refusal of that
          // password.
          change({ resetCodeAccepted: true });
        }
        await checked(
          reset.submitPassword({ password: newPassword, signOutOfOtherSessions: true }),
        );
        await finishOrAdvance();
      });
    },

    async onResendResetCode() {
      const email = read().email.trim();
      await run('Não foi possível enviar um novo código.', async () => {
        await sendResetCode(email);
        const notice = `Enviamos um novo código para ${email}. ${AVISO_SPAM}`;
        // Unlike the first request, this keeps the step and both typed passwords; only the old
        // code and its acceptance are dropped.
        change({ notice, code: '', resetCodeAccepted: false });
      });
    },

    // Does not wait for the provider: the form is back at the start, with its e-mail, as soon as
    // this returns.
    goBackToStart() {
      // Whatever becomes of it, the next sign-in starts an attempt of its own.
      attempt.reset().catch(() => {});
      change({ ...EMPTY_FORM, email: read().email });
    },
  };
}
