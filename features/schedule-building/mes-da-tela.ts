import { useState } from 'react';
import { churchToday } from '@/core/domain/church-time';
import { somarMeses } from '@/core/domain/meses';

/** So far from the current month the leaders' month screens go, back and ahead. */
export const ALCANCE_EM_MESES = 12;

/** The month that a leaders' screen shows, YYYY-MM; it opens so many months from the current one. */
export function useMesDaTela(deslocamento: number) {
  const [atual] = useState(() => churchToday().slice(0, 7));
  const [mes, irPara] = useState(() => somarMeses(atual, deslocamento));
  const trocarMes = (passo: number) => {
    const novo = somarMeses(mes, passo);
    const alcanca =
      somarMeses(atual, -ALCANCE_EM_MESES) <= novo && novo <= somarMeses(atual, ALCANCE_EM_MESES);
    if (alcanca) irPara(novo);
  };
  return { mes, trocarMes, irPara };
}
