import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { corSegura } from '@/design/colors';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import { lerCapa } from '@/features/community/estudos/capa';

type StudyCoverProps = { capa: string; baseUrl: string };

/** A study's cover, over the whole of its box: a gradient, a colour or a picture. */
export function StudyCover({ capa, baseUrl }: StudyCoverProps) {
  const { superficie } = useCores();
  const reserva = useEsquemaDeCor() === 'dark' ? superficie : '#606060';
  const lida = lerCapa(capa);
  const imagem = useImagem(
    lida.tipo === 'imagem' ? resolverUrlArquivo(lida.caminho, baseUrl) : undefined,
  );
  if (lida.tipo === 'degrade') {
    return <LinearGradient {...lida.degrade} style={StyleSheet.absoluteFill} />;
  }
  const fundo = lida.tipo === 'cor' ? corSegura(lida.cor) : reserva;
  return (
    <View style={[StyleSheet.absoluteFill, { backgroundColor: fundo }]}>
      {imagem ? <Imagem {...imagem} style={StyleSheet.absoluteFill} /> : null}
    </View>
  );
}
