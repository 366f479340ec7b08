import { isoToBrDate } from '@/core/domain/datas';
import type {
  CategoriaDeSaida,
  FormaDePagamento,
  Lancamento,
  PagamentoNaAcao,
} from '@/features/finance/registros';

/** In the order in which they are offered. */
export const FORMAS: readonly FormaDePagamento[] = [
  'pix',
  'dinheiro',
  'cartao',
  'transferencia',
  'outro',
];

export const FORMA_LABEL: Readonly<Record<string, string | undefined>> = {
  pix: 'Pix',
  dinheiro: 'Dinheiro',
  cartao: 'Cartão',
  transferencia: 'Transferência',
  outro: 'Outro',
} satisfies Record<FormaDePagamento, string>;

export const CATEGORIAS_DE_SAIDA: readonly CategoriaDeSaida[] = [
  'alimentacao',
  'transporte',
  'hospedagem',
  'material',
  'repasse',
  'outros',
];

export const CATEGORIA_LABEL: Readonly<Record<string, string | undefined>> = {
  alimentacao: 'Alimentação',
  transporte: 'Transporte',
  hospedagem: 'Hospedagem e local',
  material: 'Material',
  repasse: 'Repasse à igreja',
  outros: 'Outros',
} satisfies Record<CategoriaDeSaida, string>;

export function rotuloDaOrigem(origem: string, acaoNome?: string): string {
  if (origem === 'acao') return acaoNome || 'Ação';
  return origem === 'mensalidade' ? 'Mensalidades' : 'Avulso (ofertas)';
}

/** One of a pair that cancels out: a reversal, or an entry that has one. */
export const anulado = ({ estornoDe, estornadoPor }: Lancamento): boolean =>
  Boolean(estornoDe || estornadoPor);

type Pago = Pick<PagamentoNaAcao, 'estornado' | 'data' | 'forma' | 'motivoDoEstorno'>;

/** The line under what somebody has paid; `cobriu`: what it was for. */
export const detalheDoPagamento = (
  { estornado, data, forma, motivoDoEstorno }: Pago,
  ...cobriu: readonly (string | false)[]
): string =>
  [
    estornado && 'Estornado',
    isoToBrDate(data),
    FORMA_LABEL[forma] ?? forma,
    ...cobriu,
    motivoDoEstorno && `"${motivoDoEstorno}"`,
  ]
    .filter(Boolean)
    .join(' · ');

/** The line under an entry's description; `semAcao` where it stands inside its own action. */
export function detalheDoLancamento(lancamento: Lancamento, semAcao = false): string {
  const { origem, acaoNome, descricao, categoria, pessoaNome, motivo, criadoPorNome } = lancamento;
  return [
    origem === 'mensalidade' && 'Mensalidade',
    !semAcao && acaoNome && !descricao.includes(acaoNome) && acaoNome,
    categoria && CATEGORIA_LABEL[categoria],
    pessoaNome,
    motivo && `"${motivo}"`,
    criadoPorNome && `por ${criadoPorNome}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
