import { useEffect } from 'react';
import { MINISTRY_STREAM_RECONNECTED } from '@/core/api/ministry-stream';
import { readOnceMore } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { type ResumoDaEscala, resumosDasEscalasOptions } from '@/core/data/services';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { useMemberQuery } from '@/session/member-resources';
import { useAoVoltar } from '@/session/use-ao-voltar';

/** The live events after which a summary may say something else. */
const MUDAM_RESUMOS: readonly unknown[] = [
  // Whoever was put on one takes part in its conversation.
  'escala',
  'culto',
  'mensagem',
  'mensagem_apagada',
  'conversa_limpa',
  MINISTRY_STREAM_RECONNECTED,
];

const NENHUM: readonly ResumoDaEscala[] = [];

/** Songs and unread messages of the ministry's schedules from a day on. */
export function useResumosDasEscalas(
  ministerioId: string,
  desde: string | undefined,
  enabled: boolean,
): { porEscala: ReadonlyMap<string, ResumoDaEscala> } {
  const { api, cache, scope, subscription } = useMinistryShell();
  const ligado = Boolean(enabled && desde && api && cache && scope);
  const result = useMemberQuery(
    ligado ? (...de) => resumosDasEscalasOptions(...de, ministerioId, desde) : undefined,
  );

  useEffect(() => {
    if (!ligado || !cache || !scope) return;
    return subscription?.subscribeLiveEvents(({ tipo }) => {
      if (!MUDAM_RESUMOS.includes(tipo)) return;
      readOnceMore(cache, louvorKeys.resumos(scope, ministerioId));
    });
  }, [ligado, cache, scope, subscription, ministerioId]);

  // Whoever comes back from a service or a conversation has perhaps changed it there.
  useAoVoltar(() => result?.refetch({ cancelRefetch: false }));

  const resumos = result?.data ?? NENHUM;
  return { porEscala: new Map(resumos.map((resumo) => [resumo.escalaId, resumo])) };
}
