import { createContext, type ReactNode, useState } from 'react';
import { type ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native';

/**
 * How a scrolling page stands, in points. It lives outside the drawing state, so that scrolling
 * redraws nothing but what asks for it.
 */
function criarRolagem() {
  const assinantes = new Set<() => void>();
  const medidas = {
    /** Of the part that shows; 0 until the page has been laid out. */
    altura: 0,
    conteudo: 0,
    deslocamento: 0,
  };
  let inicio: View | null = null;
  let pagina: Pick<ScrollView, 'scrollTo' | 'getNativeScrollRef'> | null = null;

  /** Where an element stands in the content. */
  const lugarDe = (no: View) =>
    no.getBoundingClientRect().top - (inicio?.getBoundingClientRect().top ?? 0);

  /** Scrolls so that this place of the content stands at the top. */
  const irPara = (y: number, animated = true) => pagina?.scrollTo({ y: Math.max(0, y), animated });

  return {
    medidas: medidas as Readonly<typeof medidas>,
    marcarInicio(no: View | null) {
      inicio = no;
    },
    marcarPagina(no: typeof pagina) {
      pagina = no;
    },
    /** Scrolls up to an element, unless it shows below the first `coberto` points of the page. */
    subirAte(no: View, coberto: number) {
      // Measured, for how far the page has scrolled is told only a moment later.
      const topo = pagina?.getNativeScrollRef()?.getBoundingClientRect().top;
      if (topo === undefined || no.getBoundingClientRect().top - topo >= coberto) return;
      irPara(lugarDe(no) - coberto);
    },
    /**
     * Scrolls along with what an element pushes away by standing there, so that the rest keeps its
     * place on the screen. Not where that would take the element itself out of view. Gives the way
     * back, for when it goes.
     */
    irComQuemVeio(no: View, coberto: number) {
      const seguinte = no.nextElementSibling;
      const topo = pagina?.getNativeScrollRef()?.getBoundingClientRect().top;
      if (!seguinte || !inicio || topo === undefined) return;
      const lugar = no.getBoundingClientRect().top;
      const empurrou = seguinte.getBoundingClientRect().top - lugar;
      const aVista = lugar - topo - coberto;
      if (aVista >= 0 && aVista < empurrou) return;
      const ir = (quanto: number) => {
        if (inicio) irPara(topo - inicio.getBoundingClientRect().top + quanto, false);
      };
      ir(empurrou);
      return () => ir(-empurrou);
    },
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

export type Rolagem = ReturnType<typeof criarRolagem>;

/** Null outside a page or sheet that scrolls. */
export const RolagemContext = createContext<Rolagem | null>(null);

/** For whoever draws a `ScrollView`: its state, and the properties that keep it. */
export function useRolagem() {
  const [rolagem] = useState(criarRolagem);
  const propriedades: ScrollViewProps = {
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
