/*
 * Steps through months one at a time. The month belongs to the caller: each arrow works out the
 * neighbour of `valor` and reports it through `aoMudar`, and the title follows once the new value
 * comes back.
 */
import type { Ref } from 'react';
import type { View } from 'react-native';
import { nomeDoMes, tituloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useTravado } from '@/design/form/travado';
import { Navegador } from '@/design/kit/Navegador';

type SeletorDeMesProps = {
  rotulo: string;
  /** YYYY-MM. There is no first nor last one: whoever draws it judges the month. */
  valor: string;
  aoMudar: (mes: string) => void;
  ajuda?: string;
  erro?: string;
  ref?: Ref<View>;
};

export const SeletorDeMes = ({
  rotulo,
  valor: mes,
  aoMudar,
  ajuda,
  erro,
  ref,
}: SeletorDeMesProps) => {
  const travado = useTravado();
  // In a locked form there is no handler at all, rather than one that does nothing, so `Navegador`
  // can tell that it can't move.
  const andar = (passo: number) => (travado ? undefined : () => aoMudar(somarMeses(mes, passo)));
  return (
    <CampoRotulado ref={ref} rotulo={rotulo} ajuda={ajuda} erro={erro}>
      <Navegador
        rotulo={nomeDoMes(mes) && tituloDoMes(mes)}
        rotuloAnterior={`${rotulo}: mês anterior`}
        rotuloSeguinte={`${rotulo}: próximo mês`}
        aoAnterior={andar(-1)}
        aoSeguinte={andar(1)}
      />
    </CampoRotulado>
  );
};
