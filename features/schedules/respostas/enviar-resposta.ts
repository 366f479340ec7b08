import type { ApiClient } from '@/core/api/client';
import { isAmbiguousWriteError } from '@/core/data/checkin-writes';
import type { DataCache } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import {
  estadoDaLinhaDaEscala,
  estadoPedido,
  type LinhaDaEscala,
} from '@/features/schedules/linha-da-escala';
import {
  fetchMinistrySchedule,
  type RespostaParaEnviar,
  respondToMinistrySchedule,
  scheduleKeys,
} from '@/features/schedules/schedule-data';

export type RespostaDeAlguem = RespostaParaEnviar & { expectedPessoaId: string };

const daPessoa =
  ({ escalaId, expectedPessoaId }: RespostaDeAlguem) =>
  (linha: LinhaDaEscala) =>
    linha.escalaId === escalaId && linha.pessoaId === expectedPessoaId;

/** Whether the lines say it already, in all roles that the person has in the schedule. */
export function jaRespondida(linhas: readonly LinhaDaEscala[], envio: RespostaDeAlguem): boolean {
  const estados = linhas.filter(daPessoa(envio)).map(estadoDaLinhaDaEscala);
  return estados.length > 0 && estados.every((estado) => estado === estadoPedido(envio.resposta));
}

/**
 * Sends an answer. Where only the reply may have been lost, the lines are read again, and an answer
 * that stands there has arrived.
 */
export async function enviarResposta(api: ApiClient, envio: RespostaDeAlguem): Promise<void> {
  try {
    await respondToMinistrySchedule(api, envio);
  } catch (error) {
    if (!isAmbiguousWriteError(error, () => !envio.signal?.aborted)) throw error;
    const lidas = await fetchMinistrySchedule(api, envio.ministryId, envio.signal).catch(() => []);
    if (!jaRespondida(lidas, envio)) throw error;
  }
}

/**
 * Writes an answer that has arrived into the lines read before, so that it stands even where they
 * can't be read again just now.
 */
export function anotarResposta(
  cache: DataCache,
  scope: MemberScope,
  envio: RespostaDeAlguem,
): void {
  const { ministryId, resposta } = envio;
  const ehMinha = daPessoa(envio);
  const nova = resposta.precisaSubstituto
    ? { precisaSubstituto: true, motivoSubstituto: resposta.motivoSubstituto?.trim() }
    : { confirmada: true, precisaSubstituto: false, motivoSubstituto: undefined };
  const { ministry, ministryComVazias } = scheduleKeys;
  for (const queryKey of [ministry(scope, ministryId), ministryComVazias(scope, ministryId)]) {
    cache.setQueryData<LinhaDaEscala[]>(queryKey, (linhas) =>
      linhas?.map((linha) => (ehMinha(linha) ? { ...linha, ...nova } : linha)),
    );
  }
}
