import { useLocalSearchParams } from 'expo-router';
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

const Lista = lazy(async () => {
  const { ListaDeCartoes } = await import('@/design/kit-page/ListaDeCartoes');
  return { default: ListaDeCartoes };
});

/** The list that the speed of scrolling is measured with. */
export function KitListRoute() {
  const { quantos } = useLocalSearchParams<{ quantos?: string }>();
  return <Lista quantos={Number(quantos ?? 1000)} />;
}
