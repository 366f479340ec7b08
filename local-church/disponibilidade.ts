import type { Church } from '@/local-church/church';
import { horarioDa, lugaresDe } from '@/local-church/escalas';
import { por } from '@/local-church/ordem';
import type { Evento } from '@/local-church/registros/agenda';
import {
  type PedidoDeDisponibilidade,
  type RespostaDeDisponibilidade,
  respostaId,
} from '@/local-church/registros/disponibilidade';
import { diaDaSemana } from '@/local-church/tempo';

/** Why a person cannot serve on a day; null when nothing is known against it. */
export function motivoDaAusencia(church: Church, pessoaId: string, dia: string): string | null {
  const ausencia = church.indisponibilidades
    .rows()
    .find(
      (i) =>
        i.pessoa_id === pessoaId &&
        (i.tipo === 'fixa'
          ? i.dia_semana === diaDaSemana(dia)
          : (i.data_inicio ?? '') <= dia && dia <= (i.data_fim ?? i.data_inicio ?? '')),
    );
  return ausencia?.motivo ?? null;
}

/**
 * Takes a person out of every schedule to come in a period, whatever the ministry. Says on which
 * days the team had already seen the name there.
 */
export function tirarDasEscalas(church: Church, pessoaId: string, de: string, ate: string) {
  const { dia: hoje } = church.agora();
  const dias = new Set<string>();
  for (const escala of church.escalas.rows()) {
    const { data } = horarioDa(church, escala);
    if (data < hoje || data < de || data > ate) continue;
    if (lugaresDe(escala, pessoaId).length === 0) continue;
    church.escalas.change(escala.id, {
      itens: escala.itens.filter((lugar) => lugar.pessoa_id !== pessoaId),
    });
    if (escala.status === 'publicada') dias.add(data);
  }
  return [...dias].sort();
}

/** Why somebody cannot serve at a service, person by person; null: nothing is known against it. */
export function impedimentoNo(
  church: Church,
  ministerioId: string,
  evento: Evento,
): (pessoaId: string) => string | null {
  const pedido = pedidoDoMes(church, ministerioId, evento.data.slice(0, 7));
  const serveEm = new Map<string, string>();
  for (const { ministerio_id, quando, itens } of church.escalas.rows()) {
    if (quando.evento_id !== evento.id || ministerio_id === ministerioId) continue;
    for (const { pessoa_id } of itens) serveEm.set(pessoa_id, ministerio_id);
  }
  return (pessoaId) => {
    const ausencia = motivoDaAusencia(church, pessoaId, evento.data);
    if (ausencia) return ausencia;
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

export const respostaDoCulto = (
  church: Church,
  pedido: PedidoDeDisponibilidade,
  pessoaId: string,
  eventoId: string,
): RespostaDeDisponibilidade | undefined =>
  church.respostasDeDisponibilidade.get(respostaId(pedido.id, pessoaId, eventoId));
