import { StyleSheet } from 'react-native';
import { porEsquema, theme } from '@/design/theme';

/** From this scale on, many a title needs a second line. */
export const LETRAS_GRANDES = 1.15;

/** What the rows of songs, folders and artists have in common. */
export const estilosDaLinha = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 68,
      paddingVertical: 9,
      paddingHorizontal: 14,
    },
    separada: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: cores.linha },
    pressionada: { backgroundColor: cores.superficie2 },
    textos: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0, gap: 2 },
    titulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15.5,
      lineHeight: 21,
      color: cores.texto,
    },
    subtitulo: {
      fontFamily: theme.fonts.regular,
      fontSize: 13,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
    /** Small words beside icons, figures before a row. */
    nota: {
      fontFamily: theme.fonts.medium,
      fontSize: 12,
      lineHeight: 16,
      color: cores.textoSecundario,
    },
  }),
);
