import type { LucideIcon } from 'lucide-react-native';
import { superficieDeChip } from '@/design/colors';
import { Pilula } from '@/design/kit/Pilula';
import type { PaletaDeCores } from '@/design/theme';
import type { EstadoNaEscala } from '@/features/schedules/linha-da-escala';

type EtiquetaDoPapelProps = {
  icone: LucideIcon;
  texto: string;
  /** Colours it; without one it only says what the member does. */
  estado?: EstadoNaEscala;
  paleta: PaletaDeCores;
};

/** What the member does in a schedule. */
export function EtiquetaDoPapel({ icone: Icone, texto, estado, paleta }: EtiquetaDoPapelProps) {
  const cores = estado
    ? superficieDeChip(estado, paleta)
    : { fundo: paleta.selecaoSuave, texto: paleta.tintaSelecao };
  return <Pilula cores={cores} icone={<Icone size={15} color={cores.texto} />} texto={texto} />;
}
