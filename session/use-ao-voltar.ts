import { useNavigation } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';

/** Runs `fn` each time the member comes back to the screen from another one. */
export function useAoVoltar(fn: () => void) {
  const navigation = useNavigation();
  const voltar = useEffectEvent(fn);
  useEffect(() => {
    let fora = false;
    const sair = navigation.addListener('blur', () => {
      fora = true;
    });
    const entrar = navigation.addListener('focus', () => {
      if (fora) voltar();
      fora = false;
    });
    return () => {
      sair();
      entrar();
    };
  }, [navigation]);
}
