/*
 * Draws the sign-up step that collects the person's data, in two forms: with an invitation the
 * e-mail is shown as text and has no input, without one it is asked for. Every input writes to the
 * shared form through `change`, and `createAccount` is the single action that submits it.
 * `useWrongField` ties a refusal to the inputs and moves the focus between them, while the lock on
 * the form decides whether they can be edited.
 */
import { Text, View } from 'react-native';
import { TIPO_DE_VINCULO_LABEL, type TipoDeVinculo } from '@/core/domain/user';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { AuthChoiceGroup } from '@/session/auth/kit/AuthChoiceGroup';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { AuthInput } from '@/session/auth/kit/AuthInput';
import { AuthLabel } from '@/session/auth/kit/AuthLabel';
import { AuthNewPasswordField } from '@/session/auth/kit/AuthNewPasswordField';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import { InvitationFeedback } from '@/session/auth/signup/InvitationFeedback';
import { StepHeader } from '@/session/auth/signup/StepHeader';
import { isLocked } from '@/session/auth/signup/sign-up-flow';
import type { SignUpFormHandle } from '@/session/auth/signup/use-sign-up-form';
import { useWrongField } from '@/session/auth/wrong-field';

/**
 * The two ties a person can choose here; the labels come from the domain, so they read the same
 * wherever that table is used. The helper text below the choice tests for 'membro' alone, so any
 * other value gets the visitor's sentence.
 */
const VINCULOS: readonly { value: TipoDeVinculo; label: string }[] = [
  { value: 'membro', label: TIPO_DE_VINCULO_LABEL.membro },
  { value: 'visitante', label: TIPO_DE_VINCULO_LABEL.visitante },
];

/**
 * The inputs drawn for an invited person. The e-mail is missing because the invitation settles it
 * and no input for it exists.
 */
const INVITED = ['nome', 'telefone', 'password', 'confirmation'] as const;
/**
 * Built from the shorter list, so a field added there counts in both forms. This is not the order
 * on screen, where the name comes before the e-mail.
 */
const ALL = ['email', ...INVITED] as const;

/**
 * The keyboard's next key follows what is drawn: from the name to the e-mail and on to the phone,
 * or with an invitation straight from the name to the phone. A new input between them needs its
 * place in this chain as well as in the lists above.
 */
export function DataStep({ form, change, actions, retryInvitation }: SignUpFormHandle) {
  const estilos = useAuthStyles();
  const { busy, invitation } = form;
  // The list must match the inputs that are really drawn, so it switches on the same `invitation`
  // that hides the e-mail. The hook's `error`, not `form.error`, goes to the feedback above the
  // button.
  const { error, field, goTo } = useWrongField(form, invitation ? INVITED : ALL);
  // Governs the inputs, the choice and the submit button together. The link to the sign-in looks
  // at `busy` alone, so a form locked for another reason can still be left. The button's text also
  // tests `busy` first: while the account is being created it reads 'Criando conta…', invited or
  // not.
  const editable = !isLocked(form);

  return (
    <View style={estilos.formStack}>
      <StepHeader
        titulo={invitation ? 'Você foi convidado' : 'Criar conta'}
        subtitulo={
          invitation
            ? `Complete seu cadastro para ${invitation.email}. Confirme esse e-mail; a API verifica o convite e o acesso da conta.`
            : 'Depois de confirmar seu e-mail, você já pode acessar a área da igreja.'
        }
      />
      <InvitationFeedback form={form} retryInvitation={retryInvitation} />

      <View style={estilos.field}>
        <AuthLabel>Nome completo *</AuthLabel>
        <AuthInput
          {...field('nome')}
          emMoldura
          testID="signup-name"
          aria-label="Nome completo"
          autoComplete="name"
          maxLength={200}
          enterKeyHint="next"
          submitBehavior="submit"
          onSubmitEditing={() => goTo(invitation ? 'telefone' : 'email')}
          editable={editable}
          value={form.nome}
          onChangeText={(nome) => change({ nome })}
        />
      </View>
      {!invitation && (
        <View style={estilos.field}>
          <AuthLabel>E-mail *</AuthLabel>
          <AuthInput
            {...field('email')}
            emMoldura
            testID="signup-email"
            aria-label="E-mail do cadastro"
            autoComplete="email"
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
            maxLength={254}
            enterKeyHint="next"
            submitBehavior="submit"
            onSubmitEditing={() => goTo('telefone')}
            editable={editable}
            value={form.email}
            onChangeText={(texto) => change({ email: texto })}
          />
        </View>
      )}
      <View style={estilos.field}>
        <AuthLabel>Telefone</AuthLabel>
        <AuthInput
          {...field('telefone')}
          emMoldura
          testID="signup-phone"
          aria-label="Telefone"
          autoComplete="tel"
          keyboardType="phone-pad"
          placeholder="(11) 98888-7777"
          maxLength={40}
          editable={editable}
          value={form.telefone}
          onChangeText={(numero) => change({ telefone: numero })}
        />
      </View>
      <View style={estilos.field}>
        <AuthLabel>Seu vínculo com a igreja *</AuthLabel>
        <AuthChoiceGroup
          accessibilityLabel="Seu vínculo com a igreja"
          options={VINCULOS}
          value={form.tipo}
          onSelect={(tipo) => change({ tipo })}
          disabled={!editable}
        />
        <Text style={estilos.helperText}>
          {form.tipo === 'membro'
            ? 'Já faço parte da igreja.'
            : 'Estou conhecendo a igreja e quero acompanhar a programação.'}
        </Text>
      </View>
      <AuthNewPasswordField
        {...field('password')}
        label="Senha *"
        testID="signup-password"
        editable={editable}
        value={form.password}
        onChangeText={(password) => change({ password })}
      />
      <AuthNewPasswordField
        {...field('confirmation')}
        label="Confirme a senha"
        testID="signup-password-confirmation"
        confirmation
        editable={editable}
        value={form.confirmation}
        onChangeText={(confirmation) => change({ confirmation })}
      />

      <AuthFeedback notice={form.notice} error={error} />
      <BotaoLargo
        testID="signup-submit"
        style={estilos.button}
        disabled={!editable}
        ocupado={busy}
        onPress={actions.createAccount}
      >
        {busy ? 'Criando conta…' : invitation ? 'Concluir acesso' : 'Criar conta'}
      </BotaoLargo>
      <View style={estilos.inlineFooter}>
        <Text style={estilos.inlineFooterMuted}>Já tem conta?</Text>
        <AuthTextAction
          testID="signup-login-link"
          label="Entrar"
          textStyle={estilos.inlineFooterLink}
          disabled={busy}
          onPress={actions.backToSignIn}
        />
      </View>
    </View>
  );
}
