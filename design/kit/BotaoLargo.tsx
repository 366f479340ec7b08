import type { ReactNode } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { TextoOuElementos, textoSolto } from '@/design/kit/TextoOuElementos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

type BotaoLargoProps = {
  children: ReactNode;
  secundaria?: boolean;
  disabled?: boolean;
  /**
   * While its action runs: takes no press, and its text, such as "Salvando…", stays readable. Needs
   * a spoken name where the text stands in an element.
   */
  ocupado?: boolean;
  onPress?: () => void;
  accessibilityLabel?: string;
  testID?: string;
  style?: StyleProp<ViewStyle>;
  estiloDoTexto?: StyleProp<TextStyle>;
};

/** The main and secondary actions of screens, cards and sheets. A row's own are `BotaoPequeno`. */
export function BotaoLargo({
  children,
  secundaria = false,
  disabled = false,
  ocupado = false,
  onPress,
  accessibilityLabel,
  testID,
  style,
  estiloDoTexto,
}: BotaoLargoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const parado = disabled || ocupado;
  // Without a name, the phone calls a button that has been busy "ocupado", and keeps to it.
  const nome = accessibilityLabel ?? textoSolto(children);
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={nome}
      aria-disabled={parado}
      aria-busy={nome === undefined ? undefined : ocupado}
      disabled={parado}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        secundaria ? estilos.secundaria : estilos.primaria,
        disabled && !ocupado && estilos.desativado,
        pressed && !parado && estilos.pressionado,
        pressed && !parado && secundaria && estilos.secundariaPressionada,
        style,
      ]}
    >
      <TextoOuElementos
        style={[
          estilos.texto,
          secundaria ? estilos.textoDaSecundaria : estilos.textoDaPrimaria,
          estiloDoTexto,
        ]}
      >
        {children}
      </TextoOuElementos>
    </Pressable>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    botao: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 8,
      width: '100%',
      minHeight: 52,
      paddingVertical: 14,
      paddingHorizontal: 16,
      borderRadius: 16,
    },
    primaria: { backgroundColor: cores.primaria },
    secundaria: {
      backgroundColor: cores.superficie,
      borderWidth: 1,
      borderColor: cores.linha,
      paddingVertical: 13,
    },
    desativado: { opacity: 0.45 },
    pressionado: { transform: [{ scale: 0.98 }] },
    secundariaPressionada: { opacity: 0.9 },
    texto: {
      flexShrink: 1,
      fontFamily: theme.fonts.bold,
      fontSize: 15.5,
      lineHeight: 22,
      textAlign: 'center',
    },
    textoDaPrimaria: { color: cores.sobrePrimaria },
    textoDaSecundaria: { color: cores.texto },
  }),
);
