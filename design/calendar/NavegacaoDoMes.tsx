import type { StyleProp, ViewStyle } from 'react-native';
import { tituloDoMes } from '@/core/domain/meses';
import { Navegador } from '@/design/kit/Navegador';

type NavegacaoDoMesProps = {
  /** YYYY-MM */
  mes: string;
  aoTrocarMes: (passo: -1 | 1) => void;
  style?: StyleProp<ViewStyle>;
};

export const NavegacaoDoMes = ({ mes, aoTrocarMes, style }: NavegacaoDoMesProps) => (
  <Navegador
    rotulo={tituloDoMes(mes)}
    rotuloAnterior="Mês anterior"
    rotuloSeguinte="Próximo mês"
    aoAnterior={() => aoTrocarMes(-1)}
    aoSeguinte={() => aoTrocarMes(1)}
    style={style}
  />
);
