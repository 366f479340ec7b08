import type { ComponentProps } from 'react';
import { View, type ViewStyle } from 'react-native';

/** Keeps a browser from scrolling along; the phone doesn't know the first of them. */
const STILL = { touchAction: 'none', userSelect: 'none' } as ViewStyle;

/**
 * What fingers play, such as a slider or a piano: it takes every touch and keeps it from the page
 * around. `onResponderStart` tells of each finger that comes down. Go by a touch's `pageX` and
 * `pageY`: Android measures its other numbers from whatever lies under the finger by then.
 */
export const TouchSurface = ({ style, ...view }: ComponentProps<typeof View>) => (
  <View
    onStartShouldSetResponder={() => true}
    onMoveShouldSetResponder={() => true}
    onResponderTerminationRequest={() => false}
    // By this answer the phone's own scrolling leaves the finger alone.
    onResponderGrant={() => true}
    {...view}
    style={[style, STILL]}
  />
);
