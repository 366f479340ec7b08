/*
 * Shows a closed version in a sheet, and words when and by whom it was closed for the other
 * screens too. The sheet opens with a record from the list, which has the label, the days and the
 * author but no figures. `Versao` therefore reads the figures by id and hands them to the same
 * summary that shows an open period.
 */
import { View } from 'react-native';
import { diaDoInstante } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import type { Abertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { prestacaoGuardadaOptions } from '@/features/finance/dados/leituras';
import { ResumoDaPrestacao } from '@/features/finance/prestacao/ResumoDaPrestacao';
import type { PrestacaoGuardada } from '@/features/finance/registros';
import { useLeitura } from '@/session/leitura';

/** "Fechada em 05/03/2025 por Davi Lima" */
export const quandoFechou = ({ criadoEm, criadoPorNome }: PrestacaoGuardada): string =>
  `Fechada em ${diaDoInstante(criadoEm)}${criadoPorNome ? ` por ${criadoPorNome}` : ''}`;

type FolhaDaGuardadaProps = { folha: Abertura<PrestacaoGuardada>; ministerioId: string };

/** A closed version, with the figures that it was closed with. */
export function FolhaDaGuardada({ folha, ministerioId }: FolhaDaGuardadaProps) {
  // May be missing, and then the title is empty and no reading is started, as `Versao` isn't
  // mounted.
  const guardada = folha.com;
  return (
    <Folha
      aberta={folha.aberta}
      aoMudar={folha.fechar}
      titulo={guardada?.rotulo ?? ''}
      subtitulo={
        guardada &&
        `${quandoFechou(guardada)}. Fica igual, mesmo que algo do período seja estornado depois.`
      }
    >
      {guardada ? <Versao key={guardada.id} id={guardada.id} ministerioId={ministerioId} /> : null}
    </Folha>
  );
}

/**
 * A component of its own so that the reading runs only with an `id` at hand. The period type is
 * fixed as `datas`, which makes the summary say "O período" even for a closed month.
 */
function Versao({ id, ministerioId }: { id: string; ministerioId: string }) {
  const leitura = useLeitura(({ api, scope }) =>
    prestacaoGuardadaOptions(api, scope, ministerioId, id),
  );
  const estilos = useEstilosDaGestao();
  return (
    <View style={estilos.folha}>
      <Lida leitura={leitura} antiga="avisar" falha={falhaDaLeitura}>
        {(prestacao) => <ResumoDaPrestacao prestacao={prestacao} periodo={{ tipo: 'datas' }} />}
      </Lida>
    </View>
  );
}
