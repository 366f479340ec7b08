import {
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { RolagemContext } from '@/design/list/rolagem';
import { MemberChromeInsetsContext, RECUO } from '@/design/screen';

/** The page or sheet around an element, and how much of it the member area's bars take at each end. */
function usePagina() {
  const rolagem = useContext(RolagemContext);
  const barras = useContext(MemberChromeInsetsContext);
  const acima = RECUO + (barras?.topPadding ?? 0);
  const abaixo = RECUO + (barras?.bottomPadding ?? 0);
  return { rolagem, acima, abaixo };
}

/**
 * A page takes its new height only a moment after something has opened in it: a long list measures its
 * rows first, and the keyboard needs a while to come up.
 */
const ASSENTA_EM_MS = 500;

type Mostrar = {
  /** What stands above the element, and below it, and is to be seen with it, in points. */
  antes?: number;
  depois?: number;
  /** Not back to what lies above the visible part. */
  soAdiante?: boolean;
};

/**
 * Scrolls as little as it takes for all of an element to show, and goes on following it until the page
 * has settled. Gives the end of that, for when the element goes.
 */
export function useMostrar() {
  const { rolagem, acima, abaixo } = usePagina();
  return (elemento: View | null, { antes = 0, depois = 0, soAdiante = false }: Mostrar = {}) => {
    if (!elemento || !rolagem) return;
    const { medidas } = rolagem;
    let alturas = '';
    const parar = rolagem.assinar(mostrar);
    rolagem.seguirSo(parar);
    const fim = setTimeout(parar, ASSENTA_EM_MS);
    function mostrar() {
      const agora = `${medidas.altura} ${medidas.conteudo}`;
      if (!elemento || !rolagem || agora === alturas) return;
      alturas = agora;
      const falta = rolagem.quantoFalta(elemento, acima + antes, abaixo + depois);
      if (falta > 0 || !soAdiante) rolagem.rolar(falta);
    }
    mostrar();
    return () => {
      clearTimeout(fim);
      parar();
    };
  };
}

/**
 * For an element that has news to tell, or that opens where the member has just pressed something: all
 * of it shows, each time the news are others. Nothing happens while there are none.
 */
export function useAVista(novidade: unknown, soAdiante = false): RefObject<View | null> {
  const elemento = useRef<View>(null);
  const mostrar = useMostrar();
  const aparecer = useEffectEvent(() => mostrar(elemento.current, { soAdiante }));
  useEffect(() => (novidade ? aparecer() : undefined), [novidade]);
  return elemento;
}

type AVistaProps = {
  /** What it answers to, such as the day that was pressed or what is wrong. */
  novidade: unknown;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Around what answers to something that is pressed elsewhere on the page, and may lie behind the tab bar. */
export const AVista = ({ novidade, ...resto }: AVistaProps) => (
  <View ref={useAVista(novidade)} {...resto} />
);

/**
 * For a notice that comes and goes beside what the member has just pressed. One that stands below it is
 * brought into view. One that stands above, perhaps far above, isn't: what worked shows where it was
 * pressed, and the page scrolls along, so that the next press doesn't meet something else. What failed
 * shows nowhere else, so its notice is brought into view from anywhere.
 */
export function useLugarDoAviso(
  existe: boolean,
  novidade: unknown,
  falhou: boolean,
): RefObject<View | null> {
  const aviso = useAVista(novidade, !falhou);
  const { rolagem, acima } = usePagina();
  useLayoutEffect(() => {
    if (existe && aviso.current) return rolagem?.irComQuemVeio(aviso.current, acima);
  }, [rolagem, acima, aviso, existe]);
  return aviso;
}

/**
 * For what is read apart and may come in late, above something that the member has in hand: the page
 * moves along, and no button slips away from under the finger. What is there with the first drawing, or
 * goes again, moves nothing.
 */
export function useChegarSemEmpurrar(existe: boolean): RefObject<View | null> {
  const elemento = useRef<View>(null);
  const { rolagem, acima } = usePagina();
  const jaDesenhou = useRef(false);
  const chegar = useEffectEvent(() => {
    if (elemento.current) rolagem?.irComQuemVeio(elemento.current, acima, true);
  });
  useLayoutEffect(() => {
    if (existe && jaDesenhou.current) chegar();
    jaDesenhou.current = true;
  }, [existe]);
  return elemento;
}

/**
 * Scrolls until an element stands at the top. A search field does so when it is touched: the keyboard
 * would cover all that it finds.
 */
export function useLevarAoTopo() {
  const { rolagem, acima } = usePagina();
  return (elemento: View) => rolagem?.irPara(rolagem.lugarDe(elemento) - acima);
}

/**
 * For the element that the member has come for, once it `existe`: the page opens far enough down to
 * show it, also when more appears above it a moment later. Whoever scrolls takes over.
 */
export function useAbrirEm(existe: boolean): RefObject<View | null> {
  const elemento = useRef<View>(null);
  const { rolagem, acima, abaixo } = usePagina();
  const quantoFalta = useEffectEvent(
    () => elemento.current && rolagem?.quantoFalta(elemento.current, acima, abaixo),
  );
  useEffect(() => {
    if (!rolagem || !existe) return;
    const { medidas } = rolagem;
    let { deslocamento: parada } = medidas;
    let conteudo = 0;
    // Where the page was last sent, and how many times without its telling that it has come there.
    let destino = parada;
    let mandadas = 0;
    const parar = rolagem.assinar(() => {
      const falta = quantoFalta();
      const moveu = medidas.deslocamento !== parada;
      if (typeof falta !== 'number' || (moveu && mandadas === 0)) return parar();
      // It may come less far, and tells only once of two steps in quick succession.
      if (moveu) mandadas = Math.abs(medidas.deslocamento - destino) < 2 ? 0 : mandadas - 1;
      parada = medidas.deslocamento;
      if (medidas.conteudo === conteudo) return;
      conteudo = medidas.conteudo;
      if (falta <= 0) return;
      mandadas += 1;
      destino = rolagem.rolar(falta, false);
    });
    return parar;
  }, [rolagem, existe]);
  return elemento;
}

/** A page counts as near its end when less than this much content remains below, in points. */
const PERTO_DO_FIM = 1600;

/**
 * Runs `fn` each time the page is near its end, as lists load more. While it stays near, every scroll
 * calls again; whoever asks for more keeps its own mark that it has.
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
