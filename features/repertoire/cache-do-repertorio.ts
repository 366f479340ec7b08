import { louvorKeys } from '@/core/data/louvor-keys';
import type { Musica, Pasta, Repertorio } from '@/core/data/repertoire';
import type { MemberResources } from '@/session/member-watcher';

type Recursos = Pick<MemberResources, 'cache' | 'scope'>;

function mudar(
  { cache, scope }: Recursos,
  ministerioId: string,
  mudanca: (repertorio: Repertorio) => Partial<Repertorio>,
): void {
  const consulta = { queryKey: louvorKeys.repertorio(scope, ministerioId), exact: true };
  const lendo = cache.isFetching(consulta) > 0;
  // What is being read may have left the server before the write: it would undo it on the screen.
  if (lendo) cache.cancelQueries(consulta);
  cache.setQueryData<Repertorio>(
    consulta.queryKey,
    (atual) => atual && { ...atual, ...mudanca(atual) },
    // What others have changed is as old as it was.
    { updatedAt: cache.getQueryState(consulta.queryKey)?.dataUpdatedAt },
  );
  if (lendo) cache.invalidateQueries(consulta);
}

const comRegistro = <T extends { id: string }>(lista: readonly T[], registro: T): T[] =>
  lista.some(({ id }) => id === registro.id)
    ? lista.map((outro) => (outro.id === registro.id ? registro : outro))
    : [...lista, registro];

const semRegistro = <T extends { id: string }>(lista: readonly T[], id: string): T[] =>
  lista.filter((registro) => registro.id !== id);

/**
 * Puts into the repertoire on the phone what the server answered to a write, so that every screen
 * shows it at once. Where no repertoire has been read there is nothing to put it into.
 */
export const cacheDoRepertorio = {
  musica: (recursos: Recursos, ministerioId: string, musica: Musica) =>
    mudar(recursos, ministerioId, ({ musicas }) => ({ musicas: comRegistro(musicas, musica) })),
  semMusica: (recursos: Recursos, ministerioId: string, id: string) =>
    mudar(recursos, ministerioId, ({ musicas }) => ({ musicas: semRegistro(musicas, id) })),
  pasta: (recursos: Recursos, ministerioId: string, pasta: Pasta) =>
    mudar(recursos, ministerioId, ({ pastas }) => ({ pastas: comRegistro(pastas, pasta) })),
  semPasta: (recursos: Recursos, ministerioId: string, id: string) =>
    mudar(recursos, ministerioId, ({ pastas }) => ({ pastas: semRegistro(pastas, id) })),
  classificacoes: (recursos: Recursos, ministerioId: string, classificacoes: string[]) =>
    mudar(recursos, ministerioId, () => ({ classificacoes })),
};
