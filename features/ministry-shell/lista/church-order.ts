import type { MinistrySummary } from '@/core/data/ministries';
import { collator } from '@/core/domain/collator';
import { semAcento } from '@/core/domain/sem-acento';
import { GRUPOS_DA_IGREJA } from '@/core/settings';

/** The first pattern that a name matches decides: "Obreiros do Louvor" are "obreiro". */
const ORDEM: readonly (readonly string[])[] = [
  ['obreiro'],
  ['kids', 'criança', 'infantil'],
  ['louvor'],
  ['mídia', 'midia'],
  ...GRUPOS_DA_IGREJA.map((palavra) => [palavra.toLowerCase()]),
];

function posicao(nome: string): number {
  const minusculo = nome.toLowerCase();
  const achada = ORDEM.findIndex((palavras) => palavras.some((p) => minusculo.includes(p)));
  return achada < 0 ? ORDEM.length : achada;
}

/** The order in which the church names its ministries. */
export const sortMinistriesChurchOrder = <M extends { nome: string }>(
  ministerios: readonly M[],
): M[] =>
  ministerios
    .map((ministerio) => ({ ministerio, posicao: posicao(ministerio.nome) }))
    .sort((a, b) => a.posicao - b.posicao || collator.compare(a.ministerio.nome, b.ministerio.nome))
    .map(({ ministerio }) => ministerio);

export function groupMemberMinistriesByType<M extends { nome: string; servico: boolean }>(
  ministerios: readonly M[],
): { servico: M[]; convivencia: M[]; ordered: M[] } {
  const emOrdem = sortMinistriesChurchOrder(ministerios);
  const servico = emOrdem.filter((ministerio) => ministerio.servico);
  const convivencia = emOrdem.filter((ministerio) => !ministerio.servico);
  return { servico, convivencia, ordered: [...servico, ...convivencia] };
}

type Pesquisavel = Pick<MinistrySummary, 'nome' | 'descricao'> & {
  lideranca: readonly { nome: string }[];
};

/** By its name, its description or one of its leaders; accents don't matter. */
export function filterMinistriesBySearch<M extends Pesquisavel>(
  ministerios: readonly M[],
  busca: string,
): M[] {
  // Most lists aren't searched, and the first `normalize` costs a cheap phone several milliseconds.
  const procurado = busca && semAcento(busca);
  if (!procurado) return [...ministerios];
  return ministerios.filter(({ nome, descricao, lideranca }) =>
    [nome, descricao, ...lideranca.map((lider) => lider.nome)].some((texto) =>
      semAcento(texto).includes(procurado),
    ),
  );
}
