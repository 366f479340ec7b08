import { useState } from 'react';

/**
 * For a sheet that leads on to something else, such as a screen or the phone's camera, which would open
 * under it: mark that in the moment of the tap, close the sheet, and follow in `aoTerminarDeFechar`.
 */
export function useDepoisDeFechar() {
  const [adiado] = useState(criarAdiado);
  return adiado;
}

function criarAdiado() {
  let marcado: (() => void) | undefined;
  return {
    marcar: (fn: () => void) => {
      marcado = fn;
    },
    seguir: () => {
      const fn = marcado;
      marcado = undefined;
      fn?.();
    },
  };
}
