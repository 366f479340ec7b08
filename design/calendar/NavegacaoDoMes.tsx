/*
 * Shows the month's title in a Navegador and turns its two directions into steps of -1 and 1; a
 * step that is not allowed gets undefined as its handler.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { tituloDoMes } from '@/core/domain/datas';
import { Navegador } from '@/design/kit/Navegador';

type NavegacaoDoMesProps = {
  /** YYYY-MM */
  mes: string;
  aoTrocarMes: (passo: -1 | 1) => void;
  /** The first and the last month that there are. */
  limites?: { de: string; ate: string };
  /** While the month has to stay. */
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function NavegacaoDoMes({
  mes,
  aoTrocarMes,
  limites,
  disabled = false,
  style,
}: NavegacaoDoMesProps) {
  // YYYY-MM sorts as text in order of time, so plain comparison finds the ends: with ate at
  // "2025-03", the month "2025-03" already has no next step.
  const ir = (passo: -1 | 1, fim: boolean) =>
    disabled || fim ? undefined : () => aoTrocarMes(passo);
  return (
    <Navegador
      rotulo={tituloDoMes(mes)}
      rotuloAnterior="Mês anterior"
      rotuloSeguinte="Próximo mês"
      aoAnterior={ir(-1, limites !== undefined && mes <= limites.de)}
      aoSeguinte={ir(1, limites !== undefined && mes >= limites.ate)}
      style={style}
    />
  );
}
