import { View } from 'react-native';
import type { SwitchRowProps } from './switch-row';

/** The browser's switch is one by itself, and none may stand inside another. */
export const SwitchRow = ({ style, children }: SwitchRowProps) => (
  <View style={style}>{children}</View>
);
