/*
 * Asks for the access code sent by e-mail and submits it from the keyboard or the button. The code
 * lives in the form handle; this step only reads it and reports edits through change.
 */
import { View } from 'react-native';
import { AuthCodeField } from '@/session/auth/kit/AuthCodeField';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import { StepButtons } from '@/session/auth/login/StepButtons';
import type { SignInFormHandle } from '@/session/auth/login/use-sign-in-form';
import { useWrongField } from '@/session/auth/wrong-field';

export function EmailCodeStep({ form, change, actions }: SignInFormHandle) {
  const estilos = useAuthStyles();
  // The list names the one field this step draws; field('code') hands the input its props, and
  // error goes to StepButtons to be shown.
  const { error, field } = useWrongField(form, ['code']);
  return (
    <View style={estilos.formStack}>
      <AuthCodeField
        {...field('code')}
        rotulo="Código de acesso"
        testID="login-email-code"
        editable={!form.busy}
        value={form.code}
        onChangeText={(code) => change({ code })}
        onSubmitEditing={actions.onSubmitEmailCode}
      />
      <StepButtons
        error={error}
        form={form}
        actions={actions}
        testID="login-email-code-submit"
        onPress={actions.onSubmitEmailCode}
      >
        {form.busy ? 'Verificando...' : 'Entrar'}
      </StepButtons>
    </View>
  );
}
