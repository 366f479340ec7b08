import type { MusicaDoCulto } from '@/core/data/services';

export type LugarNoCulto = { indice: number; item: MusicaDoCulto };

type Aberta = {
  musicaId: string;
  /** Missing when no version in particular was asked for. */
  versaoId?: string;
  /** Where in the service the member has got to: it may have the same song twice. */
  lugar?: number;
};

/** Where an open song stands in a service; nothing when it isn't sung there. */
export function lugarNoCulto(
  musicas: readonly MusicaDoCulto[],
  { musicaId, versaoId, lugar }: Aberta,
): LugarNoCulto | undefined {
  const lugares = musicas.flatMap((item, indice) =>
    item.musicaId === musicaId ? [{ indice, item }] : [],
  );
  return (
    // The leader may have changed the list since.
    lugares.find(({ indice }) => indice === lugar) ??
    lugares.find(({ item }) => !versaoId || item.versaoId === versaoId) ??
    // Of a version that has been deleted, another one is shown.
    lugares[0]
  );
}
