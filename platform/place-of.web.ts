import type { View } from 'react-native';
import type { Place } from './place-of';

/** The page itself never scrolls, only what stands in it. */
export const placeOf = (view: View): Place => view.getBoundingClientRect();
