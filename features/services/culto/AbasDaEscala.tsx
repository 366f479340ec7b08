/*
 * Adapts a list of tab options to the Segmentos control by turning each icon component into an
 * element in the theme's text colour. The parent owns the chosen value and must update it when
 * aoMudar fires, or the selection stays where it was.
 */
import type { LucideIcon } from 'lucide-react-native';
import { Segmentos } from '@/design/kit/Segmentos';
import { useCores } from '@/design/theme';

export type OpcaoDaAba<T extends string> = {
  valor: T;
  rotulo: string;
  Icone: LucideIcon;
  contagem?: string;
  rotuloAcessivel?: string;
};

type AbasDaEscalaProps<T extends string> = {
  opcoes: readonly OpcaoDaAba<T>[];
  valor: T;
  aoMudar: (valor: T) => void;
  prefixoDoTeste?: string;
};

/** The tabs of a schedule, on the service's own screen and in its form. */
export function AbasDaEscala<T extends string>({
  opcoes,
  valor,
  aoMudar,
  prefixoDoTeste = 'aba-do-culto',
}: AbasDaEscalaProps<T>) {
  const { texto } = useCores();
  return (
    <Segmentos
      opcoes={opcoes.map(({ Icone, ...opcao }) => ({
        ...opcao,
        icone: <Icone size={16} color={texto} />,
      }))}
      valor={valor}
      aoMudar={aoMudar}
      testID={prefixoDoTeste}
    />
  );
}
