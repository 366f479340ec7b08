import {
  cloneElement,
  createContext,
  type ReactNode,
  type Ref,
  type RefObject,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';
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
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { ConteudoQueRola, RolagemContext, useRolagem } from '@/design/list/rolagem';
import { LIMITE_DO_TITULO, useTextos } from '@/design/textos';
import { raios, theme, tipografia, useCores } from '@/design/theme';
import { CLOSE_ON_DRAG, KeyboardAvoidingView } from '@/platform/keyboard';

/** The room that the member area's bars take: over the page at the top, over it at the bottom. */
export type MemberChromeInsets = { topPadding: number; bottomPadding: number };

/** Null outside the member area. */
export const MemberChromeInsetsContext = createContext<MemberChromeInsets | null>(null);

/** A page counts as near its end when less than this much content remains below, in points. */
const PERTO_DO_FIM = 1600;

/**
 * Inside a `Screen`: runs `fn` each time the page is near its end, as lists load more. While it
 * stays near, every scroll calls again; whoever asks for more keeps its own mark that it has.
 */
export function useAoChegarPertoDoFim(fn: () => void, ativo = true) {
  const rolagem = useContext(RolagemContext);
  const avisar = useEffectEvent(fn);
  useEffect(() => {
    if (!rolagem || !ativo) return;
    return rolagem.assinar(() => {
      const { altura, conteudo, deslocamento } = rolagem.medidas;
      if (conteudo - (deslocamento + altura) < PERTO_DO_FIM) avisar();
    });
  }, [rolagem, ativo]);
}

/**
 * Inside a `Screen`: brings an element into view that stands above what the member sees, such as a
 * notice about something further down.
 */
export function useTrazerDeCima() {
  const { rolagem, coberto } = useTopoDaPagina();
  /** `acima`: what stands above the element and is to be seen with it, in points. */
  return (elemento: View, acima = 0) => rolagem?.subirAte(elemento, coberto + acima);
}

/**
 * Inside a `Screen`: scrolls until an element stands at the top. A search field does so when it is
 * touched: the keyboard would cover all that it finds.
 */
export function useLevarAoTopo() {
  const { rolagem, coberto } = useTopoDaPagina();
  return (elemento: View) => rolagem?.irPara(rolagem.lugarDe(elemento) - coberto);
}

/** `coberto`: how far down the page an element has to stand to be clear of the bar over it. */
function useTopoDaPagina() {
  const rolagem = useContext(RolagemContext);
  const sobOTopo = useContext(MemberChromeInsetsContext)?.topPadding ?? 0;
  return { rolagem, coberto: sobOTopo + RECUO };
}

/**
 * For an element that has news to tell: it comes into view when it stands above what the member sees,
 * each time the news are others. Nothing happens while there are none.
 */
export function useAparecerDeCima(novidade: unknown): RefObject<View | null> {
  const elemento = useRef<View>(null);
  const trazer = useTrazerDeCima();
  const aparecer = useEffectEvent(() => {
    if (elemento.current) trazer(elemento.current);
  });
  useEffect(() => {
    if (novidade) aparecer();
  }, [novidade]);
  return elemento;
}

/**
 * For a notice that comes and goes above what the member has just pressed: the page scrolls along, and
 * the next press doesn't meet something else.
 */
export function useSemEmpurrar(elemento: RefObject<View | null>, existe: boolean) {
  const { rolagem, coberto } = useTopoDaPagina();
  useLayoutEffect(() => {
    if (existe && elemento.current) return rolagem?.irComQuemVeio(elemento.current, coberto);
  }, [rolagem, coberto, elemento, existe]);
}

/**
 * For an element that opens where the member has just pressed something, or has news for whoever
 * did: when its lower part would stand below what shows, the page goes on until all of it is there.
 */
export function useCaberNaVista(novidade: unknown = true): RefObject<View | null> {
  const elemento = useRef<View>(null);
  const { rolagem, lugarParaCaber } = useFimDaPagina();
  const caber = useEffectEvent(() => {
    if (!rolagem || !elemento.current) return;
    const lugar = lugarParaCaber(elemento.current);
    if (lugar > rolagem.medidas.deslocamento) rolagem.irPara(lugar);
  });
  useEffect(() => {
    if (novidade) caber();
  }, [novidade]);
  return elemento;
}

type ErroAVistaProps = { erro: string | undefined; children: ReactNode };

/** Around the last field of a sheet whose button stays in view: what it complains of does so too. */
export const ErroAVista = ({ erro, children }: ErroAVistaProps) => (
  <View ref={useCaberNaVista(erro)}>{children}</View>
);

/**
 * For the element that the member has come for, once it `existe`: the page opens far enough down to
 * show it, also when more appears above it a moment later. Whoever scrolls takes over.
 */
export function useAbrirEm(existe: boolean): RefObject<View | null> {
  const elemento = useRef<View>(null);
  const { rolagem, lugarParaCaber } = useFimDaPagina();
  const lugarDele = useEffectEvent(() => elemento.current && lugarParaCaber(elemento.current));
  useEffect(() => {
    if (!rolagem || !existe) return;
    const { medidas } = rolagem;
    let { deslocamento: parada } = medidas;
    let conteudo = 0;
    // Where the page was last sent, and how many times without its telling that it has come there.
    let destino = parada;
    let mandadas = 0;
    const parar = rolagem.assinar(() => {
      const lugar = lugarDele();
      const moveu = medidas.deslocamento !== parada;
      if (lugar === null || (moveu && mandadas === 0)) return parar();
      // It may come less far, and tells only once of two steps in quick succession.
      if (moveu) mandadas = Math.abs(medidas.deslocamento - destino) < 2 ? 0 : mandadas - 1;
      parada = medidas.deslocamento;
      if (medidas.conteudo === conteudo) return;
      conteudo = medidas.conteudo;
      if (lugar <= parada) return;
      mandadas += 1;
      destino = lugar;
      rolagem.irPara(destino, false);
    });
    return parar;
  }, [rolagem, existe]);
  return elemento;
}

/** `lugarParaCaber`: how far the page has to scroll for all of an element to show. */
function useFimDaPagina() {
  const rolagem = useContext(RolagemContext);
  const sobAsAbas = useContext(MemberChromeInsetsContext)?.bottomPadding ?? 0;
  const lugarParaCaber = (elemento: View) => {
    if (!rolagem) return 0;
    const embaixo = rolagem.lugarDe(elemento) + elemento.getBoundingClientRect().height;
    return embaixo + sobAsAbas + RECUO - rolagem.medidas.altura;
  };
  return { rolagem, lugarParaCaber };
}

function entregar<T>(ref: Ref<T> | undefined, valor: T | null) {
  if (typeof ref === 'function') ref(valor);
  else if (ref) ref.current = valor;
}

const RECUO = 16;

type ScreenProps = {
  children: ReactNode;
  topInset?: boolean;
  bottomInset?: boolean;
  contentStyle?: StyleProp<ViewStyle>;
  scrollRef?: Ref<ScrollView>;
  refreshControl?: ScrollViewProps['refreshControl'];
};

export function Screen({
  children,
  topInset = false,
  bottomInset = true,
  contentStyle,
  scrollRef,
  refreshControl,
}: ScreenProps) {
  const cores = useCores();
  const barras = useContext(MemberChromeInsetsContext);
  const { rolagem, propriedades } = useRolagem();

  const marcarPagina = (pagina: ScrollView | null) => {
    rolagem.marcarPagina(pagina);
    entregar(scrollRef, pagina);
  };

  const bordas: Edge[] = ['left', 'right'];
  if (topInset) bordas.push('top');
  if (bottomInset && !barras) bordas.push('bottom');

  const atrasDoTopo = barras && !topInset ? barras.topPadding : 0;
  const atrasDasAbas = barras && bottomInset ? barras.bottomPadding : 0;
  const fundo = { backgroundColor: cores.fundo };

  return (
    <SafeAreaView edges={bordas} style={[estilos.tela, fundo]}>
      {/* The window keeps its size when the keyboard opens; the page gives way instead. */}
      <KeyboardAvoidingView behavior="padding" automaticOffset style={estilos.tela}>
        <ScrollView
          ref={marcarPagina}
          style={[estilos.tela, fundo]}
          contentContainerStyle={[
            estilos.conteudo,
            barras && { paddingTop: RECUO + atrasDoTopo, paddingBottom: RECUO + atrasDasAbas },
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
          <ConteudoQueRola rolagem={rolagem}>{children}</ConteudoQueRola>
        </ScrollView>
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
  titulo: {
    fontFamily: theme.fonts.displaySemiBold,
    fontSize: tipografia.tamanhos.tituloDeTela,
    lineHeight: 33,
  },
  cartao: { borderRadius: raios.cartaoApp, borderWidth: 1, padding: 16, gap: 12 },
});
