// biome-ignore-all lint/performance/noBarrelFile: the browser's twin leaves the library out, and with it a quarter of the browser build.
export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  KeyboardProvider,
} from 'react-native-keyboard-controller';

/** `keyboardDismissMode` of a page: whoever begins to scroll has done typing. */
export const CLOSE_ON_DRAG = 'on-drag';
