/*
 * Builds the absences of people and the requests that ask a team when it can serve, with the
 * answers to one of them. Days are worked out from hoje, so that one absence falls in the next
 * month and two on the coming Sunday. Answers are tied to a request by its id and to the services
 * of the current month by theirs.
 */
import {
  type Indisponibilidade,
  type PedidoDeDisponibilidade,
  type RespostaDeDisponibilidade,
  respostaId,
} from '@/local-church/registros/disponibilidade';
import { cultoDeQuartaId, domingos, quartas, seedEventos } from '@/local-church/seed/agenda';
import { FALTA_NO_DOMINGO } from '@/local-church/seed/equipes';
import { pessoaId } from '@/local-church/seed/pessoas';
import { instanteDe, somarDias, somarMeses } from '@/local-church/tempo';

/**
 * Shared by the closed request and its answers; with two different values the answers would belong
 * to no request.
 */
const PEDIDO_ENCERRADO = 'pedido-deste-mes';

/**
 * What each absence has to state itself. The rest may be left out, as the map at the end of
 * seedIndisponibilidades fills it in.
 */
type Marcada = Pick<Indisponibilidade, 'id' | 'pessoa_id' | 'motivo'> & Partial<Indisponibilidade>;

export function seedIndisponibilidades(hoje: string): Indisponibilidade[] {
  // The first seven characters of a date are its year and month, so '2024-05-10' gives '2024-05'
  // and then '2024-06'. In that form it also serves as the prefix that picks the Wednesdays of the
  // month.
  const mesQueVem = somarMeses(hoje.slice(0, 7), 1);
  // Far enough ahead that it never meets a service at which she serves.
  const plantao = quartas(hoje, 0, 8).filter((dia) => dia.startsWith(mesQueVem))[2] ?? hoje;
  const domingo = domingos(hoje, 0, 1)[0] ?? hoje;
  // An absence of a single day has the same start and end.
  const noDomingo = { data_inicio: domingo, data_fim: domingo };
  const ausencias: Marcada[] = [
    {
      id: 'indisponivel-plantao',
      pessoa_id: pessoaId('ana'),
      motivo: 'Plantão no hospital',
      data_inicio: plantao,
      data_fim: somarDias(plantao, 1),
    },
    {
      id: 'indisponivel-aula',
      pessoa_id: pessoaId('ana'),
      tipo: 'fixa',
      motivo: 'Aula de inglês à noite',
      dia_semana: 1,
      registrado_por: pessoaId('davi'),
    },
    {
      id: 'indisponivel-viagem',
      pessoa_id: pessoaId('priscila'),
      motivo: 'Viagem',
      observacao: 'Avisou por telefone. Volta na segunda.',
      registrado_por: pessoaId('davi'),
      ...noDomingo,
    },
    {
      id: 'indisponivel-gripe',
      pessoa_id: pessoaId(FALTA_NO_DOMINGO),
      motivo: 'Saúde',
      registrado_por: pessoaId('kezia'),
      ...noDomingo,
    },
  ];
  // Defaults come first and the absence last, so its own fields win: the weekly class replaces
  // 'periodo' with 'fixa' and keeps null dates. The position sets the day of entry, from yesterday
  // for the first to four days ago for the fourth.
  return ausencias.map((ausencia, ordem) => ({
    tipo: 'periodo',
    observacao: null,
    data_inicio: null,
    data_fim: null,
    dia_semana: null,
    registrado_por: null,
    em: instanteDe(somarDias(hoje, -1 - ordem), '21:15'),
    saidas: [],
    ...ausencia,
  }));
}

/**
 * The first request is still open, with six days left to answer; the second closed twelve days
 * ago. Both months are in year-month form, without a day.
 */
export const seedPedidosDeDisponibilidade = (hoje: string): PedidoDeDisponibilidade[] => [
  {
    id: 'pedido-do-mes-que-vem',
    ministerio_id: 'min-louvor',
    mes: somarMeses(hoje.slice(0, 7), 1),
    pedido_em: instanteDe(somarDias(hoje, -2), '18:00'),
    respostas_ate: somarDias(hoje, 6),
    recado: 'Respondam com calma, mas respondam! Assim ninguém é pego de surpresa.',
  },
  {
    id: PEDIDO_ENCERRADO,
    ministerio_id: 'min-louvor',
    mes: hoje.slice(0, 7),
    pedido_em: instanteDe(somarDias(hoje, -30), '18:00'),
    respostas_ate: somarDias(hoje, -12),
    recado: null,
  },
];

/** The three who answered can come to everything but the prayer on Wednesdays. */
export const seedRespostasDeDisponibilidade = (hoje: string): RespostaDeDisponibilidade[] =>
  ['ana', 'caio', 'rebeca'].flatMap((quem) =>
    seedEventos(hoje)
      .filter(({ tipo, data }) => tipo === 'culto' && data.startsWith(hoje.slice(0, 7)))
      .map(({ id, data }) => ({
        id: respostaId(PEDIDO_ENCERRADO, pessoaId(quem), id),
        pedido_id: PEDIDO_ENCERRADO,
        pessoa_id: pessoaId(quem),
        evento_id: id,
        pode: id !== cultoDeQuartaId(data),
      })),
  );
