import { createContext, type ReactNode, useContext, useLayoutEffect, useState } from 'react';

/** How something inside a page or sheet gives it its footer; null where there is none around. */
export const RodapeContext = createContext<((rodape: ReactNode) => void) | null>(null);

/** For whoever draws a page or sheet: the footer that it was given, or else the one from inside it. */
export function useRodape(dado: ReactNode) {
  const [deDentro, porRodape] = useState<ReactNode>(null);
  return { rodape: dado ?? deDentro, porRodape };
}

/**
 * Draws its children in the foot of the page or sheet around it, where they stay in view: a form that
 * lies inside keeps its own button and need not hand its values up. One for each page or sheet.
 */
export function NoRodape({ children }: { children: ReactNode }) {
  const porRodape = useContext(RodapeContext);
  useLayoutEffect(() => porRodape?.(children), [porRodape, children]);
  useLayoutEffect(() => () => porRodape?.(null), [porRodape]);
  return porRodape ? null : children;
}
