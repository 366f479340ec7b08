import { createContext, type ReactNode, useState } from 'react';
import { type ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native';

/**
 * How a scrolling page stands, in points. It lives outside the drawing state, so that scrolling
 * redraws nothing but what asks for it.
 */
function criarRolagem(travar: (travada: boolean) => void) {
  const assinantes = new Set<() => void>();
  const medidas = {
    /** Of the part that shows; 0 until the page has been laid out. */
    altura: 0,
    conteudo: 0,
    deslocamento: 0,
  };
  let inicio: View | null = null;
  let pagina: Pick<ScrollView, 'scrollTo' | 'getNativeScrollRef'> | null = null;
  let deixarOAnterior = () => {};

  const topoDoConteudo = () => inicio?.getBoundingClientRect().top ?? 0;
  // Measured, for how far the page has scrolled is told only a moment later.
  const janela = () => pagina?.getNativeScrollRef()?.getBoundingClientRect();

  /** Where an element stands in the content. */
  const lugarDe = (no: View) => no.getBoundingClientRect().top - topoDoConteudo();

  /** Scrolls so that this place of the content stands at the top. */
  const irPara = (y: number, animated = true) => pagina?.scrollTo({ y: Math.max(0, y), animated });

  /** Scrolls on, or back, and tells to which place of the content. */
  function rolar(quanto: number, animated = true): number {
    const lugar = (janela()?.top ?? 0) - topoDoConteudo() + quanto;
    if (quanto !== 0) irPara(lugar, animated);
    return lugar;
  }

  return {
    medidas: medidas as Readonly<typeof medidas>,
    marcarInicio(no: View | null) {
      inicio = no;
    },
    marcarPagina(no: typeof pagina) {
      pagina = no;
    },
    /**
     * How far to scroll for all of an element to show, less than 0 for back. What stands in the first
     * `acima` and the last `abaixo` points of the page doesn't.
     */
    quantoFalta(no: View, acima: number, abaixo: number): number {
      const vista = janela();
      if (!vista) return 0;
      const { top, bottom } = no.getBoundingClientRect();
      const ateOComeco = top - (vista.top + acima);
      const ateOFim = bottom - (vista.bottom - abaixo);
      // Of what is taller than the page, the beginning shows.
      return Math.max(Math.min(ateOFim, ateOComeco), Math.min(0, ateOComeco));
    },
    /**
     * Scrolls along with what an element pushes away by standing there, so that the rest keeps its
     * place on the screen. Not where that would take the element itself out of view, unless
     * `mesmoSemVer` is set. Gives the way back, for when it goes.
     */
    irComQuemVeio(no: View, acima: number, mesmoSemVer = false) {
      const seguinte = no.nextElementSibling;
      const vista = janela();
      if (!seguinte || !vista) return;
      const { top } = no.getBoundingClientRect();
      const empurrou = seguinte.getBoundingClientRect().top - top;
      const aVista = top - (vista.top + acima);
      if (!mesmoSemVer && aVista >= 0 && aVista < empurrou) return;
      rolar(empurrou, false);
      return () => void rolar(-empurrou, false);
    },
    /**
     * Keeps the page from scrolling while fingers play on it: with a second finger Android would crash.
     */
    travar,
    /** The page follows one element at a time: an earlier one would pull it back. */
    seguirSo(deixar: () => void) {
      deixarOAnterior();
      deixarOAnterior = deixar;
    },
    rolar,
    irPara,
    lugarDe,
    medir(novas: Partial<typeof medidas>) {
      Object.assign(medidas, novas);
      if (medidas.altura > 0) for (const fn of [...assinantes]) fn();
    },
    /** `fn` runs in the next frame and after every measure, until the returned operation is called. */
    assinar(fn: () => void) {
      assinantes.add(fn);
      requestAnimationFrame(() => {
        if (medidas.altura === 0 || !assinantes.has(fn)) return;
        // The page tells the height of what has just been drawn only after this frame.
        medidas.conteudo = inicio?.getBoundingClientRect().height || medidas.conteudo;
        fn();
      });
      return () => {
        assinantes.delete(fn);
      };
    },
  };
}

type Rolagem = ReturnType<typeof criarRolagem>;

/** Null outside a page or sheet that scrolls. */
export const RolagemContext = createContext<Rolagem | null>(null);

/** For whoever draws a `ScrollView`: its state, and the properties that keep it. */
export function useRolagem() {
  const [travada, travar] = useState(false);
  const [rolagem] = useState(() => criarRolagem(travar));
  const propriedades: ScrollViewProps = {
    scrollEnabled: !travada,
    scrollEventThrottle: 64,
    onScroll: ({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
      // A browser says of a page that has just gone out of sight that it stands at its top.
      if (layoutMeasurement.height > 0) rolagem.medir({ deslocamento: contentOffset.y });
    },
    onLayout: (e) => rolagem.medir({ altura: e.nativeEvent.layout.height }),
    onContentSizeChange: (_, conteudo) => rolagem.medir({ conteudo }),
  };
  return { rolagem, propriedades };
}

/** Stands around everything inside that `ScrollView`. */
export function ConteudoQueRola({ rolagem, children }: { rolagem: Rolagem; children: ReactNode }) {
  return (
    <RolagemContext.Provider value={rolagem}>
      <View ref={(no) => rolagem.marcarInicio(no)} style={estilos.inicio} />
      {children}
    </RolagemContext.Provider>
  );
}

const estilos = StyleSheet.create({
  // As high as the content.
  inicio: { position: 'absolute', top: 0, bottom: 0, left: 0 },
});
