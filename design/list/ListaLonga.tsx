import {
  Fragment,
  memo,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
} from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import {
  calcularTopos,
  diferem,
  juntarAlturas,
  linhaEm,
  ocuparLugares,
  SEM_MEDIDAS,
} from '@/design/list/lugares';
import { RolagemContext } from '@/design/list/rolagem';

type ListaLongaProps<T> = {
  itens: readonly T[];
  /** Tells the items apart, as React's `key` does. */
  chave: (item: T) => string;
  /** Draws one row. It is drawn anew for another item, so what it shows must come from the item. */
  linha: (item: T, indice: number) => ReactNode;
  /**
   * Its rows keep nothing of their own (no text being typed, no open question). One that scrolls away
   * then hands its views over to one that comes, which is quicker.
   */
  semEstado?: boolean;
  /** Room between two rows. */
  intervalo?: number;
  /** The key of one item. `alvoRef` measures as its row does, also while that is too far away to exist. */
  alvo?: string;
  alvoRef?: RefObject<View | null>;
};

/**
 * Rows by the hundreds or thousands, of which only those near the visible part exist. It stands
 * anywhere inside a `Screen` or a `Folha`, beside anything else, as often as needed:
 *
 *     <Cartao>
 *       <ListaLonga
 *         itens={pessoas}
 *         chave={(pessoa) => pessoa.id}
 *         linha={(pessoa, i) => <Linha primeira={i === 0} titulo={pessoa.nome} />}
 *       />
 *     </Cartao>
 *
 * A row that scrolls away is gone, with what was typed into it: keep that outside, with the item's id.
 * Rows may differ in height. Wrap a heavy row in `memo`. For some thirty rows or fewer a plain `map`
 * does.
 */
export function ListaLonga<T>({
  itens,
  chave,
  linha,
  semEstado = false,
  intervalo = 0,
  alvo,
  alvoRef,
}: ListaLongaProps<T>) {
  const rolagem = useContext(RolagemContext);
  const caixa = useRef<View>(null);
  const [lugares, setLugares] = useState(PRIMEIRAS);
  const [alturas, setAlturas] = useState(SEM_MEDIDAS);
  const [, medirDeNovo] = useReducer((vezes: number) => vezes + 1, 0);
  // Whoever opens the page waits for the rows that show; those around them come one picture later.
  const folga = useRef(0);

  // Lines break elsewhere on another width or with other letters.
  const { width, fontScale } = useWindowDimensions();
  const folha = `${width} ${fontScale}`;
  const [medidaPara, setMedidaPara] = useState(folha);
  if (medidaPara !== folha) {
    setMedidaPara(folha);
    setAlturas(SEM_MEDIDAS);
  }

  const chaves = itens.map(chave);
  const topos = calcularTopos(chaves, alturas, intervalo);
  const indiceDoAlvo = alvo === undefined ? -1 : chaves.indexOf(alvo);
  const lugarDe = (indice: number) => {
    const top = topos[indice] ?? 0;
    return { top, height: (topos[indice + 1] ?? 0) - top - intervalo };
  };
  const desenhar = (indice: number) => {
    const item = itens[indice];
    if (item === undefined) return null;
    return <Fragment key={semEstado ? '' : chave(item)}>{linha(item, indice)}</Fragment>;
  };
  const mostradas = rolagem
    ? lugares.filter((indice) => indice < itens.length)
    : itens.map((_, indice) => indice);

  const medir = useEffectEvent(() => {
    const medidas = new Map<string, number>();
    const nos = caixa.current?.children ?? [];
    mostradas.forEach((indice, lugar) => {
      const altura = nos[lugar]?.getBoundingClientRect().height;
      const dona = chaves[indice];
      // A page that is out of sight has no height.
      if (altura && dona !== undefined) medidas.set(dona, altura);
    });
    setAlturas((antes) => juntarAlturas(antes, medidas));
  });

  const acompanhar = useEffectEvent(() => {
    const no = caixa.current;
    // Before the first rows are measured, a guess would draw far too many of tall ones.
    if (!no || !rolagem || rolagem.medidas.altura === 0 || alturas.comum === 0) return;
    const visivel = rolagem.medidas.deslocamento - rolagem.lugarDe(no);
    const de = linhaEm(topos, visivel - folga.current);
    const ate = linhaEm(topos, visivel + rolagem.medidas.altura + folga.current);
    setLugares((antes) => ocuparLugares(antes, { de, ate, total: itens.length }));
  });

  // Before the rows show, so that nobody sees them move to their places.
  useLayoutEffect(() => {
    medir();
    acompanhar();
  });
  useEffect(
    () =>
      rolagem?.assinar(() => {
        folga.current = FOLGA;
        acompanhar();
      }),
    [rolagem],
  );

  return (
    <View ref={caixa} style={{ height: Math.max(0, (topos.at(-1) ?? 0) - intervalo) }}>
      {mostradas.map((indice, lugar) => (
        <Lugar
          // biome-ignore lint/suspicious/noArrayIndexKey: a place stays while its rows change.
          key={lugar}
          indice={indice}
          topo={lugarDe(indice).top}
          altura={lugarDe(indice).height}
          desenhar={desenhar}
          aoMudarDeAltura={medirDeNovo}
        />
      ))}
      {/* After the rows, which are measured by their order. */}
      {indiceDoAlvo >= 0 ? (
        <View ref={alvoRef} style={[estilos.lugar, estilos.alvo, lugarDe(indiceDoAlvo)]} />
      ) : null}
    </View>
  );
}

/** Drawn above and below the visible part, in points: what a flick passes between two frames. */
const FOLGA = 800;

/** What shows first, until the page has been laid out. */
const PRIMEIRAS: readonly number[] = Array.from({ length: 8 }, (_, indice) => indice);

type LugarProps = {
  indice: number;
  topo: number;
  altura: number;
  desenhar: (indice: number) => ReactNode;
  aoMudarDeAltura: () => void;
};

const Lugar = memo(function Lugar({ indice, topo, altura, desenhar, aoMudarDeAltura }: LugarProps) {
  /** The height that the last layout event told, and of which row. */
  const dita = useRef({ indice: -1, altura: 0 });
  const medirOutraVez = useEffectEvent(aoMudarDeAltura);
  useEffect(() => {
    if (dita.current.indice !== indice || !diferem(dita.current.altura, altura)) return;
    // The row was measured at this height, and may have left it again before an event could tell.
    const quadro = requestAnimationFrame(() => medirOutraVez());
    return () => cancelAnimationFrame(quadro);
  }, [indice, altura]);
  return (
    <View
      onLayout={({ nativeEvent }) => {
        dita.current = { indice, altura: nativeEvent.layout.height };
        if (diferem(nativeEvent.layout.height, altura)) aoMudarDeAltura();
      }}
      // Not moved by a transform: the phone's screen reader goes by where a view is laid out.
      style={[estilos.lugar, { top: topo }]}
    >
      {desenhar(indice)}
    </View>
  );
});

const estilos = StyleSheet.create({
  lugar: { position: 'absolute', left: 0, right: 0 },
  alvo: { pointerEvents: 'none' },
});
