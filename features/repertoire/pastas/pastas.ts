import type { ItemDaPasta, Musica, Pasta, Versao } from '@/core/data/repertoire';
import { chavesUnicas } from '@/core/domain/chaves-unicas';
import { juntarListas, type Marcas } from '@/core/domain/juntar-mudancas';
import { semAcento } from '@/core/domain/sem-acento';
import { acharVersao } from '@/features/repertoire/musicas';

export function filtrarPastas(pastas: readonly Pasta[], busca: string): Pasta[] {
  const texto = semAcento(busca);
  return pastas.filter(
    ({ nome, descricao = '' }) => !texto || semAcento(`${nome} ${descricao}`).includes(texto),
  );
}

export type ItemDaPastaResolvido = {
  chave: string;
  item: ItemDaPasta;
  musica: Musica;
  /** The chosen version, or the song's first. */
  versao?: Versao;
};

/**
 * The entries with their songs. Those of songs in the trash are left out here; a folder is saved
 * with them, or a restored song would no longer be in it.
 */
export function resolverItens(
  itens: readonly ItemDaPasta[],
  musicas: readonly Musica[],
): ItemDaPastaResolvido[] {
  const porId = new Map(musicas.map((musica) => [musica.id, musica]));
  // A folder may hold the same song several times.
  const chaves = chavesUnicas(itens.map(ITEM_DA_PASTA.id));
  return itens.flatMap((item, indice) => {
    const musica = porId.get(item.musicaId);
    const chave = chaves[indice];
    if (!musica || chave === undefined) return [];
    return [{ chave, item, musica, versao: acharVersao(musica, item.versaoId) }];
  });
}

/** By which two leaders' entries are known as the same. New ones are put behind all others. */
export const ITEM_DA_PASTA: Marcas<ItemDaPasta> = {
  id: ({ musicaId, versaoId = '' }) => `${musicaId} ${versaoId}`,
  minhaDepois: true,
};

/** Two entries change places. What doesn't show between them stays where it is. */
export const trocarItens = (
  itens: readonly ItemDaPasta[],
  um: ItemDaPasta,
  outro: ItemDaPasta,
): ItemDaPasta[] => itens.map((item) => (item === um ? outro : item === outro ? um : item));

/**
 * The entries with those whose songs have gone to the trash since `antes`: the server no longer names
 * them, and a folder that is made anew must have them when a song comes back.
 */
export function comAsDaLixeira(
  itens: readonly ItemDaPasta[],
  antes: readonly ItemDaPasta[],
  musicas: readonly Musica[],
): ItemDaPasta[] {
  const noRepertorio = new Set(musicas.map(({ id }) => id));
  const visiveis = antes.filter(({ musicaId }) => noRepertorio.has(musicaId));
  return juntarListas({ antes: visiveis, deles: antes, minha: itens }, ITEM_DA_PASTA);
}

/** In the order in which they were chosen, without those that are there already. */
export function juntarMusicas(
  itens: readonly ItemDaPasta[],
  musicaIds: readonly string[],
): ItemDaPasta[] {
  const ja = new Set(itens.map(({ musicaId }) => musicaId));
  return [...itens, ...musicaIds.filter((id) => !ja.has(id)).map((musicaId) => ({ musicaId }))];
}
