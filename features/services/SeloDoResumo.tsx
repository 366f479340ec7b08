/*
 * Draws a small pill whose background is the chosen palette colour at 16% opacity, while its text
 * keeps the theme's ordinary text colour.
 */
import { corComOpacidade } from '@/design/colors';
import { Pilula } from '@/design/kit/Pilula';
import { type PaletaDeCores, useCores } from '@/design/theme';

type SeloDoResumoProps = { cor: keyof PaletaDeCores; children: string };

export function SeloDoResumo({ cor, children }: SeloDoResumoProps) {
  const cores = useCores();
  return (
    <Pilula
      cores={{ fundo: corComOpacidade(cores[cor], 0.16), texto: cores.texto }}
      texto={children}
    />
  );
}
