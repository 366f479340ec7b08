/*
 * Lays the tabs in a sideways scrolling row and keeps the active one in view. The tabs report
 * their widths into a store outside React's state, and from these, the bar's own width and the
 * scrolled distance a target is worked out whenever the choice or a size changes. The same scroll
 * position drives the fading ends on the native side. Choosing a tab just calls `onSelect`; the
 * bar moves once the new `activeId` comes back.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useRef, useState } from 'react';
import {
  Animated,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  StyleSheet,
  View,
} from 'react-native';
import { corComOpacidade, coresDoSegmento } from '@/design/colors';
import { triggerSelectionHaptic } from '@/design/haptic';
import { ChevronRight } from '@/design/icons';
import { useReduceMotion } from '@/design/motion';
import { raios, useCores } from '@/design/theme';
import { MinistryTab, type MinistryTabBarItem } from '@/features/ministry-shell/abas/MinistryTab';
import { alvoDaRolagem, MARGEM_DAS_ABAS } from '@/features/ministry-shell/abas/tab-scroll';
import type { MinistryTabId } from '@/features/ministry-shell/context';

/**
 * The order of `tabs` is the order on screen, and the scroll target is added up from it. With a
 * null `activeId` no tab is marked and the bar stays where it is.
 */
type MinistryTabBarProps = {
  tabs: readonly MinistryTabBarItem[];
  activeId: MinistryTabId | null;
  accessibilityLabel: string;
  onSelect: (id: MinistryTabId) => void;
};

/** Where the bar and its tabs are. None of it is drawn, so none of it is state. */
function criarMedidas() {
  // The position is held twice: `x` is moved by the native side and drives the fading ends, while
  // `deslocamento` is the plain number that `alvo` can read at once.
  const x = new Animated.Value(0);
  const larguras = new Map<string, number>();
  let deslocamento = 0;
  return {
    x,
    larguras,
    aoRolar: Animated.event([{ nativeEvent: { contentOffset: { x } } }], {
      useNativeDriver: true,
      // The listener runs in JavaScript beside the native update and does nothing but keep the
      // number.
      listener: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        deslocamento = nativeEvent.contentOffset.x;
      },
    }),
    /** `ordem`: the tabs from the first to the wanted one. */
    alvo: (ordem: string, largura: number, maximo: number) => {
      // Added up, for a browser doesn't tell when a tab is only pushed aside by a new one.
      const medidas = ordem.split(' ').map((id) => larguras.get(id));
      // Takes the wanted tab's own width off the end, which leaves the widths of those before it.
      const width = medidas.pop();
      // Nothing to aim at while the bar or the wanted tab is unmeasured. An empty `ordem` ends
      // here too, for it splits into one empty id that has no width.
      if (width === undefined || largura === 0) return;
      // With tabs of 80 and 100 before the wanted one, x is 4 + (80 + 2) + (100 + 2) = 188. An
      // earlier tab not yet measured counts as 0 wide.
      const x = medidas.reduce<number>((soma, antes = 0) => soma + antes + ESPACO, RECUO);
      return alvoDaRolagem({ x, width }, deslocamento, largura, maximo);
    },
  };
}

/**
 * The padding and the gap of the row, used both by its style and by the sum in `alvo`. The two
 * must agree, or the target drifts further off with each tab.
 */
const RECUO = 4;
const ESPACO = 2;

/**
 * Compared with undefined, for 0 is a real target: the start of the bar.
 */
function rolar(lista: ScrollView | null, x: number | undefined, animated: boolean) {
  if (x !== undefined) lista?.scrollTo({ x, animated });
}

/** The sections of a ministry, in a bar that scrolls sideways. */
export function MinistryTabBar({
  tabs,
  activeId,
  accessibilityLabel,
  onSelect,
}: MinistryTabBarProps) {
  const { trilho } = coresDoSegmento(useCores());
  const semMovimento = useReduceMotion();
  const lista = useRef<ScrollView>(null);
  // Made once and kept for the life of the bar. A new width or position in it draws nothing.
  const [medidas] = useState(criarMedidas);
  const [largura, setLargura] = useState(0);
  const [conteudo, setConteudo] = useState(0);
  // How far the row can scroll: 800 of content in a bar of 300 gives 500. Rounded, so that content
  // a fraction of a pixel too wide counts as fitting and shows no fading ends.
  const maximo = Math.max(0, Math.round(conteudo - largura));
  // The ids up to and including the active one, such as "a b" for b in a, b, c. As a string it is
  // compared by value, so new labels or counts alone don't run the effect again. Without an active
  // tab the slice is empty. An id must not contain a space.
  const ateAAtiva = tabs
    .slice(0, tabs.findIndex(({ id }) => id === activeId) + 1)
    .map(({ id }) => id)
    .join(' ');

  // Follows a new choice, a tab put in or taken out before the active one, and a new size. On the
  // first draw the widths may still be missing; `aoMedir` then does the scrolling.
  useEffect(() => {
    rolar(lista.current, medidas.alvo(ateAAtiva, largura, maximo), !semMovimento);
  }, [medidas, ateAAtiva, semMovimento, largura, maximo]);

  // A tap on the open tab gives neither a haptic nor a call.
  function escolher(id: MinistryTabId) {
    if (id === activeId) return;
    triggerSelectionHaptic();
    onSelect(id);
  }

  // This outer view gives the visible width. The start's fade grows from 0 to 1 over the first 36
  // scrolled; with a `maximo` of 500 the end's goes from 1 to 0 between 464 and 500.
  return (
    <View
      onLayout={({ nativeEvent }) => setLargura(nativeEvent.layout.width)}
      style={[estilos.trilho, { backgroundColor: trilho }]}
    >
      <Animated.ScrollView
        ref={lista}
        horizontal
        showsHorizontalScrollIndicator={false}
        role="tablist"
        aria-label={accessibilityLabel}
        scrollEventThrottle={16}
        onScroll={medidas.aoRolar}
        onContentSizeChange={setConteudo}
        contentContainerStyle={estilos.fila}
      >
        {tabs.map((tab) => (
          <MinistryTab
            key={tab.id}
            tab={tab}
            selecionada={tab.id === activeId}
            aoTocar={() => escolher(tab.id)}
            aoMedir={({ width }) => {
              // Stored first, since `alvo` reads the width from the map.
              medidas.larguras.set(tab.id, width);
              // The active tab was just laid out, so the bar is put right without animation.
              if (tab.id === activeId) {
                rolar(lista.current, medidas.alvo(ateAAtiva, largura, maximo), false);
              }
            }}
          />
        ))}
      </Animated.ScrollView>
      {maximo > 0 ? (
        <>
          <BordaQueSome
            lado="inicio"
            cor={trilho}
            opacity={medidas.x.interpolate({
              inputRange: [0, MARGEM_DAS_ABAS],
              outputRange: [0, 1],
              extrapolate: 'clamp',
            })}
          />
          <BordaQueSome
            lado="fim"
            cor={trilho}
            opacity={medidas.x.interpolate({
              inputRange: [Math.max(0, maximo - MARGEM_DAS_ABAS), maximo],
              outputRange: [1, 0],
              extrapolate: 'clamp',
            })}
          />
        </>
      ) : null}
    </View>
  );
}

/**
 * `cor` must be the bar's own colour, for the end hides the tabs by blending into it.
 */
type BordaQueSomeProps = {
  lado: 'inicio' | 'fim';
  cor: string;
  opacity: Animated.AnimatedInterpolation<number>;
};

/** Shows at an end beyond which there are more tabs. */
function BordaQueSome({ lado, cor, opacity }: BordaQueSomeProps) {
  // The last stop is the same colour at no opacity, so the fade keeps its hue. At the end the
  // colour stays solid for half of the 36, to give the arrow a ground; at the start it fades from
  // the very edge.
  const cores = [cor, cor, corComOpacidade(cor, 0)] as const;
  const { texto } = useCores();
  return (
    <Animated.View
      aria-hidden
      style={[estilos.borda, lado === 'inicio' ? estilos.noInicio : estilos.noFim, { opacity }]}
    >
      <LinearGradient
        colors={cores}
        locations={[0, lado === 'fim' ? 0.5 : 0, 1]}
        start={{ x: lado === 'inicio' ? 0 : 1, y: 0.5 }}
        end={{ x: lado === 'inicio' ? 1 : 0, y: 0.5 }}
        style={StyleSheet.absoluteFill}
      />
      {/* Where a tab ends just there, nothing else says that the bar goes on. */}
      {lado === 'fim' ? (
        <View>
          <ChevronRight size={16} color={texto} />
        </View>
      ) : null}
    </Animated.View>
  );
}

/**
 * `minWidth: '100%'` gives few tabs the whole bar to grow into. The fading ends lie over the tabs,
 * and `pointerEvents: 'none'` lets a tap through to them.
 */
const estilos = StyleSheet.create({
  trilho: { flexGrow: 0, flexShrink: 0, borderRadius: raios.pilula, overflow: 'hidden' },
  fila: { flexDirection: 'row', gap: ESPACO, minWidth: '100%', padding: RECUO },
  borda: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    justifyContent: 'center',
    alignItems: 'flex-end',
    paddingRight: 4,
    width: MARGEM_DAS_ABAS,
    pointerEvents: 'none',
  },
  noInicio: { left: 0 },
  noFim: { right: 0 },
});
