import { type ReactNode, useEffect, useState } from 'react';

function useUmQuadroDepois<T>(valor: T, antes: T): T {
  const [seguido, setSeguido] = useState(antes);
  useEffect(() => {
    const quadro = requestAnimationFrame(() => setSeguido(valor));
    return () => cancelAnimationFrame(quadro);
  }, [valor]);
  return seguido;
}

/**
 * The value one picture later. What answers the finger or the keyboard shows first; what takes long
 * to draw follows this, and skips what has changed again meanwhile.
 */
export const useNoProximoQuadro = <T extends string | null>(valor: T): T =>
  useUmQuadroDepois(valor, valor);

/**
 * Draws its content one picture after what stands around it. On a cheap phone a full home takes half a
 * second to draw, and what matters right now doesn't wait for the rest.
 */
export const UmQuadroDepois = ({ children }: { children: ReactNode }): ReactNode =>
  useUmQuadroDepois(children, null);
