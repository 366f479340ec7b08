/*
 * Draws the privacy policy and support links as one centred row, with an error line under it when
 * the browser can't be opened. Both addresses are resolved once, when the module loads, and are
 * exported as well. The two links share one useAbrirEndereco, so a single falhou flag serves the
 * pair and the message doesn't say which link failed.
 */
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useAbrirEndereco } from '@/design/abrir-endereco';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { theme, useCores } from '@/design/theme';
import { resolveLegalUrls } from '@/session/account-deletion/legal-urls';

export const { privacidade: URL_POLITICA_DE_PRIVACIDADE, suporte: URL_SUPORTE } =
  resolveLegalUrls();

export function AuthLegalLinks({ style }: { style?: StyleProp<ViewStyle> }) {
  const { textoSecundario } = useCores();
  const { falhou, abrir } = useAbrirEndereco();

  // A plain function returning elements, not a component: a component defined here would be a new
  // type on each render and would remount its Pressable.
  const link = (texto: string, testID: string, dica: string, endereco: string) => (
    <Pressable
      testID={testID}
      role="link"
      aria-label={texto}
      accessibilityHint={dica}
      hitSlop={14}
      onPress={() => abrir(endereco)}
    >
      <Text style={[estilos.link, { color: textoSecundario }]}>{texto}</Text>
    </Pressable>
  );

  return (
    <View style={[estilos.bloco, style]}>
      <View style={estilos.linha}>
        {link(
          'Política de Privacidade',
          'auth-privacy-link',
          'Abre a Política de Privacidade no navegador',
          URL_POLITICA_DE_PRIVACIDADE,
        )}
        <Text aria-hidden style={[estilos.texto, { color: textoSecundario }]}>
          ·
        </Text>
        {link('Suporte', 'auth-support-link', 'Abre a página de Suporte no navegador', URL_SUPORTE)}
      </View>
      {falhou && (
        <TextoDeErro texto="Não foi possível abrir o link no navegador." style={estilos.texto} />
      )}
    </View>
  );
}

/**
 * Shared by the separator, the error line and, with an underline added, the links; as const keeps
 * textAlign a literal type, which a text style needs.
 */
const texto = {
  fontFamily: theme.fonts.regular,
  fontSize: 12,
  lineHeight: 17,
  textAlign: 'center',
} as const;

const estilos = StyleSheet.create({
  bloco: { alignItems: 'center', gap: 8, marginTop: 24 },
  linha: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: 8,
  },
  texto,
  link: { ...texto, textDecorationLine: 'underline' },
});
