import type { LucideIcon } from 'lucide-react-native';
import { Pressable, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { useTextos } from '@/design/textos';

type BotaoDeTextoProps = {
  rotulo: string;
  /** Spoken in place of a `rotulo` that several buttons of a screen share. */
  rotuloAcessivel?: string;
  /** What the phone's reader adds, where the label alone may surprise. */
  dica?: string;
  Icone?: LucideIcon;
  onPress: () => void;
  /** Deletes something. */
  perigo?: boolean;
  /** Leads out of the app. */
  link?: boolean;
  disabled?: boolean;
  /** For a button that shows and hides what stands below it. */
  aberto?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** An action that stands back behind the buttons around it. */
export function BotaoDeTexto({
  rotulo,
  rotuloAcessivel,
  dica,
  Icone,
  onPress,
  perigo = false,
  link = false,
  disabled = false,
  aberto,
  style,
}: BotaoDeTextoProps) {
  const { botaoTextoRotulo, textoApagar } = useTextos();
  const texto = perigo ? textoApagar : botaoTextoRotulo;
  return (
    <Pressable
      role={link ? 'link' : 'button'}
      aria-label={rotuloAcessivel}
      accessibilityHint={dica}
      aria-disabled={disabled}
      aria-expanded={aberto}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        (disabled || pressed) && { opacity: disabled ? 0.45 : 0.75 },
        style,
      ]}
    >
      {Icone && <Icone size={18} color={texto.color} />}
      <Text style={[texto, estilos.texto]}>{rotulo}</Text>
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  botao: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    maxWidth: '100%',
    minHeight: 44,
    minWidth: 44,
  },
  texto: { flexShrink: 1 },
});
