import { useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { theme, useCores } from '@/design/theme';
import { abrirEndereco } from '@/platform/open-url';
import { resolveLegalUrls } from '@/session/account-deletion/legal-urls';

export const { privacidade: URL_POLITICA_DE_PRIVACIDADE, suporte: URL_SUPORTE } =
  resolveLegalUrls();

export function AuthLegalLinks({ style }: { style?: StyleProp<ViewStyle> }) {
  const { textoSecundario, destrutivo } = useCores();
  const [falhou, setFalhou] = useState(false);

  async function abrir(endereco: string) {
    setFalhou(false);
    setFalhou(!(await abrirEndereco(endereco)));
  }

  const link = (texto: string, testID: string, dica: string, endereco: string) => (
    <Pressable
      testID={testID}
      role="link"
      aria-label={texto}
      accessibilityHint={dica}
      hitSlop={14}
      onPress={() => abrir(endereco)}
    >
      <Text style={[styles.link, { color: textoSecundario }]}>{texto}</Text>
    </Pressable>
  );

  return (
    <View style={[styles.bloco, style]}>
      <View style={styles.linha}>
        {link(
          'Política de Privacidade',
          'auth-privacy-link',
          'Abre a Política de Privacidade no navegador',
          URL_POLITICA_DE_PRIVACIDADE,
        )}
        <Text aria-hidden style={[styles.texto, { color: textoSecundario }]}>
          ·
        </Text>
        {link('Suporte', 'auth-support-link', 'Abre a página de Suporte no navegador', URL_SUPORTE)}
      </View>
      {falhou && (
        <View accessible role="alert">
          <Text style={[styles.texto, { color: destrutivo }]}>
            Não foi possível abrir o link no navegador.
          </Text>
        </View>
      )}
    </View>
  );
}

const texto = {
  fontFamily: theme.fonts.regular,
  fontSize: 12,
  lineHeight: 17,
  textAlign: 'center',
} as const;

const styles = StyleSheet.create({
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
