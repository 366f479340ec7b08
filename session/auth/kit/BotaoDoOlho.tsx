/*
 * Draws the eye button of a password field; the caller holds the state and passes it as aberto,
 * and may override the role and hitSlop, since its props are spread after them.
 */
import { Pressable, type PressableProps } from 'react-native';
import { Eye, EyeOff } from '@/design/icons';
import { useCores } from '@/design/theme';

type BotaoDoOlhoProps = Omit<PressableProps, 'children' | 'style'> & { aberto: boolean };

/** Shows and hides a password: struck through while it is shown. */
export function BotaoDoOlho({ aberto, ...botao }: BotaoDoOlhoProps) {
  const { textoSecundario } = useCores();
  const Icone = aberto ? EyeOff : Eye;
  return (
    <Pressable role="button" hitSlop={12} {...botao}>
      <Icone size={19} strokeWidth={1.9} color={textoSecundario} />
    </Pressable>
  );
}
