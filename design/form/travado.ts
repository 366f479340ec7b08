import { createContext, useContext } from 'react';

/** While a form is being saved, what is typed into it would be lost when it closes. */
export const TravadoContext = createContext(false);

export const useTravado = (): boolean => useContext(TravadoContext);
