import { createContext, type ReactNode, useContext, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

const CamadaContext = createContext<((elemento: ReactNode) => void) | null>(null);

/** Lets one screen inside float something, such as a button, over all that is drawn here. */
export function CamadaFlutuante({ children }: { children: ReactNode }) {
  const [elemento, setElemento] = useState<ReactNode>(null);
  return (
    <CamadaContext value={setElemento}>
      <View style={estilos.camada}>
        {children}
        {elemento}
      </View>
    </CamadaContext>
  );
}

/** Floats `elemento`, which places itself, for as long as the caller is there. */
export function useFlutuante(elemento: ReactNode): void {
  const colocar = useContext(CamadaContext);
  useLayoutEffect(() => colocar?.(elemento), [colocar, elemento]);
  useLayoutEffect(() => () => colocar?.(null), [colocar]);
}

export const useTemCamadaFlutuante = (): boolean => useContext(CamadaContext) !== null;

const estilos = StyleSheet.create({ camada: { flex: 1 } });
