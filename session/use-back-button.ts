import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent } from 'react';
import { onBackButton } from '@/platform/back-button';

/**
 * For a step inside a screen: the phone's back button does what "Voltar" does there, instead of
 * leaving the screen. Without an answer it leaves.
 */
export function useBackButton(answer: (() => void) | undefined) {
  const naFrente = useIsFocused();
  const responde = answer !== undefined;
  const responder = useEffectEvent(() => answer?.());
  useEffect(() => {
    if (naFrente && responde) return onBackButton(() => responder());
  }, [naFrente, responde]);
}
