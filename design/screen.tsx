import { cloneElement, createContext, type ReactNode, type Ref, useContext } from 'react';
import {
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  Text,
  type TextProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { type Edge, SafeAreaView } from 'react-native-safe-area-context';
import { juntarRefs } from '@/design/juntar-refs';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { RodapeContext, useRodape } from '@/design/kit/NoRodape';
import { ConteudoQueRola, useRolagem } from '@/design/list/rolagem';
import { LIMITE_DO_TITULO, useTextos } from '@/design/textos';
import { raios, theme, tipografia, useCores } from '@/design/theme';
import { CLOSE_ON_DRAG, KeyboardAvoidingView } from '@/platform/keyboard';

/** The room that the member area's bars take: over the page at the top, over it at the bottom. */
export type MemberChromeInsets = { topPadding: number; bottomPadding: number };

/** Null outside the member area. */
export const MemberChromeInsetsContext = createContext<MemberChromeInsets | null>(null);

/** Around the content of a page. */
export const RECUO = 16;

type ScreenProps = {
  children: ReactNode;
  topInset?: boolean;
  bottomInset?: boolean;
  contentStyle?: StyleProp<ViewStyle>;
  scrollRef?: Ref<ScrollView>;
  refreshControl?: ScrollViewProps['refreshControl'];
  /** Stays in view below the page, above the keyboard and the tab bar. From inside: `NoRodape`. */
  rodape?: ReactNode;
};

export function Screen({
  children,
  topInset = false,
  bottomInset = true,
  contentStyle,
  scrollRef,
  refreshControl,
  rodape: dado,
}: ScreenProps) {
  const cores = useCores();
  const { rodape, porRodape } = useRodape(dado);
  const barras = useContext(MemberChromeInsetsContext);
  const { rolagem, propriedades } = useRolagem();

  const bordas: Edge[] = ['left', 'right'];
  if (topInset) bordas.push('top');
  if (bottomInset && !barras) bordas.push('bottom');

  const atrasDoTopo = barras && !topInset ? barras.topPadding : 0;
  const atrasDasAbas = barras && bottomInset ? barras.bottomPadding : 0;
  const comRodape = Boolean(rodape);
  const fundo = { backgroundColor: cores.fundo };

  return (
    <SafeAreaView edges={bordas} style={[estilos.tela, fundo]}>
      {/* The window keeps its size when the keyboard opens; the page gives way instead. */}
      <KeyboardAvoidingView
        behavior="padding"
        automaticOffset
        // The keyboard covers the tabs too, and with them the room that the footer leaves for them.
        keyboardVerticalOffset={comRodape ? -atrasDasAbas : 0}
        style={estilos.tela}
      >
        <ScrollView
          ref={juntarRefs(rolagem.marcarPagina, scrollRef)}
          style={[estilos.tela, fundo]}
          contentContainerStyle={[
            estilos.conteudo,
            barras && {
              paddingTop: RECUO + atrasDoTopo,
              paddingBottom: RECUO + (comRodape ? 0 : atrasDasAbas),
            },
            contentStyle,
          ]}
          contentInsetAdjustmentBehavior="never"
          automaticallyAdjustKeyboardInsets={false}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode={CLOSE_ON_DRAG}
          {...propriedades}
          refreshControl={
            // Without the offset its spinner would turn unseen behind the top bar.
            refreshControl && cloneElement(refreshControl, { progressViewOffset: atrasDoTopo })
          }
        >
          <ConteudoQueRola rolagem={rolagem}>
            <MemberChromeInsetsContext.Provider
              value={barras && comRodape ? { ...barras, bottomPadding: 0 } : barras}
            >
              <RodapeContext.Provider value={porRodape}>{children}</RodapeContext.Provider>
            </MemberChromeInsetsContext.Provider>
          </ConteudoQueRola>
        </ScrollView>
        {comRodape ? (
          <View
            style={[
              estilos.rodape,
              fundo,
              { borderTopColor: cores.linha, paddingBottom: 12 + atrasDasAbas },
            ]}
          >
            <View style={estilos.conteudoDoRodape}>{rodape}</View>
          </View>
        ) : null}
      </KeyboardAvoidingView>
    </SafeAreaView>
  );
}

export function Copy({ style, ...texto }: TextProps) {
  const textos = useTextos();
  return <Text {...texto} style={[textos.texto, style]} />;
}

type TitleProps = { children: ReactNode; style?: StyleProp<TextStyle> };

export function Title({ children, style }: TitleProps) {
  return (
    <Copy role="heading" maxFontSizeMultiplier={LIMITE_DO_TITULO} style={[estilos.titulo, style]}>
      {children}
    </Copy>
  );
}

type ButtonProps = {
  label: string;
  onPress: () => void;
  secondary?: boolean;
  disabled?: boolean;
  ocupado?: boolean;
  testID?: string;
};

/** For plain pages of `Title` and `Copy`. Everywhere else, and with an icon, take `BotaoLargo`. */
export function Button({ label, secondary, ...botao }: ButtonProps) {
  return (
    <BotaoLargo {...botao} secundaria={secondary}>
      {label}
    </BotaoLargo>
  );
}

type CardProps = { children: ReactNode; style?: StyleProp<ViewStyle> };

/** A block of text and buttons, spaced by itself. For rows and headers take `Cartao`. */
export function Card({ children, style }: CardProps) {
  const cores = useCores();
  return (
    <View
      style={[
        estilos.cartao,
        { borderColor: cores.linha, backgroundColor: cores.superficie },
        style,
      ]}
    >
      {children}
    </View>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  conteudo: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    gap: 14,
    padding: RECUO,
  },
  rodape: { borderTopWidth: 1, paddingTop: 12, paddingHorizontal: RECUO },
  conteudoDoRodape: {
    width: '100%',
    maxWidth: 640 - 2 * RECUO,
    alignSelf: 'center',
    gap: 10,
  },
  titulo: {
    fontFamily: theme.fonts.displaySemiBold,
    fontSize: tipografia.tamanhos.tituloDeTela,
    lineHeight: 33,
  },
  cartao: { borderRadius: raios.cartaoApp, borderWidth: 1, padding: 16, gap: 12 },
});
