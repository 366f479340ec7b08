/*
 * Draws a rounded search box with an icon, a text input and, while there is text, a button that
 * empties it. The parent owns the text: what is typed goes out through `aoMudar` and has to come
 * back as `valor`. Clearing takes the same path with an empty string, so the parent needs no
 * second handler. Nothing is delayed or trimmed on the way.
 */
import type { ComponentProps } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Search, X } from '@/design/icons';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { TextInput } from '@/platform/text-input';

type CampoDeBuscaProps = {
  /**
   * Controls the input: if the parent doesn't store what `aoMudar` gave it, the typed letters
   * don't stay. The clear button is there only while this isn't empty.
   */
  valor: string;
  aoMudar: (valor: string) => void;
  placeholder: string;
  /**
   * The field's spoken name; without one, the placeholder. That is read together with what is typed,
   * where the phone reads either a name or the typed words.
   */
  rotulo?: string;
  /**
   * The clear button shows nothing but an icon, so this is its only name for a screen reader.
   */
  rotuloDeLimpar?: string;
  /**
   * Taken from the input's own props, so it reaches the text input, for instance to focus it, and
   * not the box around it.
   */
  ref?: ComponentProps<typeof TextInput>['ref'];
  aoFocar?: () => void;
  /** The keyboard's search key, which closes the keyboard. */
  aoEnviar?: () => void;
  testID?: string;
  /**
   * Goes to the outer box after its own style, so it can override that one.
   */
  style?: StyleProp<ViewStyle>;
};

/** Takes the words to look for; what they find is up to the screen. */
export function CampoDeBusca({
  valor,
  aoMudar,
  placeholder,
  aoFocar,
  aoEnviar,
  rotulo,
  rotuloDeLimpar = 'Limpar a busca',
  ref,
  testID,
  style,
}: CampoDeBuscaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <View style={[estilos.caixa, style]}>
      <Search size={18} color={textoSecundario} aria-hidden />
      <TextInput
        ref={ref}
        testID={testID}
        aria-label={rotulo}
        placeholder={placeholder}
        placeholderTextColor={textoSecundario}
        value={valor}
        onChangeText={aoMudar}
        onFocus={aoFocar}
        onSubmitEditing={aoEnviar}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        maxFontSizeMultiplier={1.3}
        style={estilos.entrada}
      />
      {valor !== '' && (
        <Pressable
          role="button"
          aria-label={rotuloDeLimpar}
          onPress={() => aoMudar('')}
          style={estilos.limpar}
        >
          <X size={18} color={textoSecundario} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * The measures depend on each other. The input's 46 and the border's 1 above and below make up the
 * box's 48. The clear button is 44 wide for the finger, and its margin of -14 takes back most of
 * the box's padding of 16: its edge ends 2 from the border, and the 18 wide icon, centred with 13
 * on either side, stands 15 from it.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    caixa: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      minHeight: 48,
      paddingHorizontal: 16,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.pilula,
      backgroundColor: cores.superficie,
    },
    entrada: {
      ...textos[esquema].entrada,
      flex: 1,
      minWidth: 0,
      minHeight: 46,
      paddingVertical: 0,
      paddingHorizontal: 0,
      outlineWidth: 0,
      outlineStyle: 'solid',
    },
    limpar: {
      width: 44,
      height: 44,
      marginRight: -14,
      alignItems: 'center',
      justifyContent: 'center',
    },
  }),
);
