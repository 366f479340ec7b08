/*
 * Draws the sign-up step that opens the session, with a button that runs `activate` and a link
 * back to the sign-in. It keeps no state: what it shows and does comes from the sign-up handle.
 */
import { View } from 'react-native';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import { StepHeader } from '@/session/auth/signup/StepHeader';
import type { SignUpFormHandle } from '@/session/auth/signup/use-sign-up-form';

/** The account exists, but its session could not be opened yet. */
export function ActivationStep({ form, actions }: SignUpFormHandle) {
  const estilos = useAuthStyles();
  // The button stays disabled until `recordRead` is true, whereas the way back depends on `busy`
  // alone and so remains open while the record is still unread.
  const { busy, recordRead } = form;
  return (
    <View style={estilos.formStack}>
      <StepHeader
        titulo="Concluir acesso"
        subtitulo="Seu e-mail foi confirmado. Ative a sessão para acessar a área da igreja."
      />
      <AuthFeedback notice={form.notice} error={form.error} />
      <BotaoLargo
        testID="signup-activate"
        style={estilos.button}
        disabled={!recordRead}
        ocupado={busy}
        onPress={actions.activate}
      >
        {busy ? 'Ativando…' : 'Ativar sessão'}
      </BotaoLargo>
      <AuthTextAction
        testID="signup-back-login"
        label="Voltar ao login"
        disabled={busy}
        onPress={actions.backToSignIn}
      />
    </View>
  );
}
