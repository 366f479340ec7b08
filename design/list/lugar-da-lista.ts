import { type RefObject, useContext, useEffect, useEffectEvent, useRef } from 'react';
import type { Text } from 'react-native';
import { useMostrar } from '@/design/list/a-vista';
import { RolagemContext } from '@/design/list/rolagem';
import { comecarALerEm } from '@/platform/reader-focus';

/**
 * For the title of a view that takes a list's place: the view shows from there, however far down the
 * list stood, and a screen reader goes on from there. `acima`: as `antes` in `useMostrar`.
 */
export function useComecoDaVista(acima = 0): RefObject<Text | null> {
  const titulo = useRef<Text>(null);
  const mostrar = useMostrar();
  const comecar = useEffectEvent(() => {
    const parar = mostrar(titulo.current, { antes: acima });
    comecarALerEm(titulo.current);
    return parar;
  });
  useEffect(() => comecar(), []);
  return titulo;
}

/**
 * Brings back the list to where it stood when another view took its place; not where something new
 * above it is to be seen first.
 */
export function useLugarDaLista(mostrada: boolean, comNovidade = false) {
  const rolagem = useContext(RolagemContext);
  const deixado = useRef<number>(null);
  useEffect(() => {
    if (!rolagem) return;
    if (!mostrada) {
      deixado.current = rolagem.medidas.deslocamento;
      return;
    }
    const lugar = deixado.current;
    deixado.current = null;
    if (lugar !== null && !comNovidade) requestAnimationFrame(() => rolagem.irPara(lugar));
  }, [rolagem, mostrada, comNovidade]);
}
