import { useNavigation } from 'expo-router';
import type { NavigationProp, NavigationState, ParamListBase } from 'expo-router/react-navigation';
import { useEffect, useState } from 'react';

/** In the browser, and after some gestures, nobody says that a screen has finished opening. */
const ESPERA_MAXIMA_DA_TRANSICAO = 450;

type Pilha = NavigationProp<
  ParamListBase,
  string,
  undefined,
  NavigationState,
  object,
  { transitionEnd: { data: { closing: boolean } | undefined } }
>;

/** False while the screen is still sliding in: what is heavy waits, so that the phone can draw that. */
export function useDepoisDaTransicao(): boolean {
  const navegacao = useNavigation<Pilha>();
  const [terminou, setTerminou] = useState(false);
  useEffect(() => {
    if (terminou) return;
    const prazo = setTimeout(() => setTerminou(true), ESPERA_MAXIMA_DA_TRANSICAO);
    const parar = navegacao.addListener('transitionEnd', ({ data }) => {
      if (!data?.closing) setTerminou(true);
    });
    return () => {
      clearTimeout(prazo);
      parar();
    };
  }, [navegacao, terminou]);
  return terminou;
}
