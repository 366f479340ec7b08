import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent } from 'react';
import { appActivity, onAppActivity } from '@/platform/app-activity';

/**
 * For a screen that lives on while others are in front of it: runs `fn` each time it comes to the
 * front, the first time included, and each time the member comes back to the app and finds it there.
 */
export function useAoAparecer(fn: () => void): void {
  const naFrente = useIsFocused();
  const voltou = useEffectEvent(fn);
  useEffect(() => {
    if (!naFrente) return;
    const seEmUso = () => {
      if (appActivity() === 'active') voltou();
    };
    seEmUso();
    return onAppActivity(seEmUso);
  }, [naFrente]);
}
