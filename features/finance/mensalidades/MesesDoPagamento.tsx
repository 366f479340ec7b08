/*
 * Lays out a person's months as a grid of tick boxes for a payment. The ticks belong to the
 * caller: a press builds a new list of months and hands it up, and the grid redraws from what
 * comes back. The situation of each month decides its words and colours, and whether it can be
 * pressed at all.
 */
import { rotuloDoMes } from '@/core/domain/datas';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import { aparenciaDoMes } from '@/features/finance/mensalidades/aparencia-do-mes';
import { CasaDoMes, GradeDeMeses } from '@/features/finance/mensalidades/GradeDeMeses';
import type { MesDaPessoa } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { pagavel, ROTULO_DO_MES } from '@/features/finance/regras/mensalidades';

type MesesDoPagamentoProps = {
  meses: readonly MesDaPessoa[];
  marcados: readonly string[];
  /**
   * Receives the whole new list, not the month that changed. A new tick goes to the end, so the
   * order is that of ticking, not of the calendar.
   */
  aoMarcar: (marcados: string[]) => void;
};

/** Ticks the months that a payment covers. */
export function MesesDoPagamento({ meses, marcados, aoMarcar }: MesesDoPagamentoProps) {
  const { superficie, superficie2, selecao, selecaoSuave, tintaSelecao } = useCores();
  const aparencias = aparenciaDoMes[useEsquemaDeCor()];
  /** Of whoever is far behind, two months of one name are both in arrears. A later one says its year anyway. */
  const semAno = meses.filter(({ situacao }) => situacao !== 'futuro').map(({ mes }) => mes);
  // With "2024-03" and "2025-03" both in arrears, each finds the other by its "03" and both show
  // their year. Had the second been a future month, neither would.
  const temXara = (mes: string) =>
    semAno.includes(mes) && semAno.some((um) => um !== mes && um.slice(5) === mes.slice(5));
  return (
    <GradeDeMeses>
      {meses.map((doMes) => {
        const { mes, situacao } = doMes;
        const marcado = marcados.includes(mes);
        // Decides the press as well as the look: a month that can't be paid gets no onPress, which
        // CasaDoMes takes as disabled.
        const paga = pagavel(doMes);
        // The tick outranks these colours; they show only while the month is unticked, and the
        // border only if it can be paid.
        const { borda, texto } = aparencias[situacao];
        const detalhe = detalheDe(doMes);
        return (
          <CasaDoMes
            key={mes}
            mes={mes}
            comAno={temXara(mes)}
            detalhe={detalhe}
            cor={
              marcado
                ? { fundo: selecaoSuave, borda: selecao, texto: tintaSelecao }
                : paga
                  ? { fundo: superficie, borda, texto }
                  : { fundo: superficie2, texto }
            }
            marcada={marcado}
            rotuloAcessivel={`${rotuloDoMes(mes)}, ${detalhe}`}
            onPress={
              paga
                ? () =>
                    aoMarcar(
                      marcado ? marcados.filter((outro) => outro !== mes) : [...marcados, mes],
                    )
                : undefined
            }
          />
        );
      })}
    </GradeDeMeses>
  );
}

/**
 * A partly paid month tells what is still missing, not what was paid. A future one gives its year,
 * "2026" of "2026-01", which is why the grid need not add it to the name.
 */
function detalheDe({ mes, situacao, faltaCentavos }: MesDaPessoa): string {
  if (situacao === 'aberto') return 'atrasado';
  if (situacao === 'parcial') return `falta ${formatarReais(faltaCentavos)}`;
  if (situacao === 'futuro') return mes.slice(0, 4);
  return ROTULO_DO_MES[situacao];
}
