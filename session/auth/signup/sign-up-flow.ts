import type { ConviteAberto } from '@/core/data/signup-calls';
import { clerkErrorCode } from '@/core/domain/provider-errors';
import { campoErradoDoCadastro, type DadosDoCadastro, normalizarEmail } from '@/core/domain/signup';
import type { FormStore } from '@/session/auth/form-store';
import {
  type ActionContext,
  checked,
  type Operation,
  runAlone,
} from '@/session/auth/provider-action';
import { NOTHING_WRONG, type Refusal, refusal } from '@/session/auth/wrong-field';
import type { SignupRecovery } from '@/session/pending-signup';

type SignUpStep = 'data' | 'code' | 'activate';

/** Without an invitation ("none") anybody may sign up. */
type InvitationState = 'none' | 'loading' | 'valid' | 'invalid' | 'error';

export type SignUpForm = Refusal & {
  readonly step: SignUpStep;
  readonly invitationState: InvitationState;
  readonly invitation: ConviteAberto | null;
  /** The sign-up that waits on this phone has been looked for. */
  readonly recordRead: boolean;
  /** The address of the one that was found. */
  readonly pendingEmail: string | null;
  readonly email: string;
  readonly nome: string;
  readonly telefone: string;
  readonly tipo: DadosDoCadastro['tipo'];
  readonly password: string;
  readonly confirmation: string;
  readonly code: string;
  /** One of the provider's operations is running. */
  readonly busy: boolean;
  readonly notice: string;
};

export const newForm = (convite: string | undefined): SignUpForm => ({
  step: 'data',
  invitationState: convite ? 'loading' : 'none',
  invitation: null,
  recordRead: false,
  pendingEmail: null,
  email: '',
  nome: '',
  telefone: '',
  tipo: 'visitante',
  password: '',
  confirmation: '',
  code: '',
  busy: false,
  ...NOTHING_WRONG,
  notice: '',
});

export const isLocked = ({ busy, recordRead, invitationState }: SignUpForm): boolean =>
  busy || !recordRead || (invitationState !== 'none' && invitationState !== 'valid');

const sameEmail = (one: string, other: string) => normalizarEmail(one) === normalizarEmail(other);

/** What the provider holds of a sign-up. */
type SignUpProgress = {
  readonly id?: string;
  readonly status: string | null;
  readonly hasPassword: boolean;
  readonly emailAddress: string | null;
};

/** Its values are those after its last operation. */
type SignUpAttempt = SignUpProgress & {
  password: (params: { emailAddress: string; password: string }) => Operation;
  verifications: {
    sendEmailCode: () => Operation;
    verifyEmailCode: (params: { code: string }) => Operation;
  };
  finalize: () => Operation;
  reset: () => Operation;
};

/**
 * Where a sign-up that was interrupted goes on. The provider also brings back one that was
 * cancelled, since it forgets an attempt only until the next start; this phone's record does not.
 */
export function stepInProgress(
  { id, status, hasPassword, emailAddress }: SignUpProgress,
  pendingEmail: string | null,
): 'code' | 'activate' | null {
  if (!pendingEmail || !emailAddress || !sameEmail(emailAddress, pendingEmail)) return null;
  if (status === 'complete') return 'activate';
  return id && hasPassword ? 'code' : null;
}

type SignUpContext = Pick<ActionContext, 'takeUpSession'> & {
  recovery: Pick<SignupRecovery, 'save' | 'clear'>;
  /** Forgets the place that an app link asked for. */
  cancelEntry: () => void;
  openSignIn: () => void;
};

/** What the buttons of the sign-up screen do. */
export function signUpActions(
  attempt: SignUpAttempt,
  store: Pick<FormStore<SignUpForm>, 'read' | 'change'>,
  { recovery, cancelEntry, openSignIn, takeUpSession }: SignUpContext,
) {
  const { read, change } = store;
  const refuse = (...why: Parameters<typeof refusal>) => change(refusal(...why));

  const run = (fallback: string, action: () => Promise<void>) =>
    runAlone({ store, takeUpSession }, fallback, () => {
      change({ notice: '' });
      return action();
    });

  async function openAccount(emailAddress: string, password: string): Promise<void> {
    try {
      await checked(attempt.password({ emailAddress, password }));
    } catch (failure) {
      // Refused for certain: the record would otherwise be sent for whoever signs in next.
      if (clerkErrorCode(failure) !== undefined) await recovery.clear().catch(() => {});
      throw failure;
    }
  }

  return {
    async createAccount() {
      const form = read();
      if (isLocked(form)) return;
      const { nome, telefone, tipo, password } = form;
      const dados = { nome, telefone, tipo };
      const errado = campoErradoDoCadastro(dados, form.email);
      if (errado) return refuse(errado.texto, errado.campo);
      if (!password) return refuse('Informe uma senha.', 'password');
      if (password !== form.confirmation) return refuse('As senhas não coincidem.', 'confirmation');
      await run('Não foi possível criar a conta. Verifique os dados.', async () => {
        const email = form.email.trim();
        // Before the account: once that exists, its registration must not get lost.
        await recovery.save(email, dados);
        await openAccount(email, password);
        change({ step: 'code', password: '', confirmation: '', code: '' });
        await checked(attempt.verifications.sendEmailCode());
      });
    },

    async resendCode() {
      if (isLocked(read())) return;
      await run('Não foi possível reenviar o código.', async () => {
        await checked(attempt.verifications.sendEmailCode());
        const notice = 'Código reenviado. Confira seu e-mail e a caixa de spam.';
        change({ code: '', notice });
      });
    },

    async confirmCode() {
      const form = read();
      const code = form.code.trim();
      if (!code) return refuse('Informe o código de confirmação.', 'code');
      if (isLocked(form)) return;
      await run('Não foi possível concluir o cadastro.', async () => {
        const { invitation } = form;
        if (invitation && !sameEmail(invitation.email, attempt.emailAddress || form.email)) {
          return refuse(
            'Este código pertence a outro e-mail. Cancele o cadastro antes de usar este convite.',
          );
        }
        await checked(attempt.verifications.verifyEmailCode({ code }));
        change({ code: '' });
        if (attempt.status !== 'complete') {
          return refuse(
            'Sua conta exige uma etapa adicional. Procure a equipe da igreja; nenhum acesso foi liberado.',
          );
        }
        change({ step: 'activate' });
        await checked(attempt.finalize());
      });
    },

    async activate() {
      if (!read().recordRead) return;
      await run('Não foi possível ativar a sessão.', () => checked(attempt.finalize()));
    },

    async backToSignIn() {
      await run('Não foi possível retornar ao login.', async () => {
        // A complete account keeps its record: the church has yet to hear of it.
        if (attempt.status !== 'complete') {
          await attempt.reset();
          await recovery.clear();
        }
        cancelEntry();
        change({ password: '', confirmation: '', code: '' });
        openSignIn();
      });
    },
  };
}
