import { louvorKeys } from '@/core/data/louvor-keys';
import type { Gestao } from '@/features/management/gestao';
import type { LinhaDaEscala, RespostaDaEscala } from '@/features/schedules/linha-da-escala';
import {
  type RespostaDaEscalaNaTela,
  useRespostas,
} from '@/features/schedules/respostas/use-resposta-da-escala';

/** The service's page is open as long as anything on it can be pressed. */
const NA_TELA = { isActive: () => true };

/** The member's answer to the schedule that is open. It is for the screen: its tabs come and go. */
export function useMinhaResposta(
  { resources, user, ministerio }: Gestao,
  linhas: readonly LinhaDaEscala[],
): RespostaDaEscalaNaTela {
  const respostas = useRespostas(
    { ...resources, ministerioId: ministerio.id, pessoaId: user.pessoaId },
    { linhas, subscription: NA_TELA },
  );
  const handleRespond = async (escalaId: string, resposta: RespostaDaEscala) => {
    const resultado = await respostas.handleRespond(escalaId, resposta);
    if (resultado.ok) {
      const { cache, scope } = resources;
      cache.invalidateQueries({ queryKey: louvorKeys.culto(scope, ministerio.id, escalaId) });
    }
    return resultado;
  };
  return { ...respostas, handleRespond };
}
