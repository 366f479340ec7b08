import { useRef, useState } from 'react';
import type { GestureResponderEvent, NativeTouchEvent, View } from 'react-native';
import { placeOf } from '@/platform/place-of';

/** What the fingers on a keyboard hold. `notaEm` finds the note at a place that is 1 wide and 1 high. */
export function useDedos(
  notaEm: (x: number, y: number) => number | undefined,
  tocar: (nota: number) => void,
) {
  const camada = useRef<View>(null);
  const dedos = useRef(new Map<string, number>());
  const [seguradas, setSeguradas] = useState<readonly number[]>([]);
  const mostrar = () => setSeguradas([...dedos.current.values()]);

  function notaSob({ pageX, pageY }: NativeTouchEvent) {
    if (!camada.current) return undefined;
    const { x, y, width, height } = placeOf(camada.current);
    return notaEm((pageX - x) / width, (pageY - y) / height);
  }
  /** Once for each key that a finger comes to; the phone tells of the same movement several times. */
  function seguir({ nativeEvent }: GestureResponderEvent, encostou: boolean) {
    let mudou = false;
    for (const toque of nativeEvent.changedTouches) {
      const nota = notaSob(toque);
      const dedo = String(toque.identifier);
      if (nota === undefined || (!encostou && dedos.current.get(dedo) === nota)) continue;
      dedos.current.set(dedo, nota);
      tocar(nota);
      mudou = true;
    }
    if (mudou) mostrar();
  }
  function soltarTodos() {
    dedos.current.clear();
    mostrar();
  }
  return {
    seguradas,
    toques: {
      ref: camada,
      onResponderStart: (evento: GestureResponderEvent) => seguir(evento, true),
      onResponderMove: (evento: GestureResponderEvent) => seguir(evento, false),
      onResponderEnd({ nativeEvent }: GestureResponderEvent) {
        for (const { identifier } of nativeEvent.changedTouches) {
          dedos.current.delete(String(identifier));
        }
        if (nativeEvent.touches.length === 0) dedos.current.clear();
        mostrar();
      },
      // The phone has taken the gesture away, and won't tell of these fingers any more.
      onResponderTerminate: soltarTodos,
    },
  };
}
