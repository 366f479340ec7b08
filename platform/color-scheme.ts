import { requireOptionalNativeModule } from 'expo';
import { Appearance } from 'react-native';

/** Of `expo-navigation-bar`, whose other half this app has no use for. */
type NavigationBar = { setStyle: (buttons: 'light' | 'dark') => Promise<void> };

/** The look of what the phone draws itself: dialogs, date pickers, the keyboard, its own buttons. */
export function setSystemScheme(scheme: 'light' | 'dark'): void {
  Appearance.setColorScheme(scheme);
  // Android chose the buttons' look once, by its own scheme, when it opened the window.
  requireOptionalNativeModule<NavigationBar>('ExpoNavigationBar')
    ?.setStyle(scheme === 'dark' ? 'light' : 'dark')
    .catch(() => {});
}
