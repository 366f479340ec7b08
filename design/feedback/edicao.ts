import { useState } from 'react';
import { type Edicao, novaEdicao } from '@/core/data/mudanca';

/**
 * For controls that change what the screen shows. A change that failed may have arrived all the same: pressed
 * again before the screen shows anything else, it is the same one, and its way back leads to before the first.
 */
export function useEdicaoDe<T>(mostrado: T): Edicao<T> {
  const [edicao, setEdicao] = useState(() => novaEdicao(mostrado));
  if (edicao.antes === mostrado) return edicao;
  const nova = novaEdicao(mostrado);
  setEdicao(nova);
  return nova;
}
