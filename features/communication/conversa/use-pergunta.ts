import { useRef, useState } from 'react';
import { ApiError } from '@/core/api/errors';
import type { Mensagem } from '@/core/data/conversa/conversations';
import { chaveDaMensagem } from '@/core/data/conversa/mensagens';
import {
  apagar,
  type Conversa,
  descartar,
  limpar,
} from '@/features/communication/conversa/escrever';
import type { LeituraDaConversa } from '@/features/communication/conversa/use-conversa';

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

/** Whether it has come about after all: on a bad line a failure may be one of the reply alone. */
function cumprida({ tipo, mensagem }: Pergunta, mensagens: readonly Mensagem[]): boolean {
  if (!mensagem) return mensagens.every((m) => m.apagada || m.sistema || m.estado);
  const chave = chaveDaMensagem(mensagem);
  const agora = mensagens.find((m) => chaveDaMensagem(m) === chave);
  return tipo === 'apagar' ? agora?.apagada === true : !agora?.estado;
}

/** What the member is asked before messages go. */
export function usePergunta({ conversa, mensagens }: LeituraDaConversa, canal: string) {
  const [guardado, setEstado] = useState<Estado>({ canal });
  const { aberta, ocupado = false, erro } = guardado;
  const cumprindo = useRef<Pergunta>(undefined);
  const passou = guardado.canal !== canal || (erro && aberta && cumprida(aberta, mensagens));

  function confirmar() {
    // Of two quick taps the second one comes before the drawing has disabled the button.
    if (!conversa || !aberta || cumprindo.current === aberta) return;
    cumprindo.current = aberta;
    setEstado({ canal, aberta, ocupado: true });
    const terminar = (depois: Estado) => {
      if (cumprindo.current === aberta) cumprindo.current = undefined;
      // Another question, or none, may stand there by now.
      setEstado((agora) => (agora.aberta === aberta ? depois : agora));
    };
    cumprir(conversa, aberta).then(
      () => terminar({ canal }),
      (falha) => terminar({ canal, aberta, erro: textoDaFalha(falha) }),
    );
  }

  return {
    ...(passou ? SEM_PERGUNTA : { aberta, ocupado, erro }),
    perguntar: (pergunta: Pergunta) => setEstado({ canal, aberta: pergunta }),
    fechar: () => setEstado({ canal }),
    esquecerErro: () => setEstado((agora) => ({ ...agora, erro: undefined })),
    confirmar,
  };
}

const SEM_PERGUNTA = { aberta: undefined, ocupado: false, erro: undefined };

export type PerguntaDaConversa = ReturnType<typeof usePergunta>;
