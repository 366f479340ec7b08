import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { raios, useCores } from '@/design/theme';

type BarraProps = {
  /** From 0 to 1. */
  fracao: number;
  cor?: string;
  /** Makes it a progress bar by that name; else it is not spoken: the figures stand beside it. */
  rotulo?: string;
  style?: StyleProp<ViewStyle>;
};

/** How much of the whole there is. */
export function Barra({ fracao, cor, rotulo, style }: BarraProps) {
  const { linha, primaria, superficie2 } = useCores();
  // A share of nothing is no number.
  const porcento = Math.round(Math.min(Math.max(fracao || 0, 0), 1) * 100);
  const falada = rotulo
    ? ({
        accessible: true,
        role: 'progressbar',
        'aria-label': rotulo,
        'aria-valuemin': 0,
        'aria-valuemax': 100,
        'aria-valuenow': porcento,
      } as const)
    : { 'aria-hidden': true };
  return (
    <View
      {...falada}
      style={[estilos.trilho, { borderColor: linha, backgroundColor: superficie2 }, style]}
    >
      <View style={[estilos.parte, { width: `${porcento}%`, backgroundColor: cor ?? primaria }]} />
    </View>
  );
}

const estilos = StyleSheet.create({
  trilho: { height: 8, borderWidth: 1, borderRadius: raios.pilula, overflow: 'hidden' },
  parte: { height: '100%', borderRadius: raios.pilula },
});
