/*
 * Draws a child's face with `Rosto`, turning a named size into a diameter and letter size, and the
 * child's place in the family into a colour.
 */
import { CORES_DA_FAMILIA, inicialDoNome } from '@/core/data/checkin/kids-checkin-rules';
import { Rosto } from '@/design/kit/Rosto';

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

/**
 * The remainder starts the colours over when a family has more children than there are colours: an
 * index equal to the length of the list gets the first one again.
 */
export function RostoDaCrianca({ indice, tamanho = 'grande', ...rosto }: RostoDaCriancaProps) {
  const { diametro, letra } = tamanhosDoRosto[tamanho];
  return (
    <Rosto
      {...rosto}
      iniciais={inicialDoNome(rosto.nome)}
      cor={CORES_DA_FAMILIA[indice % CORES_DA_FAMILIA.length]}
      tamanho={diametro}
      fontSize={letra}
    />
  );
}
