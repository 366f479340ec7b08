/*
 * Narrows a ministry's schedules by the chosen filters and works out what there is to choose from.
 * `opcoesDosFiltros` gathers people, roles and songs for the choices; the ids and role spellings
 * picked from them go into a `FiltrosDasEscalas`, which `filtrarEscalas` applies. Roles are free
 * text, so both sides compare them through `chaveDaFuncao` and not letter by letter.
 */
import type { ResumoDaEscala } from '@/core/data/services';
import { collator } from '@/core/domain/collator';
import { chaveDaFuncao } from '@/core/domain/mesma-funcao';
import type { EscalaDoMinisterio } from '@/features/schedules/escala-do-ministerio';

/**
 * An empty list sets no limit. Within a list one match is enough, while the different kinds of
 * filter must all be met.
 */
export type FiltrosDasEscalas = {
  soAsMinhas: boolean;
  pessoas: string[];
  musicas: string[];
  funcoes: string[];
  tipo: 'todas' | 'cultos' | 'ministerio';
};

export const FILTROS_VAZIOS: FiltrosDasEscalas = {
  soAsMinhas: false,
  pessoas: [],
  musicas: [],
  funcoes: [],
  tipo: 'todas',
};

/** Thousands of lines repeat a few roles, and the phone takes its time over each text. */
function funcaoEntre(escolhidas: readonly string[]) {
  const chaves = new Set(escolhidas.map(chaveDaFuncao));
  const vistas = new Map<string, boolean>();
  return (funcao: string): boolean => {
    // A remembered false is an answer too; only undefined means that this spelling is new.
    const antes = vistas.get(funcao);
    if (antes !== undefined) return antes;
    const esta = chaves.has(chaveDaFuncao(funcao));
    vistas.set(funcao, esta);
    return esta;
  };
}

/** `musicasDe`: the songs of a schedule, where they are known. */
export function filtrarEscalas(
  escalas: readonly EscalaDoMinisterio[],
  { soAsMinhas, pessoas, musicas, funcoes, tipo }: FiltrosDasEscalas,
  musicasDe?: (escalaId: string) => readonly string[] | undefined,
): EscalaDoMinisterio[] {
  const serve = funcaoEntre(funcoes);
  return escalas.filter(({ escalaId, linhas, minhas, soDoMinisterio }) => {
    if (soAsMinhas && minhas.length === 0) return false;
    // With 'cultos' the right side is false, so a schedule of the ministry's own is dropped; with
    // 'ministerio' it is the one kept.
    if (tipo !== 'todas' && soDoMinisterio !== (tipo === 'ministerio')) return false;
    // Person and role are checked apart: Ana on one line and "Violão" on another person's line
    // satisfy both filters.
    if (pessoas.length > 0 && !linhas.some(({ pessoaId }) => pessoas.includes(pessoaId))) {
      return false;
    }
    if (funcoes.length > 0 && !linhas.some(({ funcao }) => serve(funcao))) return false;
    // A schedule whose songs aren't known counts as having none, so it drops out as soon as a song
    // is chosen.
    return musicas.length === 0 || (musicasDe?.(escalaId) ?? []).some((id) => musicas.includes(id));
  });
}

export type PessoaDoFiltro = { pessoaId: string; nome: string; foto?: string };
export type MusicaDoFiltro = ResumoDaEscala['listaDeMusicas'][number];

/** What can be chosen. */
export type OpcoesDosFiltros = {
  pessoas: PessoaDoFiltro[];
  funcoes: string[];
  musicas: MusicaDoFiltro[];
  temSoDoMinisterio: boolean;
};

/**
 * Also marks an entry whose name is still to be found, so that a later line can replace it.
 */
const SEM_NOME = 'Sem nome';

export function opcoesDosFiltros(
  escalas: readonly EscalaDoMinisterio[],
  todasAsMusicas: readonly MusicaDoFiltro[] = [],
): OpcoesDosFiltros {
  const pessoas = new Map<string, PessoaDoFiltro>();
  const grafias = new Set<string>();
  for (const { pessoaId, pessoaNome, pessoaFoto, funcao } of escalas.flatMap(
    ({ linhas }) => linhas,
  )) {
    const antes = pessoas.get(pessoaId);
    const nome = pessoaNome?.trim();
    // Not every line knows its person's name and photo.
    if (!antes || (!antes.foto && pessoaFoto) || (antes.nome === SEM_NOME && nome)) {
      // A line without a name or photo keeps what an earlier one gave: first "Sem nome", then a
      // line with "Álvaro" and "/f" fills in both.
      pessoas.set(pessoaId, {
        pessoaId,
        nome: nome || antes?.nome || SEM_NOME,
        foto: pessoaFoto || antes?.foto,
      });
    }
    grafias.add(funcao.trim());
  }
  const funcoes = new Map<string, string>();
  for (const grafia of grafias) {
    const chave = chaveDaFuncao(grafia);
    // The first spelling met is the one shown: after "violão", "Violão" has the same key and is
    // skipped, as is a role with an empty key.
    if (chave && !funcoes.has(chave)) funcoes.set(chave, grafia);
  }
  const musicas = new Map<string, MusicaDoFiltro>();
  for (const musica of todasAsMusicas) {
    if (musica.musicaId && !musicas.has(musica.musicaId)) musicas.set(musica.musicaId, musica);
  }
  return {
    pessoas: [...pessoas.values()].sort((a, b) => collator.compare(a.nome, b.nome)),
    funcoes: [...funcoes.values()].sort(collator.compare),
    musicas: [...musicas.values()].sort((a, b) => collator.compare(a.titulo, b.titulo)),
    temSoDoMinisterio: escalas.some(({ soDoMinisterio }) => soDoMinisterio),
  };
}

/** How many kinds of filter are on. */
export const contarFiltros = (filtros: FiltrosDasEscalas): number =>
  [
    filtros.soAsMinhas,
    filtros.pessoas.length > 0,
    filtros.musicas.length > 0,
    filtros.funcoes.length > 0,
    filtros.tipo !== 'todas',
  ].filter(Boolean).length;
