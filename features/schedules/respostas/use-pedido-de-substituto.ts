import { useEffect, useRef, useState } from 'react';
import type { RespostaDaEscala } from '@/features/schedules/linha-da-escala';
import type { ResultadoDaResposta } from '@/features/schedules/respostas/respostas';

/** The sheet that asks for a substitute, and what became of the last request. */
export function usePedidoDeSubstituto(
  escalaId: string,
  onRespond: (escalaId: string, resposta: RespostaDaEscala) => Promise<ResultadoDaResposta>,
  /** Told why a request failed whose sheet was closed meanwhile. */
  onLateError?: (escalaId: string, texto: string) => void,
) {
  const [aberto, setAberto] = useState(false);
  const [erro, setErro] = useState<string>();
  // For a reply that comes when the sheet, or the whole card, has gone.
  const aVista = useRef(false);
  useEffect(
    () => () => {
      aVista.current = false;
    },
    [],
  );
  const mostrar = (agora: boolean) => {
    aVista.current = agora;
    setErro(undefined);
    setAberto(agora);
  };
  return {
    aberto,
    erro,
    abrir: () => mostrar(true),
    fechar: () => mostrar(false),
    esquecerErro: () => setErro(undefined),
    enviar: async (motivoSubstituto: string) => {
      const resultado = await onRespond(escalaId, { precisaSubstituto: true, motivoSubstituto });
      if (resultado.ok) mostrar(false);
      else if (aVista.current) setErro(resultado.error);
      else if (resultado.error) onLateError?.(escalaId, resultado.error);
      return resultado.ok;
    },
  };
}
