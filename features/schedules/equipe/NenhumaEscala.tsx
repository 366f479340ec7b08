/*
 * Picks the empty state for a period's list by the first case that fits: filters other than "only
 * mine", then a past period, then an upcoming one. The last two word their title by `soAsMinhas`,
 * and the upcoming one also tells what will make a schedule appear.
 */
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Vazio } from '@/design/kit/Vazio';
import {
  contarFiltros,
  type FiltrosDasEscalas,
} from '@/features/schedules/equipe/filtros-das-escalas';
import type { PeriodoDasEscalas } from '@/features/schedules/escala-do-ministerio';

type NenhumaEscalaProps = {
  periodo: PeriodoDasEscalas;
  /** Those that left nothing over. */
  filtros: FiltrosDasEscalas;
  aoLimparFiltros: () => void;
};

/** Says why a period shows no schedule, and what can be done about it. */
export function NenhumaEscala({ periodo, filtros, aoLimparFiltros }: NenhumaEscalaProps) {
  const aVir = periodo === 'proximas';
  const { soAsMinhas } = filtros;
  // `soAsMinhas` is switched off in a copy before counting, since it has titles of its own below.
  // With it as the sole filter the count is 0 and no clear button shows.
  if (contarFiltros({ ...filtros, soAsMinhas: false }) > 0) {
    return (
      <Vazio titulo={`Nenhuma escala ${aVir ? 'próxima' : 'anterior'} com esses filtros`}>
        <BotaoLargo secundaria onPress={aoLimparFiltros}>
          Limpar filtros
        </BotaoLargo>
      </Vazio>
    );
  }
  if (!aVir) {
    return (
      <Vazio
        titulo={soAsMinhas ? 'Você não serviu em escalas anteriores' : 'Nenhuma escala anterior'}
      />
    );
  }
  return soAsMinhas ? (
    <Vazio titulo="Você não está em nenhuma escala próxima">
      Quando a liderança publicar uma escala com você, ela aparece aqui para confirmar.
    </Vazio>
  ) : (
    <Vazio titulo="Nenhuma escala publicada">
      Quando a liderança publicar uma escala, ela aparece aqui.
    </Vazio>
  );
}
