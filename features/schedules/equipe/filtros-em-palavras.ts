/*
 * Turns the filters into the texts of their screens: the choices to tick, the current value of
 * each filter, and the count of schedules found. The filters hold ids, so names and titles are
 * looked up in the `OpcoesDosFiltros`; roles stand for themselves.
 */
import { contagem } from '@/core/domain/contagem';
import type {
  FiltrosDasEscalas,
  OpcoesDosFiltros,
} from '@/features/schedules/equipe/filtros-das-escalas';

/** The filters whose values come from the ministry's schedules. */
export type FiltroDeLista = 'pessoas' | 'musicas' | 'funcoes';

export type PaginaDosFiltros = 'principal' | 'tipo' | FiltroDeLista;

/** Something that can be ticked. */
export type EscolhaDoFiltro = { id: string; texto: string };

/**
 * A role has no id, so its spelling serves as both `id` and `texto`, and that spelling is what
 * `filtrarEscalas` later gets.
 */
export function escolhasDoFiltro(
  filtro: FiltroDeLista,
  { pessoas, musicas, funcoes }: OpcoesDosFiltros,
): EscolhaDoFiltro[] {
  return {
    pessoas: pessoas.map(({ pessoaId, nome }) => ({ id: pessoaId, texto: nome })),
    musicas: musicas.map(({ musicaId, titulo }) => ({ id: musicaId, texto: titulo })),
    funcoes: funcoes.map((funcao) => ({ id: funcao, texto: funcao })),
  }[filtro];
}

/** "Ana", "Ana e mais 2": the one chosen first stands for all. */
function primeiroEMais(
  escolhidos: readonly string[],
  nomeDe: (id: string) => string,
  nenhum: string,
): string {
  const [primeiro, ...outros] = escolhidos;
  if (primeiro === undefined) return nenhum;
  const nome = nomeDe(primeiro);
  return outros.length > 0 ? `${nome} e mais ${outros.length}` : nome;
}

/**
 * A chosen id may be missing from the options, for they are built from the schedules and songs at
 * hand. "Alguém" or "Música" then takes the name's place, and the filter still reads as set.
 */
export function valorDoFiltro(
  filtro: FiltroDeLista,
  filtros: FiltrosDasEscalas,
  { pessoas, musicas }: OpcoesDosFiltros,
): string {
  switch (filtro) {
    case 'pessoas':
      return primeiroEMais(
        filtros.pessoas,
        (id) => pessoas.find(({ pessoaId }) => pessoaId === id)?.nome ?? 'Alguém',
        'Qualquer pessoa',
      );
    case 'musicas':
      return primeiroEMais(
        filtros.musicas,
        (id) => musicas.find(({ musicaId }) => musicaId === id)?.titulo ?? 'Música',
        'Qualquer uma',
      );
    case 'funcoes':
      return primeiroEMais(filtros.funcoes, (funcao) => funcao, 'Qualquer uma');
  }
}

export const valorDoTipo = (tipo: FiltrosDasEscalas['tipo'], ministerio: string): string =>
  ({
    todas: `Cultos e só do ${ministerio}`,
    cultos: 'Só cultos da agenda',
    ministerio: `Só do ${ministerio}`,
  })[tipo];

/** "12 escalas", "1 escala com Ana Souza" */
export function quantasEscalas(
  n: number,
  { pessoas }: FiltrosDasEscalas,
  opcoes: OpcoesDosFiltros,
): string {
  // Two or more people leave `outra` defined, so no name is added: one name would misstate whose
  // schedules were counted. With nobody chosen `unica` is undefined and the search finds no one.
  const [unica, outra] = pessoas;
  const pessoa =
    outra === undefined ? opcoes.pessoas.find(({ pessoaId }) => pessoaId === unica) : undefined;
  return contagem(n, 'escala', 'escalas') + (pessoa ? ` com ${pessoa.nome}` : '');
}
