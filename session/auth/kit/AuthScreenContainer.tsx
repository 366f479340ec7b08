/*
 * Frames an auth page and picks between two layouts: the welcome screen when boasVindas is given,
 * otherwise a plain scrolling form over soft glows. The plain frame also adapts to
 * MemberChromeInsetsContext: with a value there it leaves out the logo and pads its content past
 * the bars, without one it relies on the safe area.
 */
import { type ReactNode, use } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Logo } from '@/design/brand';
import { RolagemDeFormulario } from '@/design/form/RolagemDeFormulario';
import { MemberChromeInsetsContext } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';
import { FundoDeBoasVindas } from '@/session/auth/kit/FundoDeBoasVindas';
import { TelaDeBoasVindas } from '@/session/auth/kit/TelaDeBoasVindas';

type AuthScreenContainerProps = {
  children: ReactNode;
  testID?: string;
  title?: string;
  subtitle?: string;
  /** Centres a short page vertically. */
  centered?: boolean;
  /** Chooses the welcome layout, whose texts these are; without any it greets with the logo only. */
  boasVindas?: { titulo?: string; subtitulo?: string };
};

/**
 * An empty object still chooses the welcome layout, since only its absence is tested. That layout
 * gets the texts, testID and children alone; title, subtitle and centered have no effect there.
 */
export function AuthScreenContainer({ boasVindas, ...moldura }: AuthScreenContainerProps) {
  if (!boasVindas) return <MolduraSimples {...moldura} />;
  return (
    <TelaDeBoasVindas {...boasVindas} testID={moldura.testID}>
      {moldura.children}
    </TelaDeBoasVindas>
  );
}

/**
 * The subtitle depends on the title: without a title the whole heading block is left out, subtitle
 * included.
 */
function MolduraSimples({
  children,
  testID,
  title,
  subtitle,
  centered = false,
}: Omit<AuthScreenContainerProps, 'boasVindas'>) {
  const { fundo, texto } = useCores();
  const { textoSecundario } = useTextos();
  // Inside the member area its bars lie over the screen.
  const barras = use(MemberChromeInsetsContext);
  // With bars, SafeAreaView covers only the left and right edges, as top and bottom come from the
  // bars' padding instead; undefined edges mean all four. A topPadding of 60 gives a paddingTop of
  // 32 + 60 = 92, which replaces the 32 set by conteudo.
  return (
    <SafeAreaView
      edges={barras ? ['left', 'right'] : undefined}
      style={[estilos.tela, { backgroundColor: fundo }]}
    >
      <FundoDeBoasVindas />
      <RolagemDeFormulario
        testID={testID}
        estiloDoConteudo={[
          estilos.conteudo,
          barras && {
            paddingTop: MARGEM + barras.topPadding,
            paddingBottom: MARGEM + barras.bottomPadding,
          },
          centered && estilos.centrado,
        ]}
      >
        <View style={estilos.coluna}>
          {barras ? null : <Logo size={48} style={estilos.logo} />}
          {title ? (
            <View style={estilos.cabecalho}>
              <Text role="heading" aria-level={1} style={[estilos.titulo, { color: texto }]}>
                {title}
              </Text>
              {subtitle ? <Text style={[textoSecundario, estilos.centro]}>{subtitle}</Text> : null}
            </View>
          ) : null}
          {children}
        </View>
      </RolagemDeFormulario>
    </SafeAreaView>
  );
}

/**
 * Declared after the component that reads it, which works because rendering happens only once the
 * module has loaded.
 */
const MARGEM = 32;

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  conteudo: { paddingVertical: MARGEM, paddingHorizontal: 20 },
  centrado: { justifyContent: 'center' },
  coluna: { width: '100%', maxWidth: 512, alignSelf: 'center' },
  logo: { alignSelf: 'center', marginBottom: 20 },
  cabecalho: { gap: 6, marginBottom: 24 },
  titulo: {
    fontFamily: theme.fonts.displaySemiBold,
    fontSize: 24,
    lineHeight: 30,
    textAlign: 'center',
  },
  centro: { textAlign: 'center' },
});
