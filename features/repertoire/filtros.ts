import type { Musica, Versao } from '@/core/data/repertoire';
import { mesmoTom } from '@/core/domain/musical-keys';
import { semAcento } from '@/core/domain/sem-acento';

/** The kinds of link that a version can have; each id names the version's field. */
export const TIPOS_DE_REFERENCIA = [
  { id: 'letra', rotulo: 'Letra' },
  { id: 'cifra', rotulo: 'Cifra' },
  { id: 'audio', rotulo: 'Áudio' },
  { id: 'video', rotulo: 'Vídeo' },
] as const;

export type TipoDeReferencia = (typeof TIPOS_DE_REFERENCIA)[number]['id'];

/** "letra", "cifra": what a version has, in words. */
export const nomesDasReferencias = (versao: Versao | undefined): string[] =>
  TIPOS_DE_REFERENCIA.flatMap(({ id, rotulo }) => (versao?.[id] ? rotulo.toLowerCase() : []));

export type FiltrosDoRepertorio = {
  tom?: string;
  /** Any one of them is enough. */
  classificacoes: readonly string[];
  /** Links that must all be there. */
  referencias: readonly TipoDeReferencia[];
};

export const SEM_FILTROS: FiltrosDoRepertorio = { classificacoes: [], referencias: [] };

export const quantosFiltros = ({ tom, classificacoes, referencias }: FiltrosDoRepertorio): number =>
  (tom ? 1 : 0) + classificacoes.length + referencias.length;

/** Tells whether some one version of a song meets all filters together. */
export function criterioDosFiltros(filtros: FiltrosDoRepertorio): (musica: Musica) => boolean {
  if (quantosFiltros(filtros) === 0) return () => true;
  const { tom, referencias } = filtros;
  const nomes = new Set(filtros.classificacoes.map(semAcento));
  const atende = (versao: Versao) =>
    (!tom || mesmoTom(versao.tom, tom)) &&
    (nomes.size === 0 || versao.classificacoes.some((nome) => nomes.has(semAcento(nome)))) &&
    referencias.every((tipo) => versao[tipo]);
  return (musica) => musica.versoes.some(atende);
}
