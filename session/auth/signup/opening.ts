/*
 * Fills a new sign-up form from the record kept on this phone and from the invitation, changing
 * the shared store as each one answers. Both functions return a way to end their read, which the
 * hook uses as effect cleanup; after it, a late answer leaves the store alone. They may answer in
 * either order, because with an invitation the record never touches the address or the name.
 */
import type { ConviteAberto } from '@/core/data/signup-calls';
import { inviteToken } from '@/session/app-links';
import type { FormStore } from '@/session/auth/form-store';
import type { SignUpForm } from '@/session/auth/signup/sign-up-flow';
import type { SignupRecovery } from '@/session/pending-signup';

type Store = Pick<FormStore<SignUpForm>, 'read' | 'change'>;

const INVITATION_LIMIT_MS = 15_000;

/** Looks for a sign-up that was begun on this phone; returns the end of the search. */
export function readPendingSignup(
  convite: string | undefined,
  { change }: Store,
  recovery: Pick<SignupRecovery, 'read'>,
): () => void {
  let wanted = true;
  recovery.read().then(
    (record) => {
      if (!wanted) return;
      // Finding no record also counts as read; otherwise a first sign-up would stay locked.
      change({ recordRead: true, pendingEmail: record?.email ?? null });
      // An invitation brings its own address.
      if (record && convite === undefined) {
        const { nome, telefone = '', tipo } = record.dados;
        change({ email: record.email, nome, telefone, tipo });
      }
    },
    () => {
      if (!wanted) return;
      change({
        error: 'Não foi possível recuperar o cadastro. Volte ao login e tente novamente.',
      });
    },
  );
  return () => {
    wanted = false;
  };
}

/** Asks the church whether the invitation is still open; returns the end of the question. */
export function checkInvitation(
  convite: string | undefined,
  { read, change }: Store,
  load: (token: string, signal: AbortSignal) => Promise<ConviteAberto | null>,
): () => void {
  const token = inviteToken(convite);
  if (!token) {
    // Undefined leaves sign-up open to anybody, while an unreadable invitation, even an empty one,
    // locks the form.
    change({ invitationState: convite === undefined ? 'none' : 'invalid', invitation: null });
    return () => {};
  }
  change({ invitationState: 'loading', invitation: null });
  const question = new AbortController();
  const failed = () => change({ invitationState: 'error' });
  const timer = setTimeout(() => {
    // Aborting comes with the failure, so that an answer after the limit finds the signal aborted
    // and can't replace 'error'.
    question.abort();
    failed();
  }, INVITATION_LIMIT_MS);

  load(token, question.signal).then(
    (invitation) => {
      if (question.signal.aborted) return;
      clearTimeout(timer);
      change({ invitationState: invitation ? 'valid' : 'invalid', invitation });
      if (invitation) {
        const { email, pessoaNome = '' } = invitation;
        // The name is read only now, so one typed during the wait wins over the invitation's.
        change({ email, nome: read().nome || pessoaNome });
      }
    },
    () => {
      if (question.signal.aborted) return;
      clearTimeout(timer);
      failed();
    },
  );
  return () => {
    clearTimeout(timer);
    question.abort();
  };
}
