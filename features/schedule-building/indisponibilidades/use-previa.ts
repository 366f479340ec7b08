import { useEffect, useState } from 'react';
import {
  type NovaIndisponibilidade,
  type PreviaDaIndisponibilidade,
  previaDaIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import {
  paraApi,
  pronta,
  type RascunhoDaIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/rascunho';
import type { MemberResources } from '@/session/member-watcher';

/** How long the form must rest before the church is asked. */
const PAUSA = 250;

/**
 * What recording this would touch, as soon as it is known who and when. It is a help: where it can't be
 * had, the form goes without.
 */
export function usePrevia(
  { api }: MemberResources,
  ministerioId: string,
  rascunho: RascunhoDaIndisponibilidade,
): PreviaDaIndisponibilidade | undefined {
  const [lida, setLida] = useState<{ de: string; previa: PreviaDaIndisponibilidade }>();
  // Reason and note touch no schedule.
  const pergunta = pronta(rascunho)
    ? JSON.stringify(paraApi({ ...rascunho, motivo: '', obs: '' }))
    : undefined;

  useEffect(() => {
    if (!pergunta) return;
    const pedido = new AbortController();
    const espera = setTimeout(async () => {
      const nova: NovaIndisponibilidade = JSON.parse(pergunta);
      const previa = await previaDaIndisponibilidade(api, ministerioId, nova, pedido.signal).catch(
        () => undefined,
      );
      if (previa && !pedido.signal.aborted) setLida({ de: pergunta, previa });
    }, PAUSA);
    return () => {
      clearTimeout(espera);
      pedido.abort();
    };
  }, [api, ministerioId, pergunta]);

  return lida && lida.de === pergunta ? lida.previa : undefined;
}
