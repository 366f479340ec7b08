import type { GestureResponderEvent, ViewProps, ViewStyle } from 'react-native';

/**
 * For a view that fingers play, such as a slider or a piano: it takes every touch and keeps it. Give
 * it the style below too, and go by a touch's `pageX` and `pageY`: Android measures its other numbers
 * from whatever lies under the finger by then.
 */
export const touchSurface = (onGrant?: (event: GestureResponderEvent) => void): ViewProps => ({
  onStartShouldSetResponder: () => true,
  onMoveShouldSetResponder: () => true,
  onResponderTerminationRequest: () => false,
  // By this answer the phone's own scrolling leaves the finger alone.
  onResponderGrant: (event) => {
    onGrant?.(event);
    return true;
  },
});

/** Keeps a browser from scrolling along; the phone doesn't know the first of them. */
export const TOUCH_SURFACE = { touchAction: 'none', userSelect: 'none' } as ViewStyle;
