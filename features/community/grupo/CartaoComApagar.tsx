import type { ComponentProps, ReactNode } from 'react';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Cartao } from '@/design/kit/Cartao';
import { AcoesComApagar } from '@/features/management/AcoesComApagar';

type CartaoComApagarProps = ComponentProps<typeof AcoesComApagar> & { children: ReactNode };

/** A record of the group's life that can be deleted. */
export function CartaoComApagar({ children, ...acoes }: CartaoComApagarProps) {
  const estilos = useEstilosDaGestao();
  return (
    <Cartao style={estilos.cartao}>
      {children}
      <AcoesComApagar {...acoes} />
    </Cartao>
  );
}
