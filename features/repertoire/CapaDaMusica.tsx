import { StyleSheet, View } from 'react-native';
import { imagemDaMusica } from '@/core/domain/song-links';
import { Music } from '@/design/icons';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { cantoDoQuadrado, fundoTingido } from '@/design/kit/Marca';
import { useCores, useEsquemaDeCor } from '@/design/theme';

type ComImagem = Parameters<typeof imagemDaMusica>;

type CapaDaMusicaProps = {
  /** Missing for a song that has left the repertoire. */
  musica?: ComImagem[0];
  /** Its video is asked for a picture first when the song has no cover. */
  versao?: ComImagem[1];
  tamanho?: number;
};

/** The song's cover, or the middle of its video's picture, or a note. The row beside it has the words. */
export function CapaDaMusica({ musica, versao, tamanho = 48 }: CapaDaMusicaProps) {
  const esquema = useEsquemaDeCor();
  const { primaria } = useCores();
  const capa = musica && imagemDaMusica(musica, versao);
  const imagem = useImagem(capa?.uri);
  const quadrado = {
    width: tamanho,
    height: tamanho,
    borderRadius: cantoDoQuadrado(tamanho),
  };
  const largura = capa?.tipo === 'video' ? (tamanho * 16) / 9 : tamanho;
  return (
    <View aria-hidden style={[estilos.quadrado, fundoTingido[esquema], quadrado]}>
      {imagem ? (
        <Imagem {...imagem} style={{ width: largura, height: tamanho }} />
      ) : (
        <Music size={Math.round(tamanho * 0.42)} color={primaria} />
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  // Centred, a video's wide picture loses as much on either side.
  quadrado: {
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
});
