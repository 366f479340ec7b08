/*
 * Holds the text and layout styles shared by the sign-in forms and gates, one sheet per colour
 * scheme. porEsquema supplies the colours and the scheme's name, and the hook picks the sheet of
 * the current scheme.
 */
import { StyleSheet } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { textos } from '@/design/textos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/**
 * The font families don't depend on the scheme, so they are read once, outside the callback.
 */
const { fonts } = theme;

/**
 * Reading textos by esquema keeps the borrowed text styles in the same scheme as cores. Where such
 * a style is spread it comes first, so the entries after it win, as with the marginTop and
 * textAlign of gateBody. Components have to take their sheet from useAuthStyles while rendering;
 * one picked at module level would stay with a single scheme.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    formStack: { gap: 12 },
    field: { gap: 5 },
    button: { minHeight: 44 },
    cardTitle: {
      fontFamily: fonts.semibold,
      fontSize: 20,
      lineHeight: 26,
      letterSpacing: -0.2,
      color: cores.texto,
    },
    cardSubtitle: {
      ...textos[esquema].textoSecundario,
      marginTop: 6,
    },
    helperText: {
      fontFamily: fonts.regular,
      fontSize: 12,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
    strongText: { fontFamily: fonts.semibold, color: cores.texto },
    footerRow: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 16,
    },
    inlineFooter: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 4,
    },
    inlineFooterMuted: textos[esquema].textoSecundario,
    inlineFooterLink: {
      ...textos[esquema].textoDoAviso,
      textDecorationLine: 'underline',
    },
    gateCircle: {
      width: 56,
      height: 56,
      marginBottom: 20,
      borderRadius: raios.pilula,
      alignItems: 'center',
      justifyContent: 'center',
    },
    gateTitle: {
      fontFamily: fonts.semibold,
      fontSize: 20,
      lineHeight: 26,
      letterSpacing: -0.2,
      textAlign: 'center',
      color: cores.texto,
    },
    gateBody: {
      ...textos[esquema].textoSecundario,
      marginTop: 8,
      textAlign: 'center',
    },
    gateDetail: {
      marginTop: 8,
      fontFamily: fonts.regular,
      fontSize: 12,
      lineHeight: 17,
      textAlign: 'center',
      color: corComOpacidade(cores.textoSecundario, 0.8),
    },
    gateActions: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'center',
      gap: 8,
      width: '100%',
      marginTop: 24,
    },
  }),
);

/** What forms and gates outside the member area have in common. */
export const useAuthStyles = () => porTema[useEsquemaDeCor()];
