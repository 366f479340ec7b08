import { type ReactNode, useRef } from 'react';
import {
  type GestureResponderEvent,
  Pressable,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { SEM_ESPERA } from '@/design/sem-espera';

type AreaDeToqueProps = {
  /** When the finger comes down. */
  aoEncostar: (evento: GestureResponderEvent) => void;
  children: ReactNode;
  testID: string;
  style: StyleProp<ViewStyle>;
  estiloTocada: StyleProp<ViewStyle>;
};

/** What somebody taps along with a song, to find its tempo. */
export function AreaDeToque({
  aoEncostar,
  children,
  testID,
  style,
  estiloTocada,
}: AreaDeToqueProps) {
  const encostou = useRef(false);
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label="Toque no ritmo da música para descobrir o BPM"
      accessibilityHint="Toque pelo menos duas vezes"
      onPressIn={(evento) => {
        encostou.current = true;
        aoEncostar(evento);
      }}
      // A screen reader's double tap tells of nothing but the press.
      onPress={(evento) => {
        if (!encostou.current) aoEncostar(evento);
        encostou.current = false;
      }}
      {...SEM_ESPERA}
      style={({ pressed }) => [style, pressed && estiloTocada]}
    >
      {children}
    </Pressable>
  );
}
