/*
 * Lays three scheme-coloured glows behind the top of a page and fades them into the page's
 * background. The fade is a rectangle drawn last: transparent down to 55% of the height, then
 * growing to the full background colour at the bottom, so no edge shows where the drawing ends.
 * With the default height of 560 it starts at 308.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';
import { useCores } from '@/design/theme';
import { Brilho } from '@/session/auth/kit/Brilho';

/** Soft glows at the top of a page, melting into its background. */
export function FundoDeBoasVindas({ altura = 560 }: { altura?: number }) {
  // One useId per instance keeps the four gradient ids distinct from those of other drawings on
  // the page.
  const id = useId();
  const { fundo, primaria, identidade, agoraClaro } = useCores();
  return (
    <View aria-hidden style={[estilos.fundo, { height: altura }]}>
      <Svg width="100%" height={altura}>
        <Brilho id={`${id}a`} cor={primaria} opacidade={0.3} centro={[12, 8]} raios={[75, 55]} />
        <Brilho id={`${id}b`} cor={identidade} opacidade={0.26} centro={[92, 4]} raios={[70, 50]} />
        <Brilho id={`${id}c`} cor={agoraClaro} opacidade={0.2} centro={[60, 42]} raios={[60, 38]} />
        <Defs>
          <LinearGradient id={`${id}d`} x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0.55" stopColor={fundo} stopOpacity={0} />
            <Stop offset="1" stopColor={fundo} stopOpacity={1} />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id}d)`} />
      </Svg>
    </View>
  );
}

const estilos = StyleSheet.create({
  fundo: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'none' },
});
