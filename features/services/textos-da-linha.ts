import { textos } from '@/design/textos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

/** The texts of a service's rows. */
export const textosDaLinha = porEsquema(({ cores, esquema }) => ({
  /** Holds title and detail, where the row isn't a `Linha`. */
  coluna: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0, gap: 2 },
  titulo: {
    fontFamily: theme.fonts.semibold,
    fontSize: 15,
    lineHeight: 21,
    color: cores.texto,
  },
  detalhe: textos[esquema].ajudaDoCampo,
  /** A time, a place in the order, a count. */
  numero: {
    fontFamily: theme.fonts.mono,
    fontSize: 13,
    lineHeight: 18,
    color: cores.textoSecundario,
  },
}));

export const useTextosDaLinha = () => textosDaLinha[useEsquemaDeCor()];
