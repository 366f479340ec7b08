/*
 * Answers whether a person can serve on a day or at a service, and for what reason not. Three
 * sources are combined: absences that were entered, replies to the ministry's request for the
 * month, and schedules of other ministries at the same service. Days and months are ISO text, so
 * comparing strings compares dates. The functions only read the church's tables.
 */
import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';
import type { Evento } from '@/local-church/registros/agenda';
import {
  type Ausencia,
  type PedidoDeDisponibilidade,
  type RespostaDeDisponibilidade,
  respostaId,
} from '@/local-church/registros/disponibilidade';
import { diaDaSemana } from '@/local-church/tempo';

/**
 * A fixed absence returns on its weekday; any other covers its dates, both ends included. Without
 * an end it lasts one day: a start on 2026-03-10 covers the 10th and not the 11th.
 */
export const cobre = ({ tipo, dia_semana, data_inicio, data_fim }: Ausencia, dia: string) =>
  tipo === 'fixa'
    ? dia_semana === diaDaSemana(dia)
    : data_inicio !== null && data_inicio <= dia && dia <= (data_fim ?? data_inicio);

/** Why a person cannot serve on a day; null when nothing is known against it. */
export const motivoDaAusencia = (church: Church, pessoaId: string, dia: string): string | null =>
  church.indisponibilidades.rows().find((i) => i.pessoa_id === pessoaId && cobre(i, dia))?.motivo ??
  null;

/** Why somebody cannot serve at a service, person by person; null: nothing is known against it. */
export function impedimentoNo(
  church: Church,
  ministerioId: string,
  evento: Evento,
): (pessoaId: string) => string | null {
  // '2026-04-08' is cut to '2026-04', the form in which a request names its month.
  const pedido = pedidoDoMes(church, ministerioId, evento.data.slice(0, 7));
  // Collected once, so that asking about many people doesn't walk through the schedules each time.
  // Schedules changed later are not noticed by the function returned, whereas absences and replies
  // are read at each question.
  const serveEm = new Map<string, string>();
  for (const { ministerio_id, quando, itens } of church.escalas.rows()) {
    // The ministry's own schedule is no obstacle; another's counts whatever its status, drafts
    // included.
    if (quando.evento_id !== evento.id || ministerio_id === ministerioId) continue;
    for (const { pessoa_id } of itens) serveEm.set(pessoa_id, ministerio_id);
  }
  return (pessoaId) => {
    // The order decides which reason is shown: an absence, then a refusal, then service elsewhere.
    const ausencia = motivoDaAusencia(church, pessoaId, evento.data);
    if (ausencia) return ausencia;
    // Only an explicit no counts; somebody who hasn't replied is not held back.
    if (pedido && respostaDoCulto(church, pedido, pessoaId, evento.id)?.pode === false) {
      return 'Respondeu que não pode';
    }
    const outro = church.ministerios.get(serveEm.get(pessoaId) ?? '');
    return outro ? `Já serve em ${outro.nome}` : null;
  };
}

/** The services of the church's agenda in a month, in their order. */
export const cultosDoMes = (church: Church, mes: string): Evento[] =>
  church.eventos
    .rows()
    .filter(({ tipo, data }) => tipo === 'culto' && data.startsWith(mes))
    .sort(por(({ data, hora_inicio }) => `${data} ${hora_inicio}`));

export const pedidoDoMes = (church: Church, ministerioId: string, mes: string) =>
  church.pedidosDeDisponibilidade
    .rows()
    .find((pedido) => pedido.ministerio_id === ministerioId && pedido.mes === mes);

/**
 * No search is needed: request, person and service together form the key, so there is one reply
 * for each combination.
 */
export const respostaDoCulto = (
  church: Church,
  pedido: PedidoDeDisponibilidade,
  pessoaId: string,
  eventoId: string,
): RespostaDeDisponibilidade | undefined =>
  church.respostasDeDisponibilidade.get(respostaId(pedido.id, pessoaId, eventoId));
