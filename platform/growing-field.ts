import type { TextInputProps } from 'react-native';

/** For a field of several lines that begins with one: the phone's grows by itself. */
export const growingField: TextInputProps = {};
