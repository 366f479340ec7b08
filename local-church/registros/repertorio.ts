export type Versao = {
  id: string;
  nome: string;
  tom: string | null;
  bpm: number | null;
  duracao_segundos: number | null;
  observacao: string | null;
  classificacoes: string[];
  video: string | null;
  letra: string | null;
  cifra: string | null;
  audio: string | null;
  referencias: { titulo: string; url: string }[];
};

export type Musica = {
  id: string;
  ministerio_id: string;
  titulo: string;
  artista: string;
  album: string | null;
  observacao: string | null;
  capa: string | null;
  atualizada_em: string;
  na_lixeira: boolean;
  /** The first is the main one. */
  versoes: Versao[];
};

export type Pasta = {
  id: string;
  ministerio_id: string;
  nome: string;
  descricao: string | null;
  itens: { musica_id: string; versao_id: string | null }[];
};

/** The ordered classification names of a ministry (the id). */
export type Classificacoes = { id: string; nomes: string[] };

/** One page found, or some among which the leader chooses. */
type PaginaAchada =
  { url: string } | { opcoes: { titulo: string; artista: string; url: string }[] };

/** A track of the online catalogue. */
export type Faixa = {
  deezer_id: number;
  titulo: string;
  artista: string;
  link: string;
  album?: string;
  capa?: string;
  duracao_segundos?: number;
  /** A few seconds to listen to. */
  previa?: string;
  bpm?: number;
  letra?: PaginaAchada;
  cifra?: PaginaAchada;
};
