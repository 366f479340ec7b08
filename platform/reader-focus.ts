import { AccessibilityInfo, type HostInstance } from 'react-native';

/** Lets the screen reader start here, where something has just opened. */
export function comecarALerEm(elemento: HostInstance | null): void {
  if (elemento) AccessibilityInfo.sendAccessibilityEvent(elemento, 'focus');
}
