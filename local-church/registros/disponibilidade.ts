import type { Lugar } from '@/local-church/registros/escalas';

/** A place that somebody left, and how it was. */
export type Saida = {
  escala_id: string;
  lugar: Lugar;
  /** Where the place stood among the others. */
  ordem: number;
  /** How many held the same role, the one who left among them. */
  ocupados: number;
};

/** When a person cannot serve. */
export type Indisponibilidade = {
  id: string;
  pessoa_id: string;
  /** Some days, or one weekday for good, which only leaders record. */
  tipo: 'periodo' | 'fixa';
  motivo: string;
  observacao: string | null;
  data_inicio: string | null;
  data_fim: string | null;
  /** 0 is Sunday. */
  dia_semana: number | null;
  /** The leader who recorded it; null: the person did. */
  registrado_por: string | null;
  em: string;
  /** What the person left because of it. */
  saidas: Saida[];
};

/** The same before it is recorded. */
export type Ausencia = Omit<Indisponibilidade, 'id' | 'em' | 'saidas'>;

/** A ministry asks its team who can serve in a month. */
export type PedidoDeDisponibilidade = {
  id: string;
  ministerio_id: string;
  mes: string;
  pedido_em: string;
  respostas_ate: string;
  recado: string | null;
};

export type RespostaDeDisponibilidade = {
  id: string;
  pedido_id: string;
  pessoa_id: string;
  evento_id: string;
  pode: boolean;
};

export const respostaId = (pedidoId: string, pessoaId: string, eventoId: string) =>
  `${pedidoId} ${pessoaId} ${eventoId}`;
