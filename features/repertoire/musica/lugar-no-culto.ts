import type { MusicaDoCulto } from '@/core/data/services';

export type LugarNoCulto = { indice: number; item: MusicaDoCulto };

type Aberta = {
  musicaId: string;
  /** Missing when no version in particular was asked for. */
  versaoId?: string;
  /** Which time it is sung at the service, from 1 on: its place may change while it is open. */
  vez?: number;
};

/** Which time a song stands in a list, from 1 on. */
export const vezDe = (lista: readonly { musicaId?: string }[], indice: number): number =>
  lista.slice(0, indice + 1).filter(({ musicaId }) => musicaId === lista[indice]?.musicaId).length;

/** Where an open song stands in a service; nothing when it isn't sung there. */
export function lugarNoCulto(
  musicas: readonly MusicaDoCulto[],
  { musicaId, versaoId, vez = 0 }: Aberta,
): LugarNoCulto | undefined {
  const lugares = musicas.flatMap((item, indice) =>
    item.musicaId === musicaId ? [{ indice, item }] : [],
  );
  return (
    // The leader may have taken it out since.
    lugares[vez - 1] ??
    lugares.find(({ item }) => !versaoId || item.versaoId === versaoId) ??
    // Of a version that has been deleted, another one is shown.
    lugares[0]
  );
}
