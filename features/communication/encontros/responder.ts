import type { ApiClient } from '@/core/api/client';
import { ApiError } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { ministryAgendaOptions } from '@/core/data/agenda';
import { amend, type DataCache, readNow } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ehDoMinisterio } from '@/features/communication/encontros/dados';
import { type MinistryMeeting, mapMinistryMeetingDto } from '@/features/communication/registros';

export type MeetingFeedback = {
  tipo: 'ok' | 'erro';
  texto: string;
  /** The meeting that it is about; missing for one that has gone. */
  meetingId?: string;
  /** What the member wanted, where nobody knows yet what became of it. */
  quis?: boolean;
};

type Resposta = {
  api: ApiClient;
  cache: DataCache;
  scope: MemberScope;
  pessoaId: string;
  meeting: MinistryMeeting;
  /** The ministry is still open, and the member the same. */
  isActive: () => boolean;
};

const feita = (meetingId: string, confirmada: boolean): MeetingFeedback => ({
  tipo: 'ok',
  texto: confirmada ? 'Presença confirmada.' : 'Sua confirmação foi removida.',
  meetingId,
});

/**
 * What to say by now. The list may have been read only later, and have what the member wanted: whoever was
 * still told to try again would undo it.
 */
export function respostaAgora(
  resposta: MeetingFeedback | undefined,
  encontros: readonly MinistryMeeting[] | undefined,
  pessoaId: string | undefined,
): MeetingFeedback | undefined {
  const { meetingId, quis } = resposta ?? {};
  const encontro = encontros?.find(({ id }) => id === meetingId);
  if (!encontro || !pessoaId || quis === undefined) return resposta;
  const consta = encontro.confirmadasPessoaIds.includes(pessoaId);
  return consta === quis ? feita(encontro.id, quis) : resposta;
}

const SUMIU: MeetingFeedback = {
  tipo: 'erro',
  texto: 'Este encontro não está mais disponível.',
};

/**
 * Says that the member comes, or no longer does. What stands in the list afterwards decides: places may
 * have gone, and other phones answer too. Nothing to say where nobody is there to hear it.
 */
export async function toggleMinistryMeetingRsvp({
  api,
  cache,
  scope,
  pessoaId,
  meeting,
  isActive,
}: Resposta): Promise<MeetingFeedback | undefined> {
  const { id, ministerioId, confirmadasPessoaIds } = meeting;
  const confirmada = !confirmadasPessoaIds.includes(pessoaId);
  const falhou = (texto: string): MeetingFeedback => ({ tipo: 'erro', texto, meetingId: id });
  const naoSeSabe: MeetingFeedback = {
    ...falhou('Não foi possível verificar sua confirmação. Atualize o encontro e tente novamente.'),
    quis: confirmada,
  };
  const lista = ministryAgendaOptions(api, scope);

  const status = await api
    .put(`/api/eventos-ministerio/${segmento(id)}/minha-confirmacao`, { confirmada })
    .then(
      () => undefined,
      (erro) => (erro instanceof ApiError ? erro.status : 0),
    );
  if (!isActive()) return undefined;
  if (status === 404) {
    await cache.cancelQueries({ queryKey: lista.queryKey, exact: true });
    amend(cache, lista.queryKey, (linhas: readonly { id?: unknown }[]) =>
      linhas.filter((linha) => linha.id !== id),
    );
    return SUMIU;
  }

  const linhas = await readNow(cache, lista).catch(() => undefined);
  if (!isActive()) return undefined;
  const agora = linhas?.find((linha) => linha.id === id && ehDoMinisterio(linha, ministerioId));
  if (status === 403) {
    return falhou(
      agora?.cancelado === true
        ? 'Este encontro foi cancelado.'
        : 'Você não tem permissão para atualizar a confirmação neste encontro.',
    );
  }
  if (linhas && !agora) return SUMIU;
  if (!agora || !Array.isArray(agora.confirmadas_pessoa_ids)) return naoSeSabe;
  if (status !== undefined && status !== 409) return naoSeSabe;
  const consta = mapMinistryMeetingDto(agora).confirmadasPessoaIds.includes(pessoaId);
  if (status === 409 || consta !== confirmada) {
    return falhou('A lista de confirmados mudou. Confira o encontro atualizado e tente novamente.');
  }
  return feita(id, confirmada);
}
