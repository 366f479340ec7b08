import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';

/** Keeps a ministry's name readable over any cover. */
export function VeuDaCapa({ cor }: { cor: string }) {
  const tom = (opacidade: number) => corComOpacidade(cor, opacidade);
  return (
    <View style={estilos.veu}>
      <LinearGradient
        colors={[tom(1), tom(0.86), tom(0.25), tom(0)]}
        locations={[0, 0.38, 0.72, 1]}
        start={{ x: 0, y: 0.5 }}
        end={{ x: 1, y: 0.5 }}
        style={StyleSheet.absoluteFill}
      />
      <LinearGradient
        colors={[tom(0.75), tom(0)]}
        locations={[0, 0.55]}
        start={{ x: 0.5, y: 1 }}
        end={{ x: 0.5, y: 0 }}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}

const estilos = StyleSheet.create({
  veu: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
