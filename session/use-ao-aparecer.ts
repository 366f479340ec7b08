import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent, useState } from 'react';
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

/** When the screen came to the front, or the member back to the app with it there. */
export function useNaFrenteDesde(): number {
  const [desde, setDesde] = useState(Date.now);
  useAoAparecer(() => setDesde(Date.now()));
  return desde;
}
