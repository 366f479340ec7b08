import type { ItemDaPasta, Musica, Pasta, Versao } from '@/core/data/repertoire';
import { chavesUnicas } from '@/core/domain/chaves-unicas';
import { lugarAoPassar } from '@/core/domain/mover';
import { semAcento } from '@/core/domain/sem-acento';
import { acharVersao } from '@/features/repertoire/musicas';

export function filtrarPastas(pastas: readonly Pasta[], busca: string): Pasta[] {
  const texto = semAcento(busca);
  return pastas.filter(
    ({ nome, descricao = '' }) => !texto || semAcento(`${nome} ${descricao}`).includes(texto),
  );
}

/** A folder may hold the same song several times. */
const chavesDosItens = (itens: readonly ItemDaPasta[]): string[] =>
  chavesUnicas(itens.map(({ musicaId, versaoId = '' }) => `${musicaId} ${versaoId}`));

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
  const chaves = chavesDosItens(itens);
  return itens.flatMap((item, indice) => {
    const musica = porId.get(item.musicaId);
    const chave = chaves[indice];
    if (!musica || chave === undefined) return [];
    return [{ chave, item, musica, versao: acharVersao(musica, item.versaoId) }];
  });
}

/**
 * The entries with one of them moved past `vizinha`, the song that shows above or below it. What doesn't
 * show between the two stays where it is.
 */
export function moverItem(
  itens: readonly ItemDaPasta[],
  musicas: readonly Musica[],
  { chave, vizinha }: { chave: string; vizinha: string | undefined },
  passo: -1 | 1,
): ItemDaPasta[] {
  const mostrados = resolverItens(itens, musicas);
  const chaves = mostrados.map((mostrado) => mostrado.chave);
  const item = mostrados[chaves.indexOf(chave)]?.item;
  const outro = mostrados[lugarAoPassar(chaves, chave, vizinha, passo)]?.item;
  if (!item || !outro) return [...itens];
  return itens.map((um) => (um === item ? outro : um === outro ? item : um));
}

export function tirarItem(itens: readonly ItemDaPasta[], chave: string): ItemDaPasta[] {
  const fora = chavesDosItens(itens).indexOf(chave);
  return itens.filter((_, indice) => indice !== fora);
}

/** Takes `tirarItem` back: the entry stands again behind the one that it followed in `antes`. */
export function devolverItem(
  itens: readonly ItemDaPasta[],
  antes: readonly ItemDaPasta[],
  chave: string,
): ItemDaPasta[] {
  const chavesDeAntes = chavesDosItens(antes);
  const lugar = chavesDeAntes.indexOf(chave);
  const item = antes[lugar];
  const quantas = (lista: readonly ItemDaPasta[]) =>
    lista.filter((outro) => outro.musicaId === item?.musicaId && outro.versaoId === item.versaoId)
      .length;
  // It may be back already, from a try whose answer was lost.
  if (!item || quantas(itens) >= quantas(antes)) return [...itens];
  const anterior = chavesDeAntes[lugar - 1];
  const depoisDele = anterior === undefined ? 0 : chavesDosItens(itens).indexOf(anterior) + 1;
  return [...itens.slice(0, depoisDele), item, ...itens.slice(depoisDele)];
}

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
  const chaves = chavesDosItens(antes).filter(
    (_, lugar) => !noRepertorio.has(antes[lugar]?.musicaId ?? ''),
  );
  return chaves.reduce((lista, chave) => devolverItem(lista, antes, chave), [...itens]);
}

/** In the order in which they were chosen, without those that have got into the folder meanwhile. */
export function juntarMusicas(
  itens: readonly ItemDaPasta[],
  musicaIds: readonly string[],
): ItemDaPasta[] {
  const ja = new Set(itens.map(({ musicaId }) => musicaId));
  return [...itens, ...musicaIds.filter((id) => !ja.has(id)).map((musicaId) => ({ musicaId }))];
}
