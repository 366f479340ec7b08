/*
 * Draws the e-mail input that the sign-in steps share, bound to form.email and locked while the
 * form is busy. The text lives in the form, not here, so the steps that draw this field work on
 * the same address.
 */
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { Mail } from '@/design/icons';
import { AuthInput } from '@/session/auth/kit/AuthInput';
import { AuthLabel } from '@/session/auth/kit/AuthLabel';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import type { SignInFormHandle } from '@/session/auth/login/use-sign-in-form';

type EmailFieldProps = Pick<SignInFormHandle, 'form' | 'change'> &
  Pick<ComponentProps<typeof AuthInput>, 'ref' | 'erro'> & {
    testID: string;
    autoFocus?: boolean;
    /** What the keyboard's own key does. */
    enterKeyHint: 'next' | 'send';
    /**
     * Runs on the keyboard's key; with 'next' the caller has to move the focus itself, since
     * submitting doesn't blur this field.
     */
    onSubmitEditing: () => void;
  };

/**
 * enterKeyHint is taken out of campo because it also decides submitBehavior.
 */
export function EmailField({ form, change, enterKeyHint, ...campo }: EmailFieldProps) {
  const estilos = useAuthStyles();
  return (
    <View style={estilos.field}>
      <AuthLabel>E-mail</AuthLabel>
      <AuthInput
        {...campo}
        enterKeyHint={enterKeyHint}
        // On the way to the next field the keyboard stays.
        submitBehavior={enterKeyHint === 'next' ? 'submit' : 'blurAndSubmit'}
        aria-label="E-mail"
        placeholder="voce@exemplo.com.br"
        keyboardType="email-address"
        autoComplete="email"
        autoCapitalize="none"
        autoCorrect={false}
        icone={Mail}
        editable={!form.busy}
        value={form.email}
        onChangeText={(email) => change({ email })}
      />
    </View>
  );
}
