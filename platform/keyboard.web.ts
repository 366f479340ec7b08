// biome-ignore-all lint/performance/noBarrelFile: a browser makes room for the keyboard by itself, so plain views do.
export { Fragment as KeyboardProvider } from 'react';
export { ScrollView as KeyboardAwareScrollView, View as KeyboardAvoidingView } from 'react-native';

/** Here it would take the focus from a field at any scroll, also at one that the app makes. */
export const CLOSE_ON_DRAG = 'none';
