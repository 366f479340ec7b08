import { type ComponentProps, useEffect, useRef } from 'react';
import { type TextInput, View } from 'react-native';
import { juntarRefs } from '@/design/juntar-refs';
import { AuthInput } from '@/session/auth/kit/AuthInput';
import { AuthLabel } from '@/session/auth/kit/AuthLabel';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';

type AuthCodeFieldProps = Pick<
  ComponentProps<typeof AuthInput>,
  'ref' | 'erro' | 'value' | 'onChangeText' | 'onSubmitEditing'
> & {
  rotulo: string;
  /** What a screen reader calls it, where the label says too little. */
  nome?: string;
  testID: string;
  editable: boolean;
  /** Recovery codes hold letters as well. */
  comLetras?: boolean;
};

/** The field of a code that somebody has received; it has the focus when its step opens. */
export function AuthCodeField({
  rotulo,
  nome = rotulo,
  editable,
  comLetras = false,
  ref,
  ...campo
}: AuthCodeFieldProps) {
  const estilos = useAuthStyles();
  const entrada = useRef<TextInput>(null);
  const jaTeveFoco = useRef(false);

  // The step opens while its code is still on the way, and on the phone a locked field takes no focus.
  useEffect(() => {
    if (!editable || jaTeveFoco.current) return;
    jaTeveFoco.current = true;
    entrada.current?.focus();
  }, [editable]);

  return (
    <View style={estilos.field}>
      <AuthLabel>{rotulo}</AuthLabel>
      <AuthInput
        {...campo}
        ref={juntarRefs(entrada, ref)}
        aria-label={nome}
        placeholder="000000"
        keyboardType={comLetras ? 'default' : 'number-pad'}
        autoComplete="one-time-code"
        autoCapitalize="none"
        autoCorrect={false}
        editable={editable}
      />
    </View>
  );
}
