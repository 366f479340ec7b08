import { useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';
import type { ResultadoDaBusca } from '@/features/repertoire/editor/busca-online';
import { playPreview } from '@/platform/preview';

/** Listening to what a search has found, one recording at a time and only on this screen. */
export function usePrevia() {
  const [tocando, setTocando] = useState<number | null>(null);
  const silenciar = useRef<(() => void) | null>(null);

  const parar = useCallback(() => {
    silenciar.current?.();
    silenciar.current = null;
    setTocando(null);
  }, []);
  useFocusEffect(useCallback(() => parar, [parar]));

  const alternar = ({ deezerId, previa }: ResultadoDaBusca) => {
    parar();
    if (!previa || tocando === deezerId) return;
    setTocando(deezerId);
    silenciar.current = playPreview(previa, parar);
  };
  return { tocando, alternar, parar };
}
