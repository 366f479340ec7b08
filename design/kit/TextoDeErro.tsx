import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { theme, useCores } from '@/design/theme';

type TextoDeErroProps = {
  /** Nothing is drawn without it. */
  texto: string | null | undefined;
  testID?: string;
  style?: StyleProp<TextStyle>;
};

/** What went wrong, read out as soon as it shows. */
export function TextoDeErro({ texto, testID, style }: TextoDeErroProps) {
  const { destrutivo } = useCores();
  if (!texto) return null;
  return (
    <View accessible role="alert" aria-live="polite" testID={testID}>
      <Text style={[estilos.texto, { color: destrutivo }, style]}>{texto}</Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  texto: { fontFamily: theme.fonts.medium, fontSize: 13, lineHeight: 18 },
});
