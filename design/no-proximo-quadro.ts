import { useEffect, useState } from 'react';

/**
 * The value one picture later. What answers the finger or the keyboard shows first; what takes long
 * to draw follows this, and skips what has changed again meanwhile.
 */
export function useNoProximoQuadro<T extends string | null>(valor: T): T {
  const [seguido, setSeguido] = useState(valor);
  useEffect(() => {
    const quadro = requestAnimationFrame(() => setSeguido(valor));
    return () => cancelAnimationFrame(quadro);
  }, [valor]);
  return seguido;
}
