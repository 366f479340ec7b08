/*
 * Finishes a password reset: the e-mailed code, the new password and its confirmation are filled
 * in together and one button submits them. The values live in the shared form, and none of them is
 * compared or checked here before onSubmitReset runs. This step lays out its own feedback, button
 * and footer instead of using StepButtons, as its footer also offers a new code. While busy, the
 * inputs and both footer actions are locked, so the values can't be edited under a running
 * request.
 */
import { View } from 'react-native';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { AuthCodeField } from '@/session/auth/kit/AuthCodeField';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { AuthNewPasswordField } from '@/session/auth/kit/AuthNewPasswordField';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import type { SignInFormHandle } from '@/session/auth/login/use-sign-in-form';
import { useWrongField } from '@/session/auth/wrong-field';

export function ForgotResetStep({ form, change, actions }: SignInFormHandle) {
  const estilos = useAuthStyles();
  const { busy } = form;
  // These are names of fields that can be marked, not of the form's values: 'password' stands for
  // the input bound to form.newPassword, while form.password is what the first step edits.
  const { error, field } = useWrongField(form, ['code', 'password', 'confirmation']);
  return (
    <View style={estilos.formStack}>
      <AuthCodeField
        {...field('code')}
        rotulo="Código recebido por e-mail"
        testID="login-reset-code"
        editable={!busy}
        value={form.code}
        onChangeText={(code) => change({ code })}
      />
      <AuthNewPasswordField
        {...field('password')}
        label="Nova senha"
        testID="login-reset-password"
        editable={!busy}
        value={form.newPassword}
        onChangeText={(newPassword) => change({ newPassword })}
      />
      <AuthNewPasswordField
        {...field('confirmation')}
        label="Confirme a senha"
        testID="login-reset-password-confirmation"
        confirmation
        editable={!busy}
        value={form.confirmation}
        onChangeText={(confirmation) => change({ confirmation })}
      />
      <AuthFeedback notice={form.notice} error={error} />
      <BotaoLargo
        testID="login-reset-submit"
        style={estilos.button}
        ocupado={busy}
        onPress={actions.onSubmitReset}
      >
        {busy ? 'Salvando...' : 'Redefinir senha e entrar'}
      </BotaoLargo>
      <View style={estilos.footerRow}>
        <AuthTextAction
          testID="login-resend-reset"
          label="Enviar novo código"
          align="left"
          disabled={busy}
          onPress={actions.onResendResetCode}
        />
        <AuthTextAction
          testID="login-back"
          label="Voltar"
          align="right"
          disabled={busy}
          onPress={actions.goBackToStart}
        />
      </View>
    </View>
  );
}
