/*
 * Turns a month's services into one row per team member, plus the figures that sum them up. Roles
 * are first gathered per service, then handed to each person as one entry, and the rows are sorted
 * last.
 */
import type { CultoDoMes, MesDeEscalas, VoluntarioDoMes } from '@/core/data/schedule-months';
import { collator } from '@/core/domain/collator';

export type CultoDaPessoa = Pick<CultoDoMes, 'eventoId' | 'nome' | 'data' | 'hora'> & {
  /** All that the person does there. */
  funcao: string;
};

/**
 * `n` is the length of `cultos`.
 */
export type VezesDaPessoa = { pessoa: VoluntarioDoMes; n: number; cultos: CultoDaPessoa[] };

export type QuantasVezes = {
  /** Who serves least comes first. */
  linhas: VezesDaPessoa[];
  /**
   * Not rounded.
   */
  media: number;
  minimo: number;
  maximo: number;
  semEscala: number;
  /** What a full bar stands for. */
  escala: number;
};

/** At how many services of a month each one of the team serves. */
export function quantasVezes({ cultos, equipe }: MesDeEscalas): QuantasVezes {
  // Starting from the team gives those who never serve an empty list, and so a row with 0.
  const porPessoa = new Map<string, CultoDaPessoa[]>(equipe.map(({ pessoaId }) => [pessoaId, []]));
  for (const { eventoId, nome, data, hora, cancelado, itens } of cultos) {
    if (cancelado) continue;
    const funcoes = new Map<string, string[]>();
    for (const { pessoaId, funcao } of itens) {
      funcoes.set(pessoaId, [...(funcoes.get(pessoaId) ?? []), funcao]);
    }
    for (const [pessoaId, dela] of funcoes) {
      // Someone scheduled who is no longer in the team has no list here and is passed over.
      porPessoa.get(pessoaId)?.push({ eventoId, nome, data, hora, funcao: dela.join(' · ') });
    }
  }
  const linhas = equipe
    .map((pessoa) => {
      const dela = porPessoa.get(pessoa.pessoaId) ?? [];
      return { pessoa, n: dela.length, cultos: dela };
    })
    .sort((a, b) => a.n - b.n || collator.compare(a.pessoa.nome, b.pessoa.nome));
  // Relies on the sorting above: the last row has the highest count, the first the lowest.
  const maximo = linhas.at(-1)?.n ?? 0;
  return {
    linhas,
    media: linhas.reduce((soma, { n }) => soma + n, 0) / Math.max(linhas.length, 1),
    minimo: linhas[0]?.n ?? 0,
    maximo,
    semEscala: linhas.filter(({ n }) => n === 0).length,
    escala: Math.max(maximo, 1),
  };
}
