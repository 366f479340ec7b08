export type Crianca = {
  id: string;
  nome: string;
  apelido: string | null;
  data_nascimento: string;
  sexo: 'M' | 'F' | null;
  foto: string | null;
  /** Whom to call. Who may bring and take the child is another matter: `Responsavel`. */
  responsaveis: { nome: string; telefone: string }[];
  alergias: string | null;
  observacoes_saude: string | null;
  observacoes: string | null;
  autoriza_imagem: boolean;
  autoriza_terceiros: boolean;
  pessoas_autorizadas: string | null;
  turma_id: string | null;
  revisao_pendente: boolean;
  ativo: boolean;
};

/** What a record says where nobody has said anything. */
export const FICHA_EM_BRANCO: Omit<Crianca, 'id' | 'nome' | 'data_nascimento'> = {
  apelido: null,
  sexo: null,
  foto: null,
  responsaveis: [],
  alergias: null,
  observacoes_saude: null,
  observacoes: null,
  autoriza_imagem: false,
  autoriza_terceiros: false,
  pessoas_autorizadas: null,
  turma_id: null,
  revisao_pendente: false,
  ativo: true,
};

/** A person of the church who sees the child in the app and checks it in. */
export type Responsavel = {
  id: string;
  crianca_id: string;
  pessoa_id: string;
  parentesco: string;
  pode_retirar: boolean;
  pode_editar: boolean;
};

/** A class by age, in whole years, both ends included. */
export type Turma = {
  id: string;
  nome: string;
  faixa_min: number;
  faixa_max: number;
  cor: string;
  sala: string | null;
};

/** A class's room at one service. */
export type Sala = {
  id: string;
  turma_id: string;
  evento_id: string;
  data: string;
  hora_inicio: string;
  hora_fim: string;
  hora_checkin_inicio: string | null;
  capacidade: number;
};

export type Checkin = {
  id: string;
  sala_id: string;
  crianca_id: string;
  codigo: string;
  grupo_id: string;
  codigo_grupo: string;
  registrado_em: string;
  origem: 'responsavel' | 'equipe';
  registrado_por: string;
  /** False: made while the printer was off, so the child wears no label. */
  etiqueta: boolean;
  saida_em: string | null;
  saida_origem: 'responsavel' | 'equipe' | null;
};

/** The label printer at the entrance: one record. */
export type Impressora = {
  id: 'kids';
  ativa: boolean;
  alterado_em: string | null;
  /** A person's id. */
  alterado_por: string | null;
};
