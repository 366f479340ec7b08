/** An entry of a ministry's cash book. Nothing is deleted: a mistake gets a reversal. */
export type Lancamento = {
  id: string;
  ministerio_id: string;
  tipo: 'entrada' | 'saida';
  /** Who paid; null when it was nobody in particular. */
  pessoa_id: string | null;
  valor_centavos: number;
  data: string;
  descricao: string;
  /** The reversal of this entry. */
  estornado_por: string | null;
  /** The entry that this one reverses. */
  estorno_de: string | null;
};
