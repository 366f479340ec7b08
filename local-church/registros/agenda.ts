/** An event of the church's own agenda; services are those of the kind "culto". */
export type Evento = {
  id: string;
  serie_id: string | null;
  nome: string;
  descricao: string | null;
  tipo: string;
  data: string;
  hora_inicio: string;
  hora_fim: string | null;
  /** From then to the end, whoever serves can record his or her presence. */
  hora_checkin_inicio: string | null;
  local: string;
  capa: string | null;
  link: string | null;
  cancelado: boolean;
};

/** A meeting that a ministry publishes. */
export type Encontro = {
  id: string;
  ministerio_id: string;
  serie_id: string | null;
  titulo: string;
  descricao: string | null;
  data: string;
  hora: string;
  local: string | null;
  maps_url: string | null;
  categoria: string;
  cancelado: boolean;
  vagas: number | null;
  visibilidade: 'igreja' | 'ministerio';
  mostrar_no_site: boolean;
  confirmadas_pessoa_ids: string[];
};

/** A member's own check-in at a service, one for each ministry in which it counts. */
export type Presenca = {
  id: string;
  evento_id: string;
  ministerio_id: string;
  pessoa_id: string;
  registrada_em: string;
};

export type StatusDaPresenca = 'presente' | 'falta' | 'justificada';

/** What a leader says about somebody at a service. */
export type CorrecaoDaPresenca = {
  id: string;
  evento_id: string;
  ministerio_id: string;
  pessoa_id: string;
  status: StatusDaPresenca;
};

/** The id of a check-in and of a leader's mark: one of each for a person, a ministry and a service. */
export const presencaId = (ministerioId: string, eventoId: string, pessoaId: string) =>
  `${ministerioId} ${eventoId} ${pessoaId}`;
