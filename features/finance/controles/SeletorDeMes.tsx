import { nomeDoMes, tituloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { Navegador } from '@/design/kit/Navegador';

type SeletorDeMesProps = {
  rotulo: string;
  /** YYYY-MM. There is no first nor last one: whoever draws it judges the month. */
  mes: string;
  aoMudar: (mes: string) => void;
  ajuda?: string;
  erro?: string;
};

export const SeletorDeMes = ({ rotulo, mes, aoMudar, ajuda, erro }: SeletorDeMesProps) => (
  <CampoRotulado rotulo={rotulo} ajuda={ajuda} erro={erro}>
    <Navegador
      rotulo={nomeDoMes(mes) && tituloDoMes(mes)}
      rotuloAnterior={`${rotulo}: mês anterior`}
      rotuloSeguinte={`${rotulo}: próximo mês`}
      aoAnterior={() => aoMudar(somarMeses(mes, -1))}
      aoSeguinte={() => aoMudar(somarMeses(mes, 1))}
    />
  </CampoRotulado>
);
