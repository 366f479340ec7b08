/*
 * Draws a labelled input for choosing a new password, with an eye button that switches between
 * hidden and readable text. The caller owns the value, while visibility is state of each instance,
 * so showing the password leaves its confirmation hidden.
 */
import { type ComponentProps, useState } from 'react';
import { View } from 'react-native';
import { botaoQueFicaPressionado } from '@/platform/toggle-button';
import { AuthInput } from '@/session/auth/kit/AuthInput';
import { AuthLabel } from '@/session/auth/kit/AuthLabel';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import { BotaoDoOlho } from '@/session/auth/kit/BotaoDoOlho';

type AuthNewPasswordFieldProps = Pick<ComponentProps<typeof AuthInput>, 'ref' | 'erro'> & {
  label: string;
  value: string;
  onChangeText: (senha: string) => void;
  testID: string;
  editable?: boolean;
  /** The second entry of the same password. */
  confirmation?: boolean;
};

/**
 * Whatever isn't taken out here, such as value, ref and erro, goes on to AuthInput through campo.
 * It is spread first there, so the props written after it win.
 */
export function AuthNewPasswordField({
  label,
  testID,
  confirmation = false,
  ...campo
}: AuthNewPasswordFieldProps) {
  const estilos = useAuthStyles();
  // Starts hidden, and is hidden again whenever the field is mounted anew.
  const [visivel, setVisivel] = useState(false);
  return (
    <View style={estilos.field}>
      <AuthLabel>{label}</AuthLabel>
      <AuthInput
        {...campo}
        testID={testID}
        aria-label={label}
        autoComplete="new-password"
        autoCapitalize="none"
        autoCorrect={false}
        secureTextEntry={!visivel}
        acessorio={
          <BotaoDoOlho
            {...botaoQueFicaPressionado(visivel)}
            testID={`${testID}-toggle`}
            aria-label={confirmation ? 'Mostrar confirmação de senha' : 'Mostrar senha'}
            aberto={visivel}
            onPress={() => setVisivel(!visivel)}
          />
        }
      />
    </View>
  );
}
