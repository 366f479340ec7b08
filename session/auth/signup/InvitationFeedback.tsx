/*
 * Turns the form's invitation state into feedback: a notice while the check runs, an error for an
 * invitation that can't be used, and an error with a retry button when the check itself failed.
 * Pressing retry makes the hook's effect ask again, which sets 'loading' and so swaps the button
 * for the notice.
 */
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import type { SignUpFormHandle } from '@/session/auth/signup/use-sign-up-form';

/** Says why an invitation keeps the form locked. */
export function InvitationFeedback({
  form,
  retryInvitation,
}: Pick<SignUpFormHandle, 'form' | 'retryInvitation'>) {
  const estilos = useAuthStyles();
  switch (form.invitationState) {
    case 'loading':
      return <AuthFeedback notice="Conferindo convite…" />;
    case 'invalid':
      return (
        <AuthFeedback error="Este convite é inválido, foi revogado ou já foi usado. Entre na sua conta ou peça um novo convite." />
      );
    case 'error':
      return (
        <>
          <AuthFeedback error="Não foi possível conferir o convite. Verifique a conexão." />
          <BotaoLargo
            secundaria
            style={estilos.button}
            disabled={form.busy}
            onPress={retryInvitation}
          >
            Tentar novamente
          </BotaoLargo>
        </>
      );
    // 'none' and 'valid' end here: neither of them locks the form.
    default:
      return null;
  }
}
