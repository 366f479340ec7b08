/** What a group studies together. */
export type Estudo = {
  id: string;
  ministerio_id: string;
  titulo: string;
  /** A gradient, a colour or a picture. */
  capa: string | null;
  ano: number;
  /** One of each ministry at most. */
  atual: boolean;
  devocional: { titulo: string; texto: string; versiculo: string } | null;
  licoes: { id: string; ordem: number; titulo: string }[];
  materiais: { id: string; tipo: string; nome: string; tamanho: string | null; url: string }[];
};

/** The lessons that one person has marked as done, also those that the study no longer has. */
export type ProgressoDoEstudo = {
  id: string;
  pessoa_id: string;
  estudo_id: string;
  licoes_concluidas: string[];
};

export const progressoId = (estudoId: string, pessoaId: string) => `${estudoId} ${pessoaId}`;

export type Versiculo = {
  id: string;
  ministerio_id: string;
  referencia: string;
  texto: string;
  data: string;
};

/** A small group that meets in somebody's home. */
export type Celula = {
  id: string;
  ministerio_id: string;
  nome: string;
  bairro: string | null;
  endereco: string | null;
  /** The account of who leads it, who may have left the ministry since. */
  lider_user_id: string | null;
  /** 0 is Sunday. */
  dia_semana: number | null;
  hora: string | null;
  zarovav_pessoa_ids: string[];
};

export type PedidoDeOracao = {
  id: string;
  ministerio_id: string;
  autor_nome: string;
  anonimo: boolean;
  texto: string;
  created_at: string;
  oram_count: number;
  destaque: boolean;
};

export type Testemunho = {
  id: string;
  ministerio_id: string;
  autora_nome: string;
  texto: string;
  created_at: string;
  foto: string | null;
};
