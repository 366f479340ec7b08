/*
 * Asks for the second factor's code and submits it from the keyboard or the button. The kind in
 * form.secondFactor changes only the label and comLetras: 'totp' is labelled as the app's code,
 * other kinds as a verification code, and 'backup_code' alone turns comLetras on. Submission takes
 * the same path for all kinds.
 */
import { Text, View } from 'react-native';
import { AuthCodeField } from '@/session/auth/kit/AuthCodeField';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import { StepButtons } from '@/session/auth/login/StepButtons';
import type { SignInFormHandle } from '@/session/auth/login/use-sign-in-form';
import { useWrongField } from '@/session/auth/wrong-field';

export function SecondFactorStep({ form, change, actions }: SignInFormHandle) {
  const estilos = useAuthStyles();
  const { error, field } = useWrongField(form, ['code']);
  // The code itself is form.code, the value that the other code steps edit too, so whatever they
  // leave in it is what this field shows.
  const { busy, secondFactor } = form;
  return (
    <View style={estilos.formStack}>
      <View style={estilos.field}>
        <AuthCodeField
          {...field('code')}
          rotulo={secondFactor === 'totp' ? 'Código do aplicativo' : 'Código de verificação'}
          testID="login-second-factor-code"
          comLetras={secondFactor === 'backup_code'}
          editable={!busy}
          value={form.code}
          onChangeText={(code) => change({ code })}
          onSubmitEditing={actions.onSubmitSecondFactor}
        />
        <Text style={estilos.helperText}>
          Confirmação de segurança porque este dispositivo é novo. Da próxima vez, neste mesmo
          aparelho, não vamos pedir de novo.
        </Text>
      </View>
      <StepButtons
        error={error}
        form={form}
        actions={actions}
        testID="login-second-factor-submit"
        onPress={actions.onSubmitSecondFactor}
      >
        {busy ? 'Verificando...' : 'Confirmar e entrar'}
      </StepButtons>
    </View>
  );
}
