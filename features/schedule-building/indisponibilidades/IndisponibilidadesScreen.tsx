import { useContext, useState } from 'react';
import { ministryShellKeys } from '@/core/data/ministries';
import { useAcao } from '@/design/feedback/acao';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { IndisponibilidadesDaEquipe } from '@/features/schedule-building/indisponibilidades/IndisponibilidadesDaEquipe';
import { indisponibilidadesOptions } from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import {
  textoDoErroDeLeitura,
  useLeituraDaLideranca,
} from '@/features/schedule-building/leitura-da-lideranca';
import { useMesDaTela } from '@/features/schedule-building/mes-da-tela';
import { availabilityKeys } from '@/features/schedules/disponibilidade/availability-data';
import { MemberResourcesContext } from '@/session/member-resources';

/** Who of the team can't serve when, and what that leaves open. */
export function IndisponibilidadesScreen({ ministerioId }: { ministerioId: string }) {
  const scope = useContext(MemberResourcesContext)?.scope;
  const { mes, trocarMes } = useMesDaTela(0);
  const leitura = useLeituraDaLideranca(ministerioId, (api, de) =>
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
  if (leitura?.data && !jaLeu) setJaLeu(true);

  const espera = (
    <EsperaDaLeitura
      leitura={leitura}
      falha={textoDoErroDeLeitura(
        leitura?.error,
        'Não foi possível carregar as indisponibilidades. Verifique a conexão.',
      )}
      carregando="Carregando o mês…"
    />
  );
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
            dados={leitura?.data}
            espera={espera}
            acao={acao}
            aoTrocarMes={(passo) => {
              acao.setAviso(null);
              trocarMes(passo);
            }}
          />
        ) : (
          espera
        )
      }
    </TelaDaGestao>
  );
}
