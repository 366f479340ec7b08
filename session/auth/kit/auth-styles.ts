import { StyleSheet } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

const { fonts } = theme;

const porTema = porEsquema(({ cores }) =>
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
      marginTop: 6,
      fontFamily: fonts.regular,
      fontSize: 14,
      lineHeight: 20,
      color: cores.textoSecundario,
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
    inlineFooterMuted: {
      fontFamily: fonts.regular,
      fontSize: 14,
      lineHeight: 20,
      color: cores.textoSecundario,
    },
    inlineFooterLink: {
      fontFamily: fonts.medium,
      fontSize: 14,
      lineHeight: 20,
      color: cores.texto,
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
      marginTop: 8,
      fontFamily: fonts.regular,
      fontSize: 14,
      lineHeight: 20,
      textAlign: 'center',
      color: cores.textoSecundario,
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
