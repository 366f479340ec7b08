/*
 * Fills the screen with an explanation for someone who can't use the ministries area, and offers
 * one way out. It decides nothing itself: whoever shows it has made that choice, and `onGoHome`
 * says where the button leads.
 */
import { StyleSheet, View } from 'react-native';
import { Church } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Copy, Screen, Title } from '@/design/screen';
import { useCores } from '@/design/theme';

/** For whoever comes here without being a member yet. */
export function RestrictedMinistriesNotice({ onGoHome }: { onGoHome: () => void }) {
  const cores = useCores();
  // The icon is hidden from screen readers because the text says it all. The text is an alert, but
  // a polite one: it waits until what is being spoken has ended.
  return (
    <Screen contentStyle={estilos.tela}>
      <View style={estilos.coluna}>
        <View aria-hidden style={[estilos.caixa, { backgroundColor: cores.superficie2 }]}>
          <Church size={28} color={cores.textoSecundario} />
        </View>
        <Title>Ministérios</Title>
        <View accessible role="alert" aria-live="polite">
          <Copy style={[estilos.texto, { color: cores.textoSecundario }]}>
            Esta área é de quem já faz parte da igreja. Se você já participa e está vendo esta
            mensagem, fale com a secretaria para atualizarem seu cadastro.
          </Copy>
        </View>
        <BotaoLargo secundaria onPress={onGoHome}>
          Voltar ao início
        </BotaoLargo>
      </View>
    </Screen>
  );
}

/**
 * The column takes the full width up to 448: in a space of 390 it is 390 wide, in one of 1000 it
 * stops at 448 and `alignSelf` centres it.
 */
const estilos = StyleSheet.create({
  tela: { justifyContent: 'center' },
  coluna: { width: '100%', maxWidth: 448, alignSelf: 'center', alignItems: 'center', gap: 14 },
  caixa: {
    width: 64,
    height: 64,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texto: { textAlign: 'center' },
});
