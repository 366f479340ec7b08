/*
 * Reads the absences of one ministry for the month on the screen and hands them to the team's
 * view. It owns the month and the `acao`, so both outlast the sheets opened further down. After a
 * write, the ministry's data is read again, along with the member's own data that the write may
 * have changed.
 */
import { useContext, useState } from 'react';
import { ministryShellKeys } from '@/core/data/ministries';
import { useAcao } from '@/design/feedback/acao';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import {
  IndisponibilidadesDaEquipe,
  MesLido,
} from '@/features/schedule-building/indisponibilidades/IndisponibilidadesDaEquipe';
import { indisponibilidadesOptions } from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import { useMesDaTela } from '@/features/schedule-building/mes-da-tela';
import { availabilityKeys } from '@/features/schedules/disponibilidade/availability-data';
import { MemberResourcesContext } from '@/session/member-resources';

/** Who of the team can't serve when, and what that leaves open. */
export function IndisponibilidadesScreen({ ministerioId }: { ministerioId: string }) {
  // Missing while there are no member resources; then no further keys are given for reading again.
  const scope = useContext(MemberResourcesContext)?.scope;
  const { mes, trocarMes } = useMesDaTela(0);
  const leitura = useLeituraDaGestao(ministerioId, (api, de) =>
    indisponibilidadesOptions(api, de, ministerioId, mes),
  );
  // People leave their schedules in every ministry, perhaps the leader too.
  const reler = useReler(
    ministerioId,
    scope ? [[...ministryShellKeys.all(scope), 'ministry'], availabilityKeys.mine(scope)] : [],
  );
  const acao = useAcao(reler, 'Não foi possível salvar. Verifique a conexão e tente de novo.');

  // From then on the calendar stays, also while another month is being read.
  const [jaLeu, setJaLeu] = useState(false);
  // Set during the render, so the calendar appears without an effect in between. The test of
  // `jaLeu` lets this happen once only; without it each render would ask for another. It never
  // turns false again.
  if (leitura?.data && !jaLeu) setJaLeu(true);

  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Indisponibilidades"
      aoAtualizar={leitura?.refetch}
    >
      {(gestao) =>
        jaLeu ? (
          <IndisponibilidadesDaEquipe
            gestao={gestao}
            mes={mes}
            leitura={leitura}
            acao={acao}
            aoTrocarMes={(passo) => {
              // A notice about the month being left shouldn't stand above another one.
              acao.setAviso(null);
              trocarMes(passo);
            }}
          />
        ) : (
          <MesLido leitura={leitura}>{() => null}</MesLido>
        )
      }
    </TelaDaGestao>
  );
}
