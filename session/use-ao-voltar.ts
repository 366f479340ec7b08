import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useEffect, useRef } from 'react';

/**
 * Runs `fn` each time the member comes back to the screen from another one. The router's own
 * `useNavigation` would draw the screen anew with every change of the address.
 */
export function useAoVoltar(fn: () => void): void {
  const voltou = useRef(fn);
  useEffect(() => {
    voltou.current = fn;
  });
  const foiEmbora = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (foiEmbora.current) voltou.current();
      foiEmbora.current = false;
      return () => {
        foiEmbora.current = true;
      };
    }, []),
  );
}
