import type { Ref } from 'react';

/** For an element that two places want to hold. */
export const juntarRefs =
  <T>(...refs: (Ref<T> | undefined)[]) =>
  (valor: T | null): void => {
    for (const ref of refs) {
      if (typeof ref === 'function') ref(valor);
      else if (ref) ref.current = valor;
    }
  };
