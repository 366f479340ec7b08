import { uriDaFoto } from '@/core/domain/file-address';
import { AvatarDeIniciais } from '@/design/kit/AvatarDeIniciais';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { iniciais as iniciaisDe } from '@/design/kit/nomes';
import { useCores } from '@/design/theme';

type RostoProps = {
  nome: string | null | undefined;
  /** As the church keeps it: a stored path, a web address or a picture written out as text. */
  foto?: string | null;
  baseUrl: string;
  tamanho?: number;
  /** Behind the initials. */
  cor?: string | null;
  /** Unless given, those of the name. */
  iniciais?: string;
  fontSize?: number;
};

/** A person's photo; the initials where there is none or it can't be loaded. */
export function Rosto({
  nome,
  foto,
  baseUrl,
  tamanho = 44,
  cor,
  iniciais = iniciaisDe(nome),
  fontSize,
}: RostoProps) {
  const { superficie2 } = useCores();
  const imagem = useImagem(uriDaFoto(foto, baseUrl));
  if (!imagem) {
    return (
      <AvatarDeIniciais
        iniciais={iniciais}
        cor={cor}
        tamanho={tamanho}
        fontSize={fontSize ?? tamanho * 0.34}
      />
    );
  }
  const circulo = {
    flexShrink: 0,
    width: tamanho,
    height: tamanho,
    borderRadius: tamanho / 2,
    backgroundColor: superficie2,
  };
  return <Imagem {...imagem} style={circulo} />;
}
