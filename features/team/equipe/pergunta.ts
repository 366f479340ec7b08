import { useState } from 'react';
import type { AcaoConferida } from '@/design/feedback/acao-conferida';

/**
 * Whether the question before a removal stands. It goes with the notice of what became of it: the action
 * itself may still be looking for its answer then.
 */
export function usePergunta({ aviso, setAviso }: Pick<AcaoConferida, 'aviso' | 'setAviso'>) {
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
