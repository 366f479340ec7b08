/** When a person cannot serve. */
export type Indisponibilidade = {
  id: string;
  pessoa_id: string;
  /** Some days, or one weekday for good, which only leaders record. */
  tipo: 'periodo' | 'fixa';
  motivo: string;
  data_inicio: string | null;
  data_fim: string | null;
  /** 0 is Sunday. */
  dia_semana: number | null;
};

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
