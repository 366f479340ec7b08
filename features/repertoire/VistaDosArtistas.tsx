/*
 * Lists the artists that match a search, a page at a time, each with its number of songs. The
 * whole list is filtered first and then paged, and the rows and the control under them work from
 * the same page object.
 */
import { View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { MicVocal } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import { LinhaDeNavegacao } from '@/features/repertoire/LinhaDeNavegacao';
import { MaisDaLista } from '@/features/repertoire/MaisDaLista';
import { Marca } from '@/features/repertoire/Marca';
import { type ArtistaDoRepertorio, filtrarArtistas } from '@/features/repertoire/musicas';
import { usePaginacao } from '@/features/repertoire/paginacao';

type VistaDosArtistasProps = {
  /**
   * Names have to differ: the name is the row's key and all that `aoAbrir` gets.
   */
  artistas: readonly ArtistaDoRepertorio[];
  busca: string;
  aoAbrir: (nome: string) => void;
};

export function VistaDosArtistas({ artistas, busca, aoAbrir }: VistaDosArtistasProps) {
  const { primaria } = useCores();
  // Filtered before it is paged, so that a search reaches artists whose rows aren't on the screen
  // yet.
  const pagina = usePaginacao(filtrarArtistas(artistas, busca), busca);
  // Stands in for the card and the control below it.
  if (pagina.total === 0) return <Vazio titulo="Nenhum artista encontrado" />;
  return (
    <View style={{ gap: 12 }}>
      <Cartao>
        <ListaLonga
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
