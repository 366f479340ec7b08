import { lazy } from 'react';
import { useSession } from '@/session/session-provider';

/** Fetched only by those who open it. */
const Kit = lazy(async () => {
  const { PaginaDoKit } = await import('@/design/kit-page/PaginaDoKit');
  return { default: PaginaDoKit };
});

export function KitRoute() {
  return <Kit api={useSession().api} />;
}

/** The long list that the speed of scrolling is measured with. */
export const KitListRoute = lazy(async () => {
  const { ListaDeCartoes } = await import('@/design/kit-page/ListaDeCartoes');
  return { default: ListaDeCartoes };
});
