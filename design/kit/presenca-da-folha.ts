import { createContext, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Animated, Easing, Keyboard, type LayoutChangeEvent } from 'react-native';
import { useReduceMotion } from '@/design/motion';
import { movimento } from '@/design/theme';
import { ownDialogOpened } from '@/platform/own-dialogs';

/** What is to be done as soon as the member closes the sheet around. */
export const AoFecharContext = createContext<Set<() => void> | null>(null);

/**
 * Keeps a sheet on screen until it has slid away, and says once that it has gone: after the
 * drawing without it, so that whatever follows finds the screen free.
 */
export function usePresencaDaFolha(aberta: boolean, aoTerminarDeFechar?: () => void) {
  const semMovimento = useReduceMotion();
  const [visivel, setVisivel] = useState(aberta);
  const [movimentoDaFolha] = useState(criarMovimento);
  const { progresso } = movimentoDaFolha;
  if (aberta && !visivel) setVisivel(true);

  // Stops before its parts leave the screen, as every animation here.
  useLayoutEffect(() => {
    if (!visivel) return;
    if (!aberta) Keyboard.dismiss();
    const destino = aberta ? 1 : 0;
    let vale = true;
    const chegar = () => {
      if (vale && !aberta) setVisivel(false);
    };
    if (semMovimento) {
      progresso.setValue(destino);
      chegar();
      return;
    }
    const deslize = Animated.timing(progresso, {
      toValue: destino,
      duration: aberta ? movimento.folha : movimento.padrao,
      easing: aberta ? Easing.out(Easing.cubic) : Easing.in(Easing.quad),
      useNativeDriver: true,
    });
    deslize.start(chegar);
    return () => {
      vale = false;
      deslize.stop();
    };
  }, [aberta, visivel, semMovimento, progresso]);

  useEffect(() => (visivel ? ownDialogOpened() : undefined), [visivel]);

  const avisar = useEffectEvent(() => aoTerminarDeFechar?.());
  const estavaVisivel = useRef(visivel);
  useEffect(() => {
    if (estavaVisivel.current && !visivel) avisar();
    estavaVisivel.current = visivel;
  }, [visivel]);

  return { visivel, ...movimentoDaFolha };
}

function criarMovimento() {
  const progresso = new Animated.Value(0);
  // Until the panel has been measured, far enough to be out of sight.
  const altura = new Animated.Value(2000);
  return {
    /** 0 gone, 1 in place. */
    progresso,
    deslocamento: Animated.multiply(altura, Animated.subtract(1, progresso)),
    medir: (evento: LayoutChangeEvent) => altura.setValue(evento.nativeEvent.layout.height),
  };
}
