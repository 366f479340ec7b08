/*
 * Draws the round-ended button that stays over the page and carries the number of unread messages.
 * The count appears twice, as a short badge and in words in the accessible label, and both vanish
 * when nothing is unread. The caller supplies the distance from the bottom, since the button
 * cannot know what bar lies beneath it.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { contagem, noSelo } from '@/core/domain/contagem';
import { MessageCircle } from '@/design/icons';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type ConversaFlutuanteProps = {
  naoLidas: number;
  /** In points, the member area's bar included. */
  distanciaDoFundo: number;
  onPress: () => void;
};

/** Floats over the service's screen and leads to what its team writes. */
export function ConversaFlutuante({ naoLidas, distanciaDoFundo, onPress }: ConversaFlutuanteProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { sobrePrimaria } = useCores();
  // False at zero, otherwise a phrase. False is dropped from the label and renders nothing, so one
  // value drives both places.
  const novas = naoLidas > 0 && contagem(naoLidas, 'mensagem nova', 'mensagens novas');
  return (
    <Pressable
      role="button"
      testID="abrir-conversa-da-escala"
      aria-label={['Conversa da escala', novas].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        { bottom: distanciaDoFundo },
        pressed && estilos.pressionado,
      ]}
    >
      <MessageCircle size={20} color={sobrePrimaria} />
      <Text maxFontSizeMultiplier={1.5} style={estilos.texto}>
        Conversa
      </Text>
      {novas && (
        <View style={estilos.conta}>
          <Text allowFontScaling={false} style={estilos.numero}>
            {noSelo(naoLidas)}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

/**
 * No bottom is set here because it comes from the prop. The badge has a fixed height of 20, which
 * is why its number ignores the system's font scale; the word beside it may grow to 1.5 times its
 * size.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    botao: {
      position: 'absolute',
      right: 16,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      minHeight: 48,
      paddingHorizontal: 18,
      borderRadius: raios.pilula,
      backgroundColor: cores.primaria,
      boxShadow: '0px 6px 16px rgba(20, 30, 50, 0.22)',
    },
    pressionado: { opacity: 0.85 },
    texto: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15,
      lineHeight: 21,
      color: cores.sobrePrimaria,
    },
    conta: {
      minWidth: 20,
      height: 20,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 5,
      borderRadius: 10,
      backgroundColor: cores.sobrePrimaria,
    },
    numero: {
      fontFamily: theme.fonts.semibold,
      fontSize: 12,
      lineHeight: 16,
      color: cores.primaria,
    },
  }),
);
