import { useState } from 'react';
import type { Musica } from '@/core/data/repertoire';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Vazio } from '@/design/kit/Vazio';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { FormularioDaMusica } from '@/features/repertoire/editor/FormularioDaMusica';
import { NovaMusica } from '@/features/repertoire/editor/NovaMusica';
import { useAtualizarRepertorio, useRepertorio } from '@/features/repertoire/leituras';
import { rascunhoDaMusica } from '@/features/repertoire/rascunho';

type EditarMusicaScreenProps = {
  ministerioId: string;
  /** Missing for a new song. */
  musicaId?: string;
};

export function EditarMusicaScreen({ ministerioId, musicaId }: EditarMusicaScreenProps) {
  const atualizar = useAtualizarRepertorio(ministerioId);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo={musicaId ? 'Editar música' : 'Nova música'}
      voltar={musicaId ? 'Música' : 'Repertório'}
      aoAtualizar={atualizar}
    >
      {() => <Editor key={musicaId} ministerioId={ministerioId} musicaId={musicaId} />}
    </TelaDaGestao>
  );
}

function Editor({ ministerioId, musicaId }: EditarMusicaScreenProps) {
  const { result, observer } = useRepertorio(ministerioId, { aoAbrir: true });
  // A new song needs nothing of what others have done since the last reading.
  const [lido, setLido] = useState(!musicaId);
  if (!lido && result?.isSuccess && result.isFetchedAfterMount) setLido(true);

  const repertorio = lido ? result?.data : undefined;
  // Kept when another leader deletes it meanwhile: what has been typed would go with it.
  const [musica, setMusica] = useState<Musica>();
  const achada = musica ?? repertorio?.musicas.find(({ id }) => id === musicaId);
  if (achada !== musica) setMusica(achada);

  if (!repertorio) {
    return result?.isError && !result.isFetching ? (
      <ErroDeLeitura aoTentar={() => observer?.refetch()} />
    ) : (
      <Carregando />
    );
  }
  const { classificacoes } = repertorio;
  if (!musicaId) return <NovaMusica ministerioId={ministerioId} catalogo={classificacoes} />;
  if (!musica) {
    return <Vazio titulo="Música não encontrada">Ela pode ter ido para a lixeira.</Vazio>;
  }
  return (
    <FormularioDaMusica
      ministerioId={ministerioId}
      musica={musica}
      inicial={rascunhoDaMusica(musica)}
      catalogo={classificacoes}
    />
  );
}
