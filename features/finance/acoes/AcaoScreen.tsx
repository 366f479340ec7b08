import { dataPorExtenso } from '@/core/domain/datas';
import { rotaDaGestao } from '@/core/rotas';
import { Lida } from '@/design/feedback/Lida';
import { DetalheDaAcaoView } from '@/features/finance/acoes/DetalheDaAcaoView';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { detalheDaAcaoOptions } from '@/features/finance/dados/leituras';
import type { DetalheDaAcao } from '@/features/finance/registros';
import { comoEntraODinheiro } from '@/features/finance/regras/acoes';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';

type AcaoScreenProps = {
  ministerioId: string;
  /** The action's id. */
  acao: string;
};

/** One event or campaign: who gives to it, and what it spends. */
export function AcaoScreen({ ministerioId, acao: acaoId }: AcaoScreenProps) {
  const reler = useReler(ministerioId);
  const leitura = useLeituraDaGestao(
    ministerioId,
    (api, scope) => detalheDaAcaoOptions(api, scope, ministerioId, acaoId),
    'financeiro',
  );
  const detalhe = leitura?.data;
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo={detalhe?.nome ?? 'Ação'}
      descricao={detalhe && descrever(detalhe)}
      exige="financeiro"
      voltar={{ nome: 'Ações', rota: rotaDaGestao('acoes', ministerioId) }}
      aoAtualizar={reler}
    >
      {(gestao) => (
        <Lida
          leitura={leitura}
          antiga="avisar"
          carregando="Carregando a ação…"
          falha={falhaDaLeitura}
        >
          {(lida) => <DetalheDaAcaoView gestao={gestao} detalhe={lida} leitura={leitura} />}
        </Lida>
      )}
    </TelaDaGestao>
  );
}

const descrever = (acao: DetalheDaAcao) =>
  [acao.data && dataPorExtenso(acao.data), comoEntraODinheiro(acao)].filter(Boolean).join(' · ');
