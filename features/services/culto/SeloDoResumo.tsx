/*
 * Draws a small pill with the chosen palette colour at 0.16 opacity behind text that keeps the
 * palette's ordinary text colour.
 */
import { corComOpacidade } from '@/design/colors';
import { Pilula } from '@/design/kit/Pilula';
import { type PaletaDeCores, useCores } from '@/design/theme';

type SeloDoResumoProps = { cor: keyof PaletaDeCores; texto: string };

export function SeloDoResumo({ cor, texto }: SeloDoResumoProps) {
  const cores = useCores();
  return (
    <Pilula
      cores={{ fundo: corComOpacidade(cores[cor], 0.16), texto: cores.texto }}
      texto={texto}
    />
  );
}
