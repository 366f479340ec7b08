/*
 * Decides what the tab shows: a message without permission, a skeleton while loading, the failure
 * of a first read, or the team's schedules. It also puts the button for a new schedule in the
 * floating layer for those who may write.
 */
import { Vazio } from '@/design/kit/Vazio';
import { TabSkeleton } from '@/design/motion';
import { useFlutuante } from '@/features/ministry-shell/CamadaFlutuante';
import { type MinistryTabScreenProps, useMinistryShell } from '@/features/ministry-shell/context';
import { ALTURAS_DO_ESQUELETO } from '@/features/ministry-shell/MinistryShellScreen';
import { useDesenharJunto } from '@/features/schedules/AcimaDasEscalas';
import { BotaoNovaEscala } from '@/features/schedules/equipe/BotaoNovaEscala';
import { EscalasDaEquipe } from '@/features/schedules/equipe/EscalasDaEquipe';
import { FalhaDaPrimeiraLeitura, SEM_PERMISSAO } from '@/features/schedules/FalhaDaLeitura';
import { useLinhasDaEscala } from '@/features/schedules/use-linhas-da-escala';

/** The schedules of a ministry's whole team; its leaders start new ones here. */
export function EscalasDoMinisterioScreen({
  ministry,
  permissions,
  highlightedScaleId,
}: MinistryTabScreenProps) {
  const { id, nome, servico } = ministry;
  const { user } = useMinistryShell();
  const { scheduleResult, lines } = useLinhasDaEscala(id, permissions, { incluirVazias: true });
  // No schedule result at all counts as no permission, unlike a result whose data is still
  // missing.
  const podeLer = scheduleResult !== undefined && user !== null;
  const pronta = useDesenharJunto(scheduleResult?.data !== undefined);
  // Leads to the button as well as to the leaders' parts of the list. The button's hook has to run
  // before the early return below, since hooks must be called in the same order on every render.
  const lideranca = podeLer && servico && permissions.podeEscrever;
  // Also while the schedules load or can't be read.
  useFlutuante(lideranca ? <BotaoNovaEscala ministerioId={id} ministerio={nome} /> : null);

  if (!podeLer) return <Vazio titulo={SEM_PERMISSAO} />;
  const { data, error, refetch } = scheduleResult;
  // Data wins over an error: after a failed refresh the old schedules stay, with the error passed
  // on as falha.
  if (data && pronta) {
    return (
      <EscalasDaEquipe
        ministry={ministry}
        lideranca={lideranca}
        destacada={highlightedScaleId}
        linhas={lines}
        falha={error}
        aoTentar={refetch}
      />
    );
  }
  // With data but not yet pronta, the skeleton stays.
  return error && !data ? (
    <FalhaDaPrimeiraLeitura error={error} oQue="as escalas" aoTentar={refetch} />
  ) : (
    <TabSkeleton heights={ALTURAS_DO_ESQUELETO} label="Carregando escalas" />
  );
}
