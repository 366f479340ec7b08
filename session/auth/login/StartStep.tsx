/*
 * Draws the first sign-in step: e-mail and password with a submit button, and around them the ways
 * to a password reset, an e-mailed code and a new account. The typed values live in the form
 * handle; only the password's visibility is kept here, so it is hidden again when the step is left
 * and drawn anew. Submitting, resetting and asking for a code go through actions, while sign-up is
 * a route that this component opens itself.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { ROTA_DO_CADASTRO } from '@/core/rotas';
import { LockKeyhole } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { AuthDivisor } from '@/session/auth/kit/AuthDivisor';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { AuthInput } from '@/session/auth/kit/AuthInput';
import { AuthLabel } from '@/session/auth/kit/AuthLabel';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import { BotaoDoOlho } from '@/session/auth/kit/BotaoDoOlho';
import { EmailField } from '@/session/auth/login/EmailField';
import type { SignInFormHandle } from '@/session/auth/login/use-sign-in-form';
import { NOTHING_WRONG, useWrongField } from '@/session/auth/wrong-field';

/**
 * While busy, the inputs, both links and the e-mail code button are locked, so none of them can
 * start something beside the running request; the submit button gets ocupado instead of disabled.
 */
export function StartStep({ form, change, actions }: SignInFormHandle) {
  const estilos = useAuthStyles();
  // goTo moves the focus: the keyboard's next key on the e-mail calls goTo('password'), and
  // EmailField doesn't blur on submit, so the keyboard needn't close and open again in between.
  const { error, field, goTo } = useWrongField(form, ['email', 'password']);
  const [senhaVisivel, setSenhaVisivel] = useState(false);
  const { busy } = form;

  // Clears the error and the notice before leaving, because navigating can keep this screen
  // mounted underneath with its form; otherwise an old message would still stand there on return.
  // The e-mail and password aren't touched by this function.
  function criarConta() {
    change({ ...NOTHING_WRONG, notice: '' });
    router.navigate(ROTA_DO_CADASTRO);
  }

  return (
    <View style={estilos.formStack}>
      <EmailField
        {...field('email')}
        form={form}
        change={change}
        testID="login-email"
        enterKeyHint="next"
        onSubmitEditing={() => goTo('password')}
      />
      <View style={estilos.field}>
        <AuthLabel
          right={
            <AuthTextAction
              testID="login-forgot-link"
              label="Esqueci minha senha"
              tone="primary"
              align="right"
              disabled={busy}
              onPress={actions.openReset}
            />
          }
        >
          Senha
        </AuthLabel>
        <AuthInput
          {...field('password')}
          testID="login-password"
          aria-label="Senha"
          placeholder="Sua senha"
          autoComplete="current-password"
          autoCapitalize="none"
          autoCorrect={false}
          secureTextEntry={!senhaVisivel}
          enterKeyHint="go"
          icone={LockKeyhole}
          acessorio={
            <BotaoDoOlho
              testID="login-password-toggle"
              aria-label={senhaVisivel ? 'Esconder a senha' : 'Mostrar a senha'}
              aberto={senhaVisivel}
              onPress={() => setSenhaVisivel(!senhaVisivel)}
            />
          }
          editable={!busy}
          value={form.password}
          onChangeText={(password) => change({ password })}
          onSubmitEditing={actions.onPasswordSubmit}
        />
      </View>
      <AuthFeedback notice={form.notice} error={error} />
      <BotaoLargo
        testID="login-submit"
        style={estilos.button}
        ocupado={busy}
        onPress={actions.onPasswordSubmit}
      >
        {busy ? 'Entrando...' : 'Entrar'}
      </BotaoLargo>
      <AuthDivisor />
      <BotaoLargo
        testID="login-email-code-trigger"
        secundaria
        disabled={busy}
        onPress={actions.onRequestEmailCode}
      >
        Entrar com código por e-mail
      </BotaoLargo>
      <View style={estilos.inlineFooter}>
        <Text style={estilos.inlineFooterMuted}>Ainda não tem conta?</Text>
        <Pressable
          testID="login-signup-link"
          role="button"
          aria-disabled={busy}
          disabled={busy}
          hitSlop={12}
          onPress={criarConta}
        >
          <Text style={estilos.inlineFooterLink}>Criar conta</Text>
        </Pressable>
      </View>
    </View>
  );
}
