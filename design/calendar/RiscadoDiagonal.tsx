import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useCores, useEsquemaDeCor } from '@/design/theme';

let riscos = '';
for (let x = -42; x <= 42; x += 7) riscos += `M${x} 40L${x + 40} 0`;

/** The hatch of a day on which somebody is away; `lado` is the piece of it that is shown. */
export function RiscadoDiagonal({ lado = 40 }: { lado?: number }) {
  const { alerta } = useCores();
  const opacidade = useEsquemaDeCor() === 'dark' ? 0.55 : 0.38;
  return (
    <View aria-hidden style={[StyleSheet.absoluteFill, estilos.semToque]}>
      <Svg
        width="100%"
        height="100%"
        viewBox={`0 0 ${lado} ${lado}`}
        preserveAspectRatio="xMidYMid slice"
      >
        <Path d={riscos} stroke={alerta} strokeWidth={2.5} strokeOpacity={opacidade} fill="none" />
      </Svg>
    </View>
  );
}

const estilos = StyleSheet.create({
  semToque: { pointerEvents: 'none' },
});
