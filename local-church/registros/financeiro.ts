export const FORMAS = ['pix', 'dinheiro', 'cartao', 'transferencia', 'outro'] as const;

export const CATEGORIAS = [
  'alimentacao',
  'transporte',
  'hospedagem',
  'material',
  'repasse',
  'outros',
] as const;

/** An entry of a ministry's cash book. Nothing is deleted: a mistake gets a reversal. */
export type Lancamento = {
  id: string;
  ministerio_id: string;
  tipo: 'entrada' | 'saida';
  valor_centavos: number;
  data: string;
  forma: (typeof FORMAS)[number];
  /** What an exit was for. */
  categoria: (typeof CATEGORIAS)[number] | null;
  descricao: string;
  origem: 'mensalidade' | 'acao' | 'avulso';
  /** Who paid; null when it was nobody in particular. */
  pessoa_id: string | null;
  acao_id: string | null;
  comprovante: string | null;
  /** The entry that this one reverses. */
  estorno_de: string | null;
  /** Why it was reversed: told by the reversal. */
  motivo: string | null;
  /** The reversal of this entry. */
  estornado_por: string | null;
  /** The person who booked it. */
  criado_por: string;
  criado_em: string;
  /** Of a payment of dues. */
  cobertura: Cobertura | null;
};

/** Where the money of a payment of dues went when it was booked: `meses` and `credito` make up its value. */
export type Cobertura = {
  meses: NoMes[];
  credito: { ano: string; centavos: number } | null;
  /** What the months got besides, from credit that the person already had for a year. */
  do_credito: (NoMes & { ano: string })[];
};

export type NoMes = { mes: string; centavos: number };

/** The monthly dues of a ministry (the id). Its prices, by the month from which each holds. */
export type Mensalidade = {
  id: string;
  ligada: boolean;
  inicio: string;
  valores: { a_partir_de: string; valor_centavos: number }[];
};

/** Somebody pays no dues for a while, or a price of his or her own. */
export type Excecao = {
  id: string;
  ministerio_id: string;
  pessoa_id: string;
  tipo: 'isento' | 'valor';
  valor_centavos: number | null;
  de_mes: string;
  ate_mes: string | null;
};

/** An event or a campaign with money of its own in the ministry's book. */
export type Acao = {
  id: string;
  ministerio_id: string;
  nome: string;
  descricao: string | null;
  data: string | null;
  /** Each participant owes a value, or everybody gives towards a goal. */
  modo: 'inscricao' | 'arrecadacao';
  meta_centavos: number | null;
  valor_por_participante_centavos: number | null;
  parcelas: number | null;
  primeira_parcela: string | null;
  encerrada: boolean;
  participantes: Plano[];
};

/** What one participant agreed on; whatever is null follows the action. */
export type Plano = {
  pessoa_id: string;
  valor_centavos: number | null;
  parcela_centavos: number | null;
  primeira_parcela: string | null;
};

/** The accountability of a period as it was when somebody closed it. */
export type PrestacaoGuardada = {
  id: string;
  ministerio_id: string;
  rotulo: string;
  de: string;
  ate: string;
  criado_por: string;
  criado_em: string;
  retrato: object;
};
