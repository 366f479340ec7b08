import { StyleSheet } from 'react-native';
import { CORES_DA_FAMILIA, inicialDoNome } from '@/core/data/kids-checkin-rules';
import { uriDaFoto } from '@/core/domain/file-address';
import { AvatarDeIniciais } from '@/design/kit/AvatarDeIniciais';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

export const tamanhosDoRosto = {
  grande: { diametro: 46, letra: 16 },
  medio: { diametro: 40, letra: 15 },
  pequeno: { diametro: 30, letra: 12 },
} as const;

type RostoDaCriancaProps = {
  nome: string;
  foto?: string | null;
  /** The child's place in the family. */
  indice: number;
  baseUrl: string;
  tamanho?: keyof typeof tamanhosDoRosto;
};

export function RostoDaCrianca({
  nome,
  foto,
  indice,
  baseUrl,
  tamanho = 'grande',
}: RostoDaCriancaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const imagem = useImagem(uriDaFoto(foto, baseUrl));
  if (imagem) return <Imagem {...imagem} style={estilos[tamanho]} />;
  const { diametro, letra } = tamanhosDoRosto[tamanho];
  return (
    <AvatarDeIniciais
      iniciais={inicialDoNome(nome)}
      cor={CORES_DA_FAMILIA[indice % CORES_DA_FAMILIA.length]}
      tamanho={diametro}
      fontSize={letra}
    />
  );
}

const porTema = porEsquema(({ cores }) => {
  const circulo = ({ diametro }: { diametro: number }) => ({
    flexShrink: 0,
    width: diametro,
    height: diametro,
    borderRadius: diametro / 2,
    backgroundColor: cores.superficie2,
  });
  return StyleSheet.create({
    grande: circulo(tamanhosDoRosto.grande),
    medio: circulo(tamanhosDoRosto.medio),
    pequeno: circulo(tamanhosDoRosto.pequeno),
  });
});
