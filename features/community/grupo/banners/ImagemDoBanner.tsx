import { StyleSheet, View } from 'react-native';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { raios, useCores } from '@/design/theme';

/** A banner's image as it will look. */
export function ImagemDoBanner({ caminho, baseUrl }: { caminho: string; baseUrl: string }) {
  const imagem = useImagem(resolverUrlArquivo(caminho, baseUrl));
  const { superficie2 } = useCores();
  return (
    <View style={[estilos.caixa, { backgroundColor: superficie2 }]}>
      {imagem ? <Imagem {...imagem} style={StyleSheet.absoluteFill} /> : null}
    </View>
  );
}

const estilos = StyleSheet.create({
  caixa: { width: '100%', aspectRatio: 16 / 9, borderRadius: raios.cartao, overflow: 'hidden' },
});
