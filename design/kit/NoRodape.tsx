import { createContext, type ReactNode, useContext, useId, useLayoutEffect, useState } from 'react';

type Rodape = { quem: string; conteudo: ReactNode };

/** How something inside a page or sheet gives it its footer; null where there is none around. */
type PorRodape = {
  por: (rodape: Rodape) => void;
  tirar: (quem: string) => void;
};

export const RodapeContext = createContext<PorRodape | null>(null);

/** For whoever draws a page or sheet: the footer that it was given, or else the one from inside it. */
export function useRodape(dado: ReactNode) {
  const [deDentro, setDeDentro] = useState<readonly Rodape[]>([]);
  const [porRodape] = useState(
    (): PorRodape => ({
      por: (rodape) =>
        setDeDentro((antes) =>
          antes.some(({ quem }) => quem === rodape.quem)
            ? antes.map((um) => (um.quem === rodape.quem ? rodape : um))
            : [...antes, rodape],
        ),
      tirar: (fora) => setDeDentro((antes) => antes.filter(({ quem }) => quem !== fora)),
    }),
  );
  return { rodape: dado ?? deDentro.at(-1)?.conteudo, porRodape };
}

/**
 * Draws its children in the foot of the page or sheet around it, where they stay in view: a form that
 * lies inside keeps its own button and need not hand its values up. What opens later in the same page,
 * such as a step with a button of its own, takes the place until it goes.
 */
export function NoRodape({ children }: { children: ReactNode }) {
  const porRodape = useContext(RodapeContext);
  const quem = useId();
  useLayoutEffect(() => porRodape?.por({ quem, conteudo: children }), [porRodape, quem, children]);
  useLayoutEffect(() => () => porRodape?.tirar(quem), [porRodape, quem]);
  return porRodape ? null : children;
}
