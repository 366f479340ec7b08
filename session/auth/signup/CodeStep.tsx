/*
 * Draws the sign-up step where the code sent by e-mail is typed, confirmed or requested again.
 * Typing goes through `change` into the shared form, and the buttons call the handle's actions, so
 * the step keeps no values itself.
 */
import { Text, View } from 'react-native';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { AuthCodeField } from '@/session/auth/kit/AuthCodeField';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import { AVISO_SPAM } from '@/session/auth/kit/provider-texts';
import { InvitationFeedback } from '@/session/auth/signup/InvitationFeedback';
import { StepHeader } from '@/session/auth/signup/StepHeader';
import { isLocked } from '@/session/auth/signup/sign-up-flow';
import type { SignUpFormHandle } from '@/session/auth/signup/use-sign-up-form';
import { useWrongField } from '@/session/auth/wrong-field';

/**
 * The address shown is `codeEmail`, handed over apart from the form's own values. Submitting from
 * the keyboard and pressing the button run the same `confirmCode`.
 */
export function CodeStep({ form, change, actions, codeEmail, retryInvitation }: SignUpFormHandle) {
  const estilos = useAuthStyles();
  // 'code' is the one input here. Its props come from `field`, and the feedback shows the hook's
  // `error` rather than `form.error`.
  const { error, field } = useWrongField(form, ['code']);
  // Closes the input, the resend and the confirmation. Cancelling looks only at `busy`, so a lock
  // with another cause still leaves a way out.
  const locked = isLocked(form);
  return (
    <View style={estilos.formStack}>
      <StepHeader
        titulo="Confirme seu e-mail"
        subtitulo={
          <Text>
            Enviamos um código para <Text style={estilos.strongText}>{codeEmail}</Text>.{' '}
            {AVISO_SPAM}
          </Text>
        }
      />
      <InvitationFeedback form={form} retryInvitation={retryInvitation} />

      <AuthCodeField
        {...field('code')}
        rotulo="Código"
        nome="Código de confirmação"
        testID="signup-code"
        editable={!locked}
        value={form.code}
        onChangeText={(code) => change({ code })}
        onSubmitEditing={actions.confirmCode}
      />
      <BotaoLargo
        secundaria
        testID="signup-resend"
        style={estilos.button}
        disabled={locked}
        onPress={actions.resendCode}
      >
        Reenviar código
      </BotaoLargo>
      <AuthFeedback notice={form.notice} error={error} />
      <BotaoLargo
        testID="signup-confirm"
        style={estilos.button}
        disabled={locked}
        ocupado={form.busy}
        onPress={actions.confirmCode}
      >
        {form.busy ? 'Confirmando…' : 'Confirmar'}
      </BotaoLargo>
      <AuthTextAction
        testID="signup-cancel"
        label="Cancelar cadastro"
        disabled={form.busy}
        onPress={actions.backToSignIn}
      />
    </View>
  );
}
