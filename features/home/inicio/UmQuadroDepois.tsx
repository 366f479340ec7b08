import { type ReactNode, useEffect, useState } from 'react';

/**
 * Draws its content one frame after what stands around it. On a cheap phone a full home takes half a
 * second to draw, and what matters right now doesn't wait for the rest.
 */
export function UmQuadroDepois({ children }: { children: ReactNode }) {
  const [desenhados, setDesenhados] = useState<ReactNode>(null);
  useEffect(() => {
    const quadro = requestAnimationFrame(() => setDesenhados(children));
    return () => cancelAnimationFrame(quadro);
  }, [children]);
  return desenhados;
}
