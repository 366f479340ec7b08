import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { segurarSom } from '@/features/music-tools/som-das-ferramentas';
import { appActivity, onAppActivity } from '@/platform/app-activity';

/** Keeps the tools' sound running while the caller's screen is in front of the member. */
export function useSomAcordado(): void {
  useFocusEffect(
    useCallback(() => {
      let soltar = appActivity() === 'active' ? segurarSom() : () => {};
      const deixarDeOuvir = onAppActivity((estado) => {
        soltar();
        if (estado === 'active') soltar = segurarSom();
      });
      return () => {
        deixarDeOuvir();
        soltar();
      };
    }, []),
  );
}
