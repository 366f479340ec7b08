import { useState } from 'react';
import { ApiError } from '@/core/api/errors';
import type { Mensagem } from '@/core/data/conversations';
import {
  apagar,
  type Conversa,
  descartar,
  limpar,
} from '@/features/communication/conversa/escrever';

type Pergunta =
  { tipo: 'descartar' | 'apagar'; mensagem: Mensagem } | { tipo: 'limpar'; mensagem?: undefined };

/** Of one channel: another one starts without. */
type Estado = { canal: string; aberta?: Pergunta; ocupado?: boolean; erro?: string };

function cumprir(conversa: Conversa, { tipo, mensagem }: Pergunta): Promise<void> {
  if (!mensagem) return limpar(conversa);
  return tipo === 'apagar' ? apagar(conversa, mensagem) : descartar(conversa, mensagem);
}

const textoDaFalha = (erro: unknown) =>
  erro instanceof ApiError && erro.status === 403
    ? 'Só quem escreveu ou a liderança pode fazer isso.'
    : 'Não foi possível agora. Verifique a conexão e tente de novo.';

/** What the member is asked before messages go. */
export function usePergunta(conversa: Conversa | undefined, canal: string) {
  const [guardado, setEstado] = useState<Estado>({ canal });
  const { aberta, ocupado = false, erro }: Estado = guardado.canal === canal ? guardado : { canal };
  return {
    aberta,
    ocupado,
    erro,
    perguntar: (pergunta: Pergunta) => setEstado({ canal, aberta: pergunta }),
    fechar: () => setEstado({ canal }),
    esquecerErro: () => setEstado((agora) => ({ ...agora, erro: undefined })),
    confirmar: () => {
      if (!conversa || !aberta || ocupado) return;
      setEstado({ canal, aberta, ocupado: true });
      // Another question, or none, may stand there by then.
      const seAindaEsta = (depois: Estado) =>
        setEstado((agora) => (agora.aberta === aberta ? depois : agora));
      cumprir(conversa, aberta).then(
        () => seAindaEsta({ canal }),
        (falha) => seAindaEsta({ canal, aberta, erro: textoDaFalha(falha) }),
      );
    },
  };
}

export type PerguntaDaConversa = ReturnType<typeof usePergunta>;
