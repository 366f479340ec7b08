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
  { musicaId, versaoId, lugar = 0 }: Aberta,
): LugarNoCulto | undefined {
  const eEla = (item: MusicaDoCulto | undefined) =>
    item?.musicaId === musicaId && (!versaoId || item.versaoId === versaoId);
  // The leader may have changed the list since.
  const indice = eEla(musicas[lugar]) ? lugar : musicas.findIndex(eEla);
  const item = musicas[indice];
  return item && { indice, total: musicas.length, item };
}
