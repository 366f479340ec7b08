import type { TextStyle } from 'react-native';
import { misturarCores } from '@/design/colors';
import { type PaletaDeCores, porEsquema, theme, tipografia, useEsquemaDeCor } from '@/design/theme';

const { fonts } = theme;

/** A colour of the palette, deepened until small letters read well on the light page too. */
const tinta = (cor: string, { texto }: PaletaDeCores) => misturarCores(cor, 0.9, texto);

/** The text roles of the app's screens, in the colours of a palette. */
export const criarTextos = (cores: PaletaDeCores) =>
  ({
    /** Title of a screen. */
    titulo: texto(fonts.displaySemiBold, 26, 32, cores.texto),
    /** The line under it. */
    subtitulo: texto(fonts.regular, 15, 22, cores.textoSecundario),
    /** Title of a sheet, or of a block inside a screen. */
    subtituloFolha: texto(fonts.semibold, 18, 24, cores.texto),
    texto: texto(fonts.regular, tipografia.tamanhos.texto, 22, cores.texto),
    /** Explanations and hints. */
    textoSecundario: texto(fonts.regular, 14, 20, cores.textoSecundario),
    /** A value or a name that stands out. */
    forte: texto(fonts.semibold, 16, 22, cores.texto),
    textoDeVoltar: texto(fonts.semibold, 14, 20, cores.textoSecundario),
    /** What a failed read says in place of its content. */
    textoErro: texto(fonts.medium, 15, 22, cores.texto),
    textoDoAviso: texto(fonts.medium, 14, 20, cores.texto),
    botaoTextoRotulo: texto(fonts.semibold, 15, 22, tinta(cores.primaria, cores)),
    textoApagar: texto(fonts.semibold, 15, 22, tinta(cores.destrutivo, cores)),
    rotuloDoCampo: texto(fonts.semibold, 14, 20, cores.texto),
    /** Without a line height: Android would cut what is typed in large letters. */
    entrada: { fontFamily: fonts.regular, fontSize: 16, color: cores.texto },
    erroDoCampo: texto(fonts.medium, 13, 18, tinta(cores.destrutivo, cores)),
    ajudaDoCampo: texto(fonts.regular, 13, 18, cores.textoSecundario),
  }) satisfies Record<string, TextStyle>;

function texto(fontFamily: string, fontSize: number, lineHeight: number, color: string) {
  return { fontFamily, fontSize, lineHeight, color };
}

/** How far a title grows with the phone's letters. Beyond it, words such as "disponibilidade" break. */
export const LIMITE_DO_TITULO = 1.6;

/** For style sheets that are made once per scheme. */
export const textos = porEsquema(({ cores }) => criarTextos(cores));

export const useTextos = () => textos[useEsquemaDeCor()];
