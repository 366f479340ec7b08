export type Ministerio = {
  id: string;
  nome: string;
  descricao: string;
  cor: string;
  icone: string;
  /** Serves with schedules; otherwise a group that meets. */
  servico: boolean;
  /** Null where nobody has ever switched one. */
  abas: string[] | null;
  politica_recursos: 'padrao' | 'zarovav_aprovados' | 'vinculados';
  capa: string | null;
  logo: string | null;
};

/** A person in a ministry. */
export type Vinculo = {
  id: string;
  ministerio_id: string;
  pessoa_id: string;
  tipo_vinculo: 'voluntario' | 'participante';
  lidera: boolean;
  tesoureiro: boolean;
  funcao_ids: string[];
  desde: string;
};

/** What somebody does when a ministry serves. */
export type Funcao = {
  id: string;
  ministerio_id: string;
  nome: string;
  emoji: string | null;
  ordem: number;
  /** How many people a service usually needs for it. */
  quantidade_padrao: number;
};

/** Somebody asked to serve. */
export type PedidoParaServir = {
  id: string;
  ministerio_id: string;
  /** Null: the church has no record of the person. */
  pessoa_id: string | null;
  nome: string;
  telefone: string | null;
  area: string | null;
  criado_em: string;
};

export type Aviso = {
  id: string;
  /** Null: a notice of the whole church. */
  ministerio_id: string | null;
  titulo: string;
  corpo: string;
  criado_em: string;
  autor_id: string | null;
  ativo: boolean;
  inicio_em: string | null;
  fim_em: string | null;
};

export type Banner = {
  id: string;
  /** Null: a banner of the whole church. */
  ministerio_id: string | null;
  imagem: string;
  titulo: string | null;
  etiqueta: string | null;
  subtitulo: string | null;
  link: string | null;
  ordem: number;
  ativo_ate: string | null;
};

/** The way of one person (the id) through a track of the church. */
export type Jornada = {
  id: string;
  trilha_nome: string;
  etapas: { nome: string; concluida: boolean }[];
};
