import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';
import type { Evento } from '@/local-church/registros/agenda';
import type { Escala, Lugar, Posto } from '@/local-church/registros/escalas';

export type HorarioDaEscala = {
  titulo: string;
  data: string;
  hora_inicio: string | null;
  hora_checkin_inicio: string | null;
  hora_checkin_fim: string | null;
  local: string | null;
};

/** A schedule of a church service follows the service when it moves. */
export function horarioDa(church: Church, escala: Escala): HorarioDaEscala {
  const { quando } = escala;
  if (quando.evento_id === null) {
    return {
      titulo: escala.nome ?? 'Escala',
      data: quando.data,
      hora_inicio: quando.hora,
      hora_checkin_inicio: null,
      hora_checkin_fim: null,
      local: quando.local,
    };
  }
  const evento = church.eventos.get(quando.evento_id);
  if (!evento) throw new Error(`A escala ${escala.id} aponta para um culto que não existe.`);
  return {
    titulo: escala.nome ?? evento.nome,
    data: evento.data,
    hora_inicio: evento.hora_inicio,
    // Open all day long, it says nothing of when the team comes.
    hora_checkin_inicio: evento.hora_checkin_inicio === '00:00' ? null : evento.hora_checkin_inicio,
    hora_checkin_fim: evento.hora_checkin_inicio && evento.hora_fim,
    local: evento.local,
  };
}

/** Whether a service is over. */
export function passou(church: Church, { data, hora_fim }: Evento): boolean {
  const { dia, hora } = church.agora();
  return `${data} ${hora_fim ?? '23:59'}` < `${dia} ${hora}`;
}

/** A ministry has one schedule for a service of the church. */
export const escalaDoCulto = (
  church: Church,
  ministerioId: string,
  eventoId: string,
): Escala | undefined =>
  church.escalas
    .rows()
    .find((e) => e.quando.evento_id === eventoId && e.ministerio_id === ministerioId);

export const lugaresDe = (escala: Escala, pessoaId: string): Lugar[] =>
  escala.itens.filter((lugar) => lugar.pessoa_id === pessoaId);

/** Where no answer is asked, everybody counts as confirmed. */
export const respostaDe = (escala: Escala, lugar: Lugar): boolean | null =>
  escala.pedir_confirmacao ? lugar.confirmada : true;

/** Those schedules of a ministry, in the order in which they come. */
export const escalasEmOrdem = (
  church: Church,
  ministerioId: string,
  quais: (escala: Escala) => boolean,
) =>
  church.escalas
    .rows()
    .filter((escala) => escala.ministerio_id === ministerioId && quais(escala))
    .map((escala) => ({ escala, horario: horarioDa(church, escala) }))
    .sort(por(({ horario }) => `${horario.data} ${horario.hora_inicio ?? ''}`));

export const publicada = ({ status }: Escala) => status === 'publicada';

/** What the team sees, from a day on. */
export const escalasPublicadas = (church: Church, ministerioId: string, de = '') =>
  escalasEmOrdem(church, ministerioId, publicada).filter(({ horario }) => horario.data >= de);

/** Two spellings of one role. */
export const mesmaFuncao = (a: string, b: string) =>
  a.trim().toLowerCase() === b.trim().toLowerCase();

export const quantosEm = (itens: Lugar[], funcao: string) =>
  itens.filter((lugar) => mesmaFuncao(lugar.funcao, funcao)).length;

/** How many people a role still lacks. */
export const vagasNo = ({ funcao, quantidade }: Posto, itens: Lugar[]) =>
  Math.max(0, quantidade - quantosEm(itens, funcao));

export const vagasDe = (postos: Posto[], itens: Lugar[]) =>
  postos.reduce((soma, posto) => soma + vagasNo(posto, itens), 0);

/** How many people a service needs, role by role. */
export const postosDe = (church: Church, ministerioId: string, escala?: Escala): Posto[] =>
  escala?.postos ??
  church.funcoes
    .rows()
    .filter((funcao) => funcao.ministerio_id === ministerioId)
    .sort((a, b) => a.ordem - b.ordem)
    .map(({ nome, quantidade_padrao }) => ({ funcao: nome, quantidade: quantidade_padrao }));
