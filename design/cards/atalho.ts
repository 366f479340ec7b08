import { StyleSheet } from 'react-native';
import { porEsquema, raios, theme } from '@/design/theme';

/** The look of the cards that open another part of the app. */
export const estilosDoAtalho = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 14,
      padding: 14,
      borderRadius: raios.cartaoApp,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      overflow: 'hidden',
    },
    pressionado: { transform: [{ scale: 0.99 }], opacity: 0.92 },
    caixa: {
      width: 44,
      height: 44,
      borderRadius: 13,
      alignItems: 'center',
      justifyContent: 'center',
    },
    logo: { borderWidth: StyleSheet.hairlineWidth, borderColor: cores.linha },
    textos: { flex: 1, gap: 2 },
    titulo: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 18,
      lineHeight: 23,
      color: cores.texto,
    },
    subtitulo: {
      fontFamily: theme.fonts.regular,
      fontSize: 12.5,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
  }),
);
