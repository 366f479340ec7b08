import { type Dispatch, type SetStateAction, useState } from 'react';

/** What is filled in on a `Folha`: it begins anew each time the sheet opens. */
export function useEstadoDaFolha<T>(aberta: boolean, inicial: T): [T, Dispatch<SetStateAction<T>>] {
  const [estado, setEstado] = useState(inicial);
  const [estavaAberta, setEstavaAberta] = useState(aberta);
  if (aberta !== estavaAberta) {
    setEstavaAberta(aberta);
    if (aberta) setEstado(inicial);
  }
  return [estado, setEstado];
}
