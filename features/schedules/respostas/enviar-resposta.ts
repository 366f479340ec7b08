/*
 * Sends a person's answer to a schedule and tells from the ministry's lines whether it is already
 * held there. One matching rule, schedule plus person, serves both the check after sending and the
 * change to the cached lines. A person with two roles has two lines in a schedule, so both uses
 * work on all matching lines.
 */
import type { ApiClient } from '@/core/api/client';
import type { DataCache } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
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
  // The length test matters because every is true for an empty list: a person taken off the
  // schedule would otherwise count as having answered.
  return estados.length > 0 && estados.every((estado) => estado === estadoPedido(envio.resposta));
}

/**
 * The second function reads the lines anew, so an answer whose reply was lost can still be found
 * to have arrived.
 */
export async function enviarResposta(api: ApiClient, envio: RespostaDeAlguem): Promise<void> {
  await gravarConferindo(
    () => respondToMinistrySchedule(api, envio),
    async () => jaRespondida(await fetchMinistrySchedule(api, envio.ministerioId), envio),
  );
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
  const { ministerioId, resposta } = envio;
  const ehMinha = daPessoa(envio);
  // A request for a substitute leaves confirmada as the line had it, whereas a confirmation also
  // wipes an earlier request and its reason.
  const nova = resposta.precisaSubstituto
    ? { precisaSubstituto: true, motivoSubstituto: resposta.motivoSubstituto?.trim() }
    : { confirmada: true, precisaSubstituto: false, motivoSubstituto: undefined };
  const { ministry, ministryComVazias } = scheduleKeys;
  // The ministry's lines may be cached under two keys, with and without the empty ones. A list
  // that was never read stays undefined, so a later read isn't mistaken for done.
  for (const queryKey of [ministry(scope, ministerioId), ministryComVazias(scope, ministerioId)]) {
    cache.setQueryData<LinhaDaEscala[]>(queryKey, (linhas) =>
      linhas?.map((linha) => (ehMinha(linha) ? { ...linha, ...nova } : linha)),
    );
  }
}
