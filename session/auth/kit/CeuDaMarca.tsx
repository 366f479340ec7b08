/*
 * Paints a sky of the given height: a diagonal gradient, three glows over it and a faint,
 * oversized brand mark that runs past the right edge. It lies absolutely at the top of its parent,
 * is hidden from screen readers and lets touches through. Later shapes cover earlier ones, so the
 * order inside the Svg matters.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';
import { PombaDaMarca } from '@/design/brand';
import { misturarCores } from '@/design/colors';
import { coresClaras } from '@/design/theme';
import { Brilho } from '@/session/auth/kit/Brilho';

/** The sky behind the welcome screen's greeting. */
export function CeuDaMarca({ altura }: { altura: number }) {
  // Prefixes the gradient ids, so that two skies on one page don't pick up each other's gradients.
  const id = useId();
  return (
    <View aria-hidden style={[estilos.ceu, { height: altura }]}>
      <Svg width="100%" height={altura}>
        <Defs>
          <LinearGradient id={`${id}fundo`} x1="0" y1="0" x2="1" y2="1">
            <Stop offset="0" stopColor={inicio} />
            <Stop offset="1" stopColor={fim} />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id}fundo)`} />
        <Brilho id={`${id}a`} cor={primaria} opacidade={0.95} centro={[8, 6]} raios={[85, 60]} />
        <Brilho
          id={`${id}b`}
          cor={identidade}
          opacidade={0.7}
          centro={[100, 38]}
          raios={[70, 45]}
        />
        <Brilho
          id={`${id}c`}
          cor={agoraClaro}
          opacidade={0.35}
          centro={[30, 92]}
          raios={[60, 30]}
        />
      </Svg>
      <PombaDaMarca style={estilos.marca} />
    </View>
  );
}

// The same in both schemes: white can't be read on the dark one's lighter colours.
const { primaria, identidade, agoraClaro } = coresClaras;
/**
 * Mixed once, when the module loads; rendering only reads the results.
 */
const inicio = misturarCores(primaria, 0.62, '#1a0b20');
const fim = misturarCores(identidade, 0.55, '#0b1830');

/**
 * With right at -210 and a width of 460, the mark keeps 250 of its width inside the sky, and
 * overflow hidden cuts off the rest.
 */
const estilos = StyleSheet.create({
  ceu: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  marca: { position: 'absolute', top: 150, right: -210, width: 460, height: 460, opacity: 0.07 },
});
