export type Lugar = {
  pessoa_id: string;
  funcao: string;
  /** Null until the person has answered. */
  confirmada: boolean | null;
  precisa_substituto: boolean;
  motivo_substituto: string | null;
  /** Placed by a leader's hand, so the automatic month leaves it alone. */
  manual: boolean;
};

/** How many people a service needs in a role. */
export type Posto = { funcao: string; quantidade: number };

export type MusicaDoCulto = {
  musica_id: string;
  versao_id: string;
  tom: string | null;
  observacao: string | null;
};

export type Momento = {
  id: string;
  titulo: string;
  responsavel: string | null;
  duracao_segundos: number | null;
  musica_id: string | null;
};

/** A service of the church, whose day, hour and place the schedule follows, or the ministry's own date. */
export type QuandoDaEscala =
  | { evento_id: string }
  | { evento_id: null; data: string; hora: string | null; local: string | null };

/** A ministry's schedule for one date: who serves, what is sung, in which order. */
export type Escala = {
  id: string;
  ministerio_id: string;
  nome: string | null;
  quando: QuandoDaEscala;
  status: 'publicada' | 'rascunho';
  pedir_confirmacao: boolean;
  observacoes: string | null;
  recorrencia_id: string | null;
  /** Null: as many people as the ministry usually needs. */
  postos: Posto[] | null;
  itens: Lugar[];
  musicas: MusicaDoCulto[];
  roteiro: Momento[];
};

/** Somebody asked for a substitute and has left the place since. */
export type Substituicao = { id: string; escala_id: string; pessoa_id: string; funcao: string };

export type ModeloDeRoteiro = {
  id: string;
  ministerio_id: string;
  nome: string;
  itens: Momento[];
};
