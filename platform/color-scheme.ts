import { Appearance } from 'react-native';

/** The look of what the phone draws itself: dialogs, date pickers, the keyboard. */
export function setSystemScheme(scheme: 'light' | 'dark'): void {
  Appearance.setColorScheme(scheme);
}
