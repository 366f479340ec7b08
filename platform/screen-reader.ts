/*
 * Starts with false, then asks for the present state and follows its changes until the component
 * unmounts.
 */
import { useEffect, useState } from 'react';
import { AccessibilityInfo } from 'react-native';

/** Whether somebody has the screen read aloud. */
export function useScreenReader(): boolean {
  const [on, setOn] = useState(false);
  useEffect(() => {
    // The answer to the question below may arrive after an event and be older than it, so it is
    // dropped once an event has set the state.
    let changed = false;
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', (value) => {
      changed = true;
      setOn(value);
    });
    AccessibilityInfo.isScreenReaderEnabled().then(
      (value) => {
        if (!changed) setOn(value);
      },
      () => {},
    );
    return () => subscription.remove();
  }, []);
  return on;
}
