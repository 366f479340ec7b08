import type { MusicaDoCulto } from '@/core/data/services';

export type LugarNoCulto = { indice: number; total: number; item: MusicaDoCulto };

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
  const entradas = musicas
    .map((item, indice) => ({ indice, total: musicas.length, item }))
    .filter(({ item }) => item.musicaId === musicaId);
  return (
    entradas.find(({ indice }) => indice === lugar) ??
    // The leader may have changed the list since.
    entradas.find(({ item }) => item.versaoId === versaoId) ??
    // The service may still name a version that has been deleted.
    entradas[0]
  );
}
