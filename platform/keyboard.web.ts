// biome-ignore-all lint/performance/noBarrelFile: a browser makes room for the keyboard by itself, so plain views do.
export { Fragment as KeyboardProvider } from 'react';
export { ScrollView as KeyboardAwareScrollView, View as KeyboardAvoidingView } from 'react-native';
