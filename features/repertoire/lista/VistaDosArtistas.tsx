/*
 * Switches between the list of artists and the songs of one of them, as `aberto` says. The parent
 * owns that choice: a row calls `aoAbrir` with a name, and the way back calls it with null. The
 * search and the paging are worked out in the outer component, which stays mounted through the
 * switch.
 */
import { View } from 'react-native';
import type { Musica } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { MicVocal } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { LinhaDeNavegacao } from '@/design/kit/LinhaDeNavegacao';
import { Marca } from '@/design/kit/Marca';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useLugarDaLista } from '@/design/list/lugar-da-lista';
import { FadeIn } from '@/design/motion';
import { useCores } from '@/design/theme';
import { MaisDaLista } from '@/features/repertoire/lista/MaisDaLista';
import { type Paginacao, usePaginacao } from '@/features/repertoire/lista/paginacao';
import { VistaDoArtista } from '@/features/repertoire/lista/VistaDoArtista';
import { type ArtistaDoRepertorio, filtrarArtistas } from '@/features/repertoire/musicas';

type VistaDosArtistasProps = {
  artistas: readonly ArtistaDoRepertorio[];
  busca: string;
  /** The artist whose songs stand in the list's place. */
  aberto: string | null;
  /**
   * Null closes the artist and brings the list back.
   */
  aoAbrir: (nome: string | null) => void;
  /** All of the repertoire. */
  musicas: readonly Musica[];
  aoAbrirMusica: (musica: Musica) => void;
};

export function VistaDosArtistas({
  artistas,
  busca,
  aberto,
  aoAbrir,
  musicas,
  aoAbrirMusica,
}: VistaDosArtistasProps) {
  const naLista = aberto === null;
  // Kept here and not in Artistas, which unmounts when an artist opens and would lose its state.
  // With 60 artists showing, opening one and coming back still shows 60, as long as the search is
  // the same. `naLista` stops the paging from growing while the end of an artist's songs comes
  // near.
  const pagina = usePaginacao(filtrarArtistas(artistas, busca), busca, naLista);
  useLugarDaLista(naLista);
  // A different key makes React mount the content anew, so each switch gets its own FadeIn instead
  // of reusing the one already on screen.
  return (
    <FadeIn key={aberto}>
      {naLista ? (
        <Artistas pagina={pagina} aoAbrir={aoAbrir} />
      ) : (
        <VistaDoArtista
          nome={aberto}
          musicas={musicas}
          aoVoltar={() => aoAbrir(null)}
          aoAbrir={aoAbrirMusica}
        />
      )}
    </FadeIn>
  );
}

type ArtistasProps = {
  pagina: Paginacao<ArtistaDoRepertorio>;
  aoAbrir: (nome: string) => void;
};

/**
 * Rows are keyed by the artist's name, so a name may appear only once in the list.
 */
function Artistas({ pagina, aoAbrir }: ArtistasProps) {
  const { primaria } = useCores();
  // `total` counts the whole filtered list, not just the entries showing. An empty repertoire and
  // a search without matches get the same message.
  if (pagina.total === 0) return <Vazio titulo="Nenhum artista encontrado" />;
  return (
    <View style={{ gap: 12 }}>
      <Cartao>
        <ListaLonga
          semEstado
          itens={pagina.itens}
          chave={({ nome }) => nome}
          linha={({ nome, musicas }, indice) => (
            <LinhaDeNavegacao
              primeira={indice === 0}
              inicio={
                <Marca tamanho={44}>
                  <MicVocal size={20} color={primaria} />
                </Marca>
              }
              titulo={nome}
              subtitulo={contagem(musicas, 'música', 'músicas')}
              onPress={() => aoAbrir(nome)}
            />
          )}
        />
      </Cartao>
      <MaisDaLista pagina={pagina} singular="artista" plural="artistas" />
    </View>
  );
}
