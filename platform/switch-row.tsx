import type { ReactNode } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';

export type SwitchRowProps = {
  label: string;
  hint?: string;
  on: boolean;
  disabled: boolean;
  onToggle: () => void;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
};

/**
 * A switch with the texts beside it. To the phone's screen reader the whole row is the switch: its
 * label is read once, and found wherever the finger lies.
 */
export function SwitchRow({
  label,
  hint,
  on,
  disabled,
  onToggle,
  style,
  children,
}: SwitchRowProps) {
  return (
    <Pressable
      role="switch"
      aria-label={label}
      accessibilityHint={hint}
      aria-checked={on}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onToggle}
      style={style}
    >
      {children}
    </Pressable>
  );
}
