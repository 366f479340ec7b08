/*
 * Asks for the e-mail to which a password reset code goes. The field edits the same form.email as
 * the first step, and both the keyboard's key and the button call onRequestReset.
 */
import { View } from 'react-native';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import { EmailField } from '@/session/auth/login/EmailField';
import { StepButtons } from '@/session/auth/login/StepButtons';
import type { SignInFormHandle } from '@/session/auth/login/use-sign-in-form';
import { useWrongField } from '@/session/auth/wrong-field';

export function ForgotRequestStep({ form, change, actions }: SignInFormHandle) {
  const estilos = useAuthStyles();
  // Names the one input this step draws; the error goes to StepButtons, next to the button that
  // would try again.
  const { error, field } = useWrongField(form, ['email']);
  return (
    <View style={estilos.formStack}>
      <EmailField
        {...field('email')}
        form={form}
        change={change}
        testID="login-forgot-email"
        autoFocus
        enterKeyHint="send"
        onSubmitEditing={actions.onRequestReset}
      />
      <StepButtons
        error={error}
        form={form}
        actions={actions}
        testID="login-forgot-submit"
        onPress={actions.onRequestReset}
      >
        {form.busy ? 'Enviando...' : 'Enviar código de redefinição'}
      </StepButtons>
    </View>
  );
}
