import { useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';
import { aplicarModoDeAudio } from '@/features/music-tools/modo-de-audio';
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

  const alternar = async ({ deezerId, previa }: ResultadoDaBusca) => {
    parar();
    if (!previa || tocando === deezerId) return;
    let desistiu = false;
    silenciar.current = () => {
      desistiu = true;
    };
    setTocando(deezerId);
    // Before the first sound, which would otherwise silence every other app.
    await aplicarModoDeAudio();
    if (!desistiu) silenciar.current = playPreview(previa, parar);
  };
  return { tocando, alternar, parar };
}
