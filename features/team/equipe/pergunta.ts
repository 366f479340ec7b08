import { useState } from 'react';
import type { Acao } from '@/design/feedback/acao';

/**
 * Whether the question before a removal stands. It goes with the notice of what became of it: the action
 * itself may still be looking for its answer then.
 */
export function usePergunta({ aviso, setAviso }: Pick<Acao, 'aviso' | 'setAviso'>) {
  const [perguntando, setPerguntando] = useState(false);
  if (perguntando && aviso) setPerguntando(false);
  return {
    perguntando: perguntando && !aviso,
    perguntar: (pergunta: boolean) => {
      if (pergunta) setAviso(null);
      setPerguntando(pergunta);
    },
  };
}
