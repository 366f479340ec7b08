import { useRef } from 'react';
import type { GestureResponderEvent, NativeTouchEvent } from 'react-native';

type Gesto = {
  aoEncostar: (toque: NativeTouchEvent) => void;
  aoMover: (toque: NativeTouchEvent) => void;
  aoSoltar?: () => void;
};

/** For a `TouchSurface` that one finger moves: whatever else touches it meanwhile counts for nothing. */
export function useUmDedo({ aoEncostar, aoMover, aoSoltar }: Gesto) {
  const dedo = useRef<string>(undefined);
  const dele = ({ nativeEvent }: GestureResponderEvent) =>
    nativeEvent.changedTouches.find(({ identifier }) => String(identifier) === dedo.current);
  function soltar() {
    dedo.current = undefined;
    aoSoltar?.();
  }
  return {
    onResponderStart({ nativeEvent }: GestureResponderEvent) {
      const [toque] = nativeEvent.changedTouches;
      if (!toque || dedo.current !== undefined) return;
      dedo.current = String(toque.identifier);
      aoEncostar(toque);
    },
    onResponderMove(evento: GestureResponderEvent) {
      const toque = dele(evento);
      if (toque) aoMover(toque);
    },
    onResponderEnd(evento: GestureResponderEvent) {
      if (dele(evento) || evento.nativeEvent.touches.length === 0) soltar();
    },
    // The phone has taken the gesture away, and won't tell of the finger any more.
    onResponderTerminate: soltar,
  };
}
