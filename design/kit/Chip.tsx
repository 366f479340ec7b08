/*
 * Shows a small label in the colours of one of five states. Chip only picks the colours for the
 * state and scheme; Pilula does the drawing and gets the other props as they came.
 */
import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { superficieDeChip } from '@/design/colors';
import { Pilula } from '@/design/kit/Pilula';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

type EstadoDoChip = 'neutro' | 'aguardando' | 'confirmada' | 'substituto' | 'agora';

type ChipProps = {
  estado?: EstadoDoChip;
  icone?: ReactNode;
  /** Shows a whole sentence; otherwise the text ends with its first line. */
  emVariasLinhas?: boolean;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  estiloDoTexto?: StyleProp<TextStyle>;
};

export function Chip({ estado = 'neutro', children, ...pilula }: ChipProps) {
  const cores = porTema[useEsquemaDeCor()];
  // A state without an entry in the table, which data from outside the type check could bring,
  // gets the neutral colours instead of undefined.
  return <Pilula {...pilula} texto={children} cores={cores[estado] ?? cores.neutro} />;
}

/**
 * A state added to EstadoDoChip needs its entry here, or it shows as neutro.
 */
const porTema = porEsquema(({ cores }) => ({
  neutro: superficieDeChip('neutro', cores),
  aguardando: superficieDeChip('aguardando', cores),
  confirmada: superficieDeChip('confirmada', cores),
  substituto: superficieDeChip('substituto', cores),
  agora: superficieDeChip('agora', cores),
}));
