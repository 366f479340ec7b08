/*
 * Reads and writes a ministry's cash book and shapes its entries for the wire. A new entry goes
 * through `completo`, which fills the blanks, and `lancar`, which stores it. A wrong entry isn't
 * removed: `estornar` answers it with a contrary one, and the two point at each other by id. For
 * reading, `extrato` sorts entries and gives each the names that belong to its ids.
 */
import { randomUUID } from 'node:crypto';
import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';
import type { Lancamento } from '@/local-church/registros/financeiro';

/** The cash book of a ministry, in the order in which it was written. */
export const livroDo = (church: Church, ministerioId: string): Lancamento[] =>
  church.lancamentos.rows().filter(({ ministerio_id }) => ministerio_id === ministerioId);

/**
 * Cuts a day down to its month, '2026-03-08' to '2026-03'; in this form months also compare
 * correctly as strings.
 */
export const mesAtual = (church: Church) => church.agora().dia.slice(0, 7);

/**
 * An unknown id gives an empty name, so callers needn't check for one.
 */
export const nomeDe = (church: Church, pessoaId: string) =>
  church.pessoas.get(pessoaId)?.nome ?? '';

/** The ministry's people, by name. */
export const pessoasDo = (church: Church, ministerioId: string) =>
  church.vinculos
    .rows()
    .filter(({ ministerio_id }) => ministerio_id === ministerioId)
    .map(({ pessoa_id, desde }) => ({ pessoa_id, nome: nomeDe(church, pessoa_id), desde }))
    .sort(por(({ nome }) => nome));

/**
 * What each entry must bring. Any other field may come too and wins over the default in
 * `completo`, even when it is given as undefined, since `novo` is spread last.
 */
type NovoLancamento = Pick<
  Lancamento,
  'ministerio_id' | 'tipo' | 'valor_centavos' | 'data' | 'forma' | 'descricao' | 'criado_por'
> &
  Partial<Lancamento>;

/** Whatever the entry doesn't say is empty. */
export const completo = (novo: NovoLancamento, criado_em: string): Lancamento => ({
  id: randomUUID(),
  categoria: null,
  origem: 'avulso',
  pessoa_id: null,
  acao_id: null,
  comprovante: null,
  estorno_de: null,
  motivo: null,
  estornado_por: null,
  cobertura: null,
  criado_em,
  ...novo,
});

export const lancar = (church: Church, novo: NovoLancamento) =>
  church.lancamentos.put(completo(novo, church.now().toISOString()));

/** Books the contrary entry, today. */
export function estornar(
  church: Church,
  errado: Lancamento,
  { motivo, criado_por }: { motivo: string; criado_por: string },
): Lancamento {
  const { ministerio_id, valor_centavos, forma, categoria, descricao } = errado;
  const { origem, pessoa_id, acao_id } = errado;
  // The amount stays and the direction flips: an 'entrada' of 5000 is answered by a 'saida' of
  // 5000. `cobertura` is left out and so becomes null, which keeps the contrary entry from
  // counting as a payment of dues in `cobrancaDe`.
  const estorno = lancar(church, {
    ministerio_id,
    tipo: errado.tipo === 'entrada' ? 'saida' : 'entrada',
    valor_centavos,
    data: church.agora().dia,
    forma,
    categoria,
    descricao,
    origem,
    pessoa_id,
    acao_id,
    estorno_de: errado.id,
    motivo,
    criado_por,
  });
  // Comes second because it needs the new entry's id. The amount and day of the wrong entry stay
  // as booked.
  church.lancamentos.change(errado.id, { estornado_por: estorno.id });
  return estorno;
}

/** On the wire. */
export function linhaDoLancamento(church: Church, lancamento: Lancamento) {
  const { ministerio_id: _, criado_por, cobertura: __, pessoa_id, ...linha } = lancamento;
  // Without a person `pessoa_nome` stays null, but an id that finds nobody gives ''. `acao_nome`
  // is null in both cases.
  return {
    ...linha,
    pessoa_nome: pessoa_id && nomeDe(church, pessoa_id),
    acao_nome: linha.acao_id && (church.acoes.get(linha.acao_id)?.nome ?? null),
    criado_por_nome: nomeDe(church, criado_por),
  };
}

/** The latest day first, and of one day what was booked last. */
export const doMaisNovo = (lancamentos: readonly Lancamento[]) =>
  [...lancamentos].sort(por(({ data }) => data)).reverse();

/**
 * Pass the entries in the order of the book: that order decides between two of the same day.
 */
export const extrato = (church: Church, lancamentos: readonly Lancamento[]) =>
  doMaisNovo(lancamentos).map((lancamento) => linhaDoLancamento(church, lancamento));
