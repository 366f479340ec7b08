/*
 * Opens the song form, empty for a new song or filled for the one in `musicaId`. Editing waits for
 * a reading made since the screen opened and hides older data until then; after that, later
 * readings leave the form in place. `Editor` finds the song in what was read and holds on to it.
 */
import { useState } from 'react';
import type { Musica, Repertorio } from '@/core/data/repertoire';
import { rotaDaMusica, rotaDoMinisterio } from '@/core/rotas';
import { Lida } from '@/design/feedback/Lida';
import { Vazio } from '@/design/kit/Vazio';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { FormularioDaMusica } from '@/features/repertoire/editor/FormularioDaMusica';
import { NovaMusica } from '@/features/repertoire/editor/NovaMusica';
import { repertorioDeAgora } from '@/features/repertoire/leituras';
import { rascunhoDaMusica } from '@/features/repertoire/rascunho';

type EditarMusicaScreenProps = {
  ministerioId: string;
  /** Missing for a new song. */
  musicaId?: string;
};

export function EditarMusicaScreen({ ministerioId, musicaId }: EditarMusicaScreenProps) {
  const leitura = useLeituraDaGestao(ministerioId, repertorioDeAgora);
  // A new song needs nothing of what others have done since the last reading.
  const [lido, setLido] = useState(!musicaId);
  // Goes from false to true and never back. A failed reading counts as fetched too, hence
  // `isSuccess`. Set during the render, it makes React render again before anything is drawn.
  if (!lido && leitura?.isSuccess && leitura.isFetchedAfterMount) setLido(true);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo={musicaId ? 'Editar música' : 'Nova música'}
      voltar={
        musicaId
          ? { nome: 'Música', rota: rotaDaMusica({ ministerio: ministerioId, musica: musicaId }) }
          : { nome: 'Repertório', rota: rotaDoMinisterio(ministerioId, { aba: 'repertorio' }) }
      }
      aoAtualizar={leitura?.refetch}
    >
      {() => (
        <Lida
          leitura={leitura && (lido ? leitura : { ...leitura, data: undefined })}
          // Read again after a failure, it says so; from then on nothing may take the form away.
          antiga={lido ? 'mostrar' : 'esconder'}
        >
          {(repertorio) => (
            <Editor
              key={musicaId}
              ministerioId={ministerioId}
              musicaId={musicaId}
              repertorio={repertorio}
            />
          )}
        </Lida>
      )}
    </TelaDaGestao>
  );
}

type EditorProps = EditarMusicaScreenProps & { repertorio: Repertorio };

function Editor({ ministerioId, musicaId, repertorio: { musicas, classificacoes } }: EditorProps) {
  // Kept when another leader deletes it meanwhile: what has been typed would go with it.
  const [musica, setMusica] = useState<Musica>();
  // The held song comes first: once found, it stays the same object even when a later reading
  // brings a changed one, so the form doesn't get new starting values under what is typed.
  const achada = musica ?? musicas.find(({ id }) => id === musicaId);
  // Doesn't loop: after one pass both are the same object, and while nothing is found both are
  // undefined.
  if (achada !== musica) setMusica(achada);

  if (!musicaId) return <NovaMusica ministerioId={ministerioId} catalogo={classificacoes} />;
  // Not final: nothing is held yet, so the next reading is searched again.
  if (!achada) {
    return <Vazio titulo="Música não encontrada">Ela pode ter ido para a lixeira.</Vazio>;
  }
  return (
    <FormularioDaMusica
      ministerioId={ministerioId}
      musica={achada}
      inicial={rascunhoDaMusica(achada)}
      catalogo={classificacoes}
    />
  );
}
