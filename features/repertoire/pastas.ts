import type { ItemDaPasta, Musica, Pasta, Versao } from '@/core/data/repertoire';
import { semAcento } from '@/core/domain/sem-acento';

export function filtrarPastas(pastas: readonly Pasta[], busca: string): Pasta[] {
  const texto = semAcento(busca);
  return pastas.filter(
    ({ nome, descricao = '' }) => !texto || semAcento(`${nome} ${descricao}`).includes(texto),
  );
}

export type ItemDaPastaResolvido = {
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
  return itens.flatMap((item) => {
    const musica = porId.get(item.musicaId);
    if (!musica) return [];
    const versao = musica.versoes.find(({ id }) => id === item.versaoId) ?? musica.versoes[0];
    return [{ item, musica, versao }];
  });
}
