import type { View } from 'react-native';

export type Place = { x: number; y: number; width: number; height: number };

/** Where a view lies, in the numbers that a touch's `pageX` and `pageY` count in. */
export function placeOf(view: View): Place {
  let place = { x: 0, y: 0, width: 0, height: 0 };
  // The phone answers at once. Its `getBoundingClientRect` leaves out the status bar.
  view.measure((_x, _y, width, height, x, y) => {
    place = { x, y, width, height };
  });
  return place;
}
