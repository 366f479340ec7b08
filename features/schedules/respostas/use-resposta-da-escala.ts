import { useLayoutEffect, useMemo, useSyncExternalStore } from 'react';
import { useMinistryShell } from '@/features/ministry-shell/context';
import type { LinhaDaEscala, RespostaDaEscala } from '@/features/schedules/linha-da-escala';
import {
  criarRespostas,
  type DonoDasRespostas,
  type EstadoDasRespostas,
  type ResultadoDaResposta,
  type TelaDasRespostas,
} from '@/features/schedules/respostas/respostas';

export type RespostaDaEscalaNaTela = EstadoDasRespostas & {
  /** Stays the same from one drawing to the next. */
  readonly handleRespond: (
    escalaId: string,
    resposta: RespostaDaEscala,
  ) => Promise<ResultadoDaResposta>;
  /** For a request for a substitute that failed when its sheet had gone. */
  readonly aoRecusar: (escalaId: string, texto: string) => void;
};

type Dono = Omit<DonoDasRespostas, 'api' | 'cache' | 'scope'> & {
  // Missing outside the member area, where nobody answers.
  [parte in 'api' | 'cache' | 'scope']: DonoDasRespostas[parte] | null;
};

/** The answers that a member gives on any screen that shows lines of a ministry. */
export function useRespostas(
  { api, cache, scope, ministerioId, pessoaId }: Dono,
  tela: TelaDasRespostas,
): RespostaDaEscalaNaTela {
  // Answers, early states and notice belong to one member in one ministry, and go with them.
  const respostas = useMemo(
    () =>
      criarRespostas(api && cache && scope ? { api, cache, scope, ministerioId, pessoaId } : null),
    [api, cache, scope, ministerioId, pessoaId],
  );
  useLayoutEffect(() => respostas.usar(tela));
  useLayoutEffect(() => respostas.encerrar, [respostas]);
  const estado = useSyncExternalStore(respostas.assinar, respostas.ler);
  return { ...estado, handleRespond: respostas.responder, aoRecusar: respostas.recusar };
}

/** Lets the member answer his or her own lines of the open ministry. */
export function useRespostaDaEscala({
  ministerioId,
  lines,
  enabled,
}: {
  ministerioId: string;
  lines: readonly LinhaDaEscala[];
  enabled: boolean;
}): RespostaDaEscalaNaTela {
  const { user, api, cache, scope, subscription } = useMinistryShell();
  return useRespostas(
    { api, cache, scope, ministerioId, pessoaId: user?.pessoaId },
    { linhas: lines, subscription: enabled ? subscription : null },
  );
}
