import type { ViewProps } from 'react-native';

type Adjustable = {
  /** What the screen reader calls the two steps. */
  more: string;
  less: string;
  onStep: (direction: 1 | -1) => void;
};

/** For a view of role "slider": lets a screen reader, and in the browser the arrow keys, move it. */
export const adjustable = ({ more, less, onStep }: Adjustable): ViewProps => ({
  accessible: true,
  accessibilityActions: [
    { name: 'increment', label: more },
    { name: 'decrement', label: less },
  ],
  onAccessibilityAction: ({ nativeEvent }) =>
    onStep(nativeEvent.actionName === 'increment' ? 1 : -1),
});
