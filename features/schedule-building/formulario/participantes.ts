import type { CultoDoMes, VoluntarioDoMes } from '@/core/data/schedule-months';
import { collator } from '@/core/domain/collator';
import { chaveDaFuncao, mesmaFuncao } from '@/core/domain/mesma-funcao';
import { semAcento } from '@/core/domain/sem-acento';
import type { ItemDaEscala } from '@/features/schedule-building/formulario/rascunho';

/** Each role once, as it is first written. */
function semRepetidas(funcoes: readonly string[]): string[] {
  const unicas = new Map<string, string>();
  for (const funcao of funcoes) {
    const chave = chaveDaFuncao(funcao);
    if (chave && !unicas.has(chave)) unicas.set(chave, funcao.trim());
  }
  return [...unicas.values()];
}

/** What there is to do: what the service needs first, then what its people do besides. */
export const funcoesDisponiveis = (
  equipe: readonly VoluntarioDoMes[],
  culto?: Pick<CultoDoMes, 'postos'>,
): string[] =>
  semRepetidas([
    ...(culto?.postos ?? []).map(({ funcao }) => funcao),
    ...equipe.flatMap(({ funcoes }) => funcoes),
  ]);

/** What somebody may be asked to do here: their own roles, or any where the church knows none. */
export function funcoesDaPessoa(
  pessoa: Pick<VoluntarioDoMes, 'funcoes'> | undefined,
  funcoes: readonly string[],
): readonly string[] {
  const proprias = semRepetidas(pessoa?.funcoes ?? []);
  if (proprias.length === 0) return funcoes;
  return proprias.map((propria) => funcoes.find((uma) => mesmaFuncao(uma, propria)) ?? propria);
}

export type GrupoDaFuncao = { funcao: string; pessoas: ItemDaEscala[] };

/** Those who serve, role by role, each by name. */
export function participantesPorFuncao(
  itens: readonly ItemDaEscala[],
  ordem: readonly string[],
  nomeDe: (pessoaId: string) => string,
): GrupoDaFuncao[] {
  const funcoes = semRepetidas([...ordem, ...itens.map(({ funcao }) => funcao)]);
  return funcoes.flatMap((funcao) => {
    const pessoas = itens
      .filter((item) => mesmaFuncao(item.funcao, funcao))
      .sort((a, b) => collator.compare(nomeDe(a.pessoaId), nomeDe(b.pessoaId)));
    return pessoas.length > 0 ? [{ funcao, pessoas }] : [];
  });
}

/** Made once for each person, as the search runs at every letter typed. */
const textosDeBusca = new WeakMap<VoluntarioDoMes, string[]>();

function textosDe(pessoa: VoluntarioDoMes): string[] {
  const prontos = textosDeBusca.get(pessoa) ?? [pessoa.nome, ...pessoa.funcoes].map(semAcento);
  textosDeBusca.set(pessoa, prontos);
  return prontos;
}

/** By name or role, in the order of their names. */
export function equipeFiltrada(
  equipe: readonly VoluntarioDoMes[],
  busca: string,
): VoluntarioDoMes[] {
  const termo = semAcento(busca);
  return equipe
    .filter((pessoa) => textosDe(pessoa).some((texto) => texto.includes(termo)))
    .sort((a, b) => collator.compare(a.nome, b.nome));
}

/** Gives one place another role. Whoever has that role already keeps it once. */
export const trocarFuncao = (
  itens: readonly ItemDaEscala[],
  item: ItemDaEscala,
  funcao: string,
): ItemDaEscala[] => {
  const jaTem = itens.some(
    (outro) =>
      outro !== item && outro.pessoaId === item.pessoaId && mesmaFuncao(outro.funcao, funcao),
  );
  return itens.flatMap((um) => (um !== item ? [um] : jaTem ? [] : [{ ...um, funcao }]));
};
