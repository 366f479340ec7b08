import { useLocalSearchParams } from 'expo-router';
import type { ComponentType } from 'react';
import { primeiro } from '@/core/rotas';

type Partes<Registro extends string, Pedido extends string> = { ministerioId: string } & {
  [nome in Registro]: string;
} & { [nome in Pedido]?: string };

type RotaDaGestaoProps<Registro extends string, Pedido extends string> = {
  Tela: ComponentType<Partes<Registro, Pedido>>;
  /** The parameter that names the record which the screen is about, such as "pessoa". */
  registro?: Registro;
  /** Parameters that ask something of the screen, such as "editar". */
  pedidos?: readonly Pedido[];
};

/**
 * For the route files of the management screens: opens one for the ministry that the address names,
 * and made anew for another one, or for another record. Without them there is nothing to show.
 */
export function RotaDaGestao<Registro extends string = never, Pedido extends string = never>({
  Tela,
  registro,
  pedidos = [],
}: RotaDaGestaoProps<Registro, Pedido>) {
  const parametros = useLocalSearchParams();
  const ministerioId = primeiro(parametros.ministerio);
  const qual = registro && primeiro(parametros[registro]);
  if (!ministerioId || (registro && !qual)) return null;
  const outros = [...(registro ? [registro] : []), ...pedidos];
  const partes = Object.fromEntries(outros.map((nome) => [nome, primeiro(parametros[nome])]));
  return (
    <Tela
      key={qual ? `${ministerioId}:${qual}` : ministerioId}
      {...({ ...partes, ministerioId } as Partes<Registro, Pedido>)}
    />
  );
}
