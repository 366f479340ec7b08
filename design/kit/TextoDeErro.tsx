import { type StyleProp, Text, type TextStyle, View } from 'react-native';
import { useTextos } from '@/design/textos';

type TextoDeErroProps = {
  /** Nothing is drawn without it. */
  texto: string | null | undefined;
  testID?: string;
  style?: StyleProp<TextStyle>;
};

/** What went wrong, read out as soon as it shows. */
export function TextoDeErro({ texto, testID, style }: TextoDeErroProps) {
  const { erroDoCampo } = useTextos();
  if (!texto) return null;
  return (
    <View accessible role="alert" aria-live="polite" testID={testID}>
      <Text style={[erroDoCampo, style]}>{texto}</Text>
    </View>
  );
}
