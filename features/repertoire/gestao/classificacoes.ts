import type { Musica, MusicaInput } from '@/core/data/repertoire';
import { semAcento } from '@/core/domain/sem-acento';
import { musicaComoInput } from '@/features/repertoire/rascunho';

export const MAXIMO_DA_CLASSIFICACAO = 40;

/** What is wrong with a typed name; `atual` is the classification that it renames. */
export function erroDaClassificacao(
  nome: string,
  existentes: readonly string[],
  atual?: string,
): string | null {
  const escrito = nome.trim();
  if (!escrito) return 'Escreva o nome da classificação.';
  if (escrito.length > MAXIMO_DA_CLASSIFICACAO) return 'Use até 40 letras.';
  const dobrado = semAcento(escrito);
  const propria = atual !== undefined && semAcento(atual) === dobrado;
  return !propria && existentes.some((existente) => semAcento(existente) === dobrado)
    ? 'Já existe uma classificação com esse nome.'
    : null;
}

/**
 * The song with a classification renamed, or taken out when `novo` is null; `velhos` are the names under
 * which it may stand. Null for a song that doesn't carry it and needs no write.
 */
export function trocarClassificacao(
  musica: Musica,
  velhos: readonly string[],
  novo: string | null,
): MusicaInput | null {
  const dobrados = new Set(velhos.map(semAcento));
  const eEla = (classificacao: string) => dobrados.has(semAcento(classificacao));
  if (!musica.versoes.some(({ classificacoes }) => classificacoes.some(eEla))) return null;

  const trocar = (classificacoes: string[]) => {
    if (!classificacoes.some(eEla)) return classificacoes;
    const resto = classificacoes.filter((classificacao) => !eEla(classificacao));
    const jaTem = novo === null || resto.some((outra) => semAcento(outra) === semAcento(novo));
    return jaTem ? resto : [...resto, novo];
  };
  const versoes = musica.versoes.map((versao) => ({
    ...versao,
    classificacoes: trocar(versao.classificacoes),
  }));
  return musicaComoInput({ ...musica, versoes });
}

/** How many songs carry each classification. Ask it for a name as `semAcento` writes it. */
export function usoDasClassificacoes(musicas: readonly Musica[]): ReadonlyMap<string, number> {
  const uso = new Map<string, number>();
  for (const { versoes } of musicas) {
    const nomes = versoes.flatMap(({ classificacoes }) => classificacoes.map(semAcento));
    for (const nome of new Set(nomes)) uso.set(nome, (uso.get(nome) ?? 0) + 1);
  }
  return uso;
}
