/*
 * Renders a ministry's team availability for one month at a time. The month from useMesDaTela is
 * part of the read's query, so a change of month makes another read, and its result reaches
 * DisponibilidadeDaEquipe through Lida. The write action and the pending undo are held here, above
 * both the month navigation and the team view, because the one clears them and the other uses
 * them.
 */
import { useContext, useState } from 'react';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { useAcao } from '@/design/feedback/acao';
import { Lida } from '@/design/feedback/Lida';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { DisponibilidadeDaEquipe } from '@/features/schedule-building/disponibilidade/DisponibilidadeDaEquipe';
import { disponibilidadeOptions } from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import { useMesDaTela } from '@/features/schedule-building/mes-da-tela';
import { falhaDaLideranca } from '@/features/schedule-building/textos';
import { disponibilidadeKeys } from '@/features/schedules/disponibilidade/availability-data';
import { MemberResourcesContext } from '@/session/member-resources';

/** Leaders ask their team who can serve in a month, and follow the answers. */
export function DisponibilidadeScreen({ ministerioId }: { ministerioId: string }) {
  // May be absent: reler then gets an empty list of extra keys, as there is no scope to build one
  // from.
  const resources = useContext(MemberResourcesContext);
  const { mes, trocarMes, irPara } = useMesDaTela(1);
  // Undefined while nothing is being taken back; the team view sets it through aoDesfazer and gets
  // it back as a prop.
  const [desfazendo, setDesfazendo] = useState<string>();
  const leitura = useLeituraDaGestao(ministerioId, (api, scope) =>
    disponibilidadeOptions(api, scope, ministerioId, mes),
  );
  // Leaders are asked like everybody else in the team.
  const reler = useReler(
    ministerioId,
    resources ? [disponibilidadeKeys.mine(resources.scope)] : [],
  );
  const acao = useAcao(reler, 'Não foi possível enviar. Verifique a conexão e tente de novo.');

  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Disponibilidade"
      aoAtualizar={leitura?.refetch}
    >
      {(gestao) => (
        <>
          <NavegacaoDoMes
            mes={mes}
            aoTrocarMes={(passo) => {
              // The notice and the pending undo belong to the month being left, so both go before
              // the month moves; otherwise they would stay up beside another month's data.
              acao.setAviso(null);
              setDesfazendo(undefined);
              trocarMes(passo);
            }}
          />
          <Lida
            leitura={leitura}
            falha={falhaDaLideranca(
              'Não foi possível carregar a disponibilidade. Verifique a conexão.',
            )}
            carregando="Carregando a disponibilidade…"
          >
            {(dados) => (
              <DisponibilidadeDaEquipe
                gestao={gestao}
                dados={dados}
                acao={acao}
                desfazendo={desfazendo}
                aoDesfazer={setDesfazendo}
                aoIrPara={irPara}
              />
            )}
          </Lida>
        </>
      )}
    </TelaDaGestao>
  );
}
