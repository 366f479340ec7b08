/*
 * Draws a person's months as a strip of small squares in a single SVG, and the legend that
 * explains them. Months are grouped by situation, and each group becomes at most three paths:
 * background, border and symbol. The current month keeps its group's background and symbol but
 * gets a frame of its own, drawn last so that it lies on top.
 */
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useTextos } from '@/design/textos';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import { aparenciaDoMes } from '@/features/finance/mensalidades/aparencia-do-mes';
import type { MesDaPessoa, SituacaoDoMes } from '@/features/finance/registros';
import { ROTULO_DO_MES } from '@/features/finance/regras/mensalidades';

/**
 * In units of the viewBox, as are all coordinates here. A step of 24 with a side of 20 leaves a
 * gap of 4.
 */
const LADO = 20;
const PASSO = 24;

/** Tick, half a disc, exclamation mark and dash, each in a square of its own: the text font lacks two. */
const SIMBOLOS: Partial<Record<SituacaoDoMes, string>> = {
  pago: 'm5.8 10.4l2.9 2.9l5.5 -6',
  parcial: 'm10 5.4a4.6 4.6 0 1 0 .01 0m-.9 1.2v6.8m-1.8 -5.8v4.8',
  aberto: 'm10 5.6v5m0 3.7v.1',
  isento: 'm6.5 10h7',
};

/** A square with round corners, whose border of that width lies inside. */
function quadrado(x: number, borda: number) {
  // A stroke is centred on its path, so the path is moved inwards by half the border. With a
  // border of 2 the corner is 4 and the straight part 10: 1 + 4 + 10 + 4 + 1 gives the full side
  // of 20.
  const canto = 5 - borda / 2;
  const reta = LADO - 10;
  const arco = (paraX: number, paraY: number) => `a${canto} ${canto} 0 0 1 ${paraX} ${paraY}`;
  // Clockwise from the left end of the top edge. Only the start is absolute, so many squares can
  // be joined into one path.
  return `M${x + 5} ${borda / 2}h${reta}${arco(canto, canto)}v${reta}${arco(-canto, canto)}h${-reta}${arco(-canto, -canto)}v${-reta}${arco(canto, -canto)}z`;
}

type FaixaDeMesesProps = {
  meses: readonly Pick<MesDaPessoa, 'mes' | 'situacao'>[];
  /**
   * Left out, no month gets the frame.
   */
  mesAtual?: string;
};

/**
 * A person's months side by side; what they come to is said in words beside them. One drawing, and in it
 * one shape for all months that look alike: a view for each would cost a list of people three times more.
 */
export function FaixaDeMeses({ meses, mesAtual }: FaixaDeMesesProps) {
  const aparencias = aparenciaDoMes[useEsquemaDeCor()];
  const { selecao } = useCores();
  // The last month has no gap after it: twelve months take 12 * 24 - 4 = 284.
  const largura = meses.length * PASSO - (PASSO - LADO);
  const comLugar = meses.map(({ mes, situacao }, indice) => ({ mes, situacao, x: indice * PASSO }));
  const juntos = (quais: typeof comLugar, forma: (x: number) => string) =>
    quais.map(({ x }) => forma(x)).join('');
  // No months would give a width of -4. The return stands below the hooks, which must run on every
  // draw.
  if (meses.length === 0) return null;
  return (
    <View aria-hidden style={[estilos.faixa, { width: largura, aspectRatio: largura / LADO }]}>
      <Svg width="100%" height="100%" viewBox={`0 0 ${largura} ${LADO}`} fill="none">
        {[...new Set(meses.map(({ situacao }) => situacao))].map((situacao) => {
          const destes = comLugar.filter((mes) => mes.situacao === situacao);
          const { fundo, borda, tracejada, simbolo } = aparencias[situacao];
          // The current month has its own frame, and a thin border beneath would show through its
          // dashes.
          const outros = destes.filter(({ mes }) => mes !== mesAtual);
          // A future month has no symbol. The others begin with a relative move, so the M before
          // them places them: at x = 24 the tick starts at 29.8.
          const traco = SIMBOLOS[situacao];
          return [
            fundo ? (
              <Path
                key={`${situacao} fundo`}
                d={juntos(destes, (x) => quadrado(x, 0))}
                fill={fundo}
              />
            ) : null,
            borda && outros.length > 0 ? (
              <Path
                key={`${situacao} borda`}
                d={juntos(outros, (x) => quadrado(x, 1))}
                stroke={borda}
                strokeDasharray={tracejada ? TRACEJADO : undefined}
              />
            ) : null,
            traco ? (
              <Path
                key={`${situacao} simbolo`}
                d={juntos(destes, (x) => `M${x} 0${traco}`)}
                stroke={simbolo}
                strokeWidth={1.8}
                strokeLinecap="round"
                strokeLinejoin="round"
              />
            ) : null,
          ];
        })}
        {comLugar
          .filter(({ mes }) => mes === mesAtual)
          .map(({ x, situacao }) => (
            <Path
              key="atual"
              d={quadrado(x, 2)}
              stroke={selecao}
              strokeWidth={2}
              strokeDasharray={aparencias[situacao].tracejada ? TRACEJADO : undefined}
            />
          ))}
      </Svg>
    </View>
  );
}

const TRACEJADO = [3, 2];

/**
 * In the order shown. Each sample has an empty month and no current one, so none is framed.
 */
const NA_LEGENDA: readonly SituacaoDoMes[] = ['pago', 'parcial', 'aberto', 'isento', 'futuro'];

/** What the marks of the months mean. */
export function Legenda() {
  const { textoSecundario } = useTextos();
  return (
    <View aria-hidden style={estilos.legenda}>
      {NA_LEGENDA.map((situacao) => (
        <View key={situacao} style={estilos.item}>
          <FaixaDeMeses meses={[{ mes: '', situacao }]} />
          <Text style={textoSecundario}>{ROTULO_DO_MES[situacao]}</Text>
        </View>
      ))}
    </View>
  );
}

const estilos = StyleSheet.create({
  faixa: { maxWidth: '100%' },
  legenda: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 6 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
