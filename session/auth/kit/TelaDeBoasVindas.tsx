/*
 * Builds the welcome layout: a sky across the top of the window, and over it a scrolling column
 * with the greeting and then a rounded sheet that holds the children. The sky stays outside the
 * scroll view and doesn't move with the content. The children are wrapped in NaFolhaDeBoasVindas,
 * so what lies below can tell that it is on the sheet. Both blocks enter through Entrada, the
 * sheet one step later.
 */
import { StatusBar } from 'expo-status-bar';
import { type ReactNode, use } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { LogoCompleto } from '@/design/brand';
import { corComOpacidade } from '@/design/colors';
import { RolagemDeFormulario } from '@/design/form/RolagemDeFormulario';
import { MemberChromeInsetsContext } from '@/design/screen';
import { theme, tipografia, useCores } from '@/design/theme';
import { NaFolhaDeBoasVindas } from '@/session/auth/kit/AuthCard';
import { CeuDaMarca } from '@/session/auth/kit/CeuDaMarca';
import { Entrada } from '@/session/auth/kit/Entrada';

type TelaDeBoasVindasProps = {
  children: ReactNode;
  titulo?: string;
  subtitulo?: string;
  testID?: string;
};

/** The church's greeting under its sky, and below it a sheet with the form. */
export function TelaDeBoasVindas({ children, titulo, subtitulo, testID }: TelaDeBoasVindasProps) {
  // Colours the screen and the sheet alike, so the two meet without a seam below the sky.
  const { superficie } = useCores();
  // Follows rotation and window resizing, so the sky keeps its share of 66%: a height of 800 gives
  // 528.
  const { height } = useWindowDimensions();
  const bordas = useSafeAreaInsets();
  // Inside the member area its bars lie over the screen.
  const barras = use(MemberChromeInsetsContext);
  // The paddings come from one source, not from the sum of both: the member area's bars when the
  // context has a value, else the safe area. With a topo of 47 the greeting is padded by 47 + 36 =
  // 83 under a title, and by 47 + 24 = 71 without one.
  const { topPadding: topo, bottomPadding: fundo } = barras ?? {
    topPadding: bordas.top,
    bottomPadding: bordas.bottom,
  };
  return (
    <View style={[estilos.tela, { backgroundColor: superficie }]}>
      <StatusBar style="light" />
      <CeuDaMarca altura={Math.round(height * 0.66)} />
      <RolagemDeFormulario testID={testID} indicador={false}>
        <Entrada style={[estilos.saudacao, { paddingTop: topo + (titulo ? 36 : 24) }]}>
          {/* The member area's top bar has it already. */}
          {barras ? null : (
            <LogoCompleto
              branco
              altura={titulo ? 70 : 56}
              style={titulo ? estilos.marca : undefined}
            />
          )}
          {titulo ? (
            <Text role="heading" aria-level={1} textBreakStrategy="balanced" style={estilos.titulo}>
              {titulo}
            </Text>
          ) : null}
          {subtitulo ? <Text style={estilos.subtitulo}>{subtitulo}</Text> : null}
        </Entrada>
        <Entrada
          ordem={1}
          style={[estilos.folha, { backgroundColor: superficie, paddingBottom: fundo + 24 }]}
        >
          <View style={estilos.coluna}>
            <NaFolhaDeBoasVindas value={true}>{children}</NaFolhaDeBoasVindas>
          </View>
        </Entrada>
      </RolagemDeFormulario>
    </View>
  );
}

/**
 * Fixed rather than taken from the scheme, since the sky behind it doesn't change with the scheme
 * either.
 */
const BRANCO = '#ffffff';

/**
 * In folha, flexGrow lets the sheet take whatever height the scrolling column has left under the
 * greeting, while a longer form still makes it grow.
 */
const estilos = StyleSheet.create({
  tela: { flex: 1 },
  saudacao: { alignItems: 'center', paddingHorizontal: 16, paddingBottom: 28 },
  marca: { marginBottom: 28 },
  titulo: {
    fontFamily: theme.fonts.displaySemiBold,
    fontSize: tipografia.tamanhos.tituloDeMinisterio + 4,
    lineHeight: 38,
    // So that the greeting keeps to one line on a phone 360 wide.
    letterSpacing: -0.3,
    textAlign: 'center',
    color: BRANCO,
  },
  subtitulo: {
    maxWidth: 320,
    marginTop: 8,
    fontFamily: theme.fonts.regular,
    fontSize: tipografia.tamanhos.texto,
    lineHeight: 22,
    textAlign: 'center',
    color: corComOpacidade(BRANCO, 0.95),
  },
  folha: {
    flexGrow: 1,
    paddingTop: 28,
    paddingHorizontal: 24,
    borderTopLeftRadius: 32,
    borderTopRightRadius: 32,
    boxShadow: '0px -8px 28px rgba(15, 12, 30, 0.16)',
  },
  coluna: { width: '100%', maxWidth: 512, alignSelf: 'center' },
});
