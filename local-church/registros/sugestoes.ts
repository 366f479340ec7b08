export type TipoDaSugestao = 'equipe' | 'repertorio';

export type ItemDaSugestao = {
  titulo: string;
  motivo: string;
  secao: 'escalar' | 'quantas' | 'equipe' | 'disponibilidade' | 'resumo-presenca' | 'repertorio';
  /** Whether it helped; null: nobody has said. */
  util: boolean | null;
};

/** What the machine made of a ministry's numbers. The newest of its kind and period counts. */
export type Sugestao = {
  id: string;
  ministerio_id: string;
  tipo: TipoDaSugestao;
  meses: number;
  gerada_em: string;
  modelo: string;
  /** All that was sent out of the church for it. */
  enviado: string;
  itens: ItemDaSugestao[];
};
