/*
 * Gives each status its palette colour; the Record type won't compile with one left out.
 */
import type { PaletaDeCores } from '@/design/theme';
import type { StatusDaPresenca } from '@/features/team/lista-de-presenca/regras';

export const corDoStatus = (cores: PaletaDeCores): Readonly<Record<StatusDaPresenca, string>> => ({
  presente: cores.ok,
  falta: cores.destrutivo,
  justificada: cores.alerta,
});
