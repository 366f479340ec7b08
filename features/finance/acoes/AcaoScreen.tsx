import { dataPorExtenso } from '@/core/domain/datas';
import { DetalheDaAcaoView } from '@/features/finance/acoes/DetalheDaAcaoView';
import { EsperaDoFinanceiro } from '@/features/finance/controles/EsperaDoFinanceiro';
import { useLeitura } from '@/features/finance/controles/leitura';
import { detalheDaAcaoOptions } from '@/features/finance/dados/leituras';
import type { DetalheDaAcao } from '@/features/finance/registros';
import { comoEntraODinheiro } from '@/features/finance/regras/acoes';
import { temDireito, useGestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';

type AcaoScreenProps = {
  ministerioId: string;
  /** The action's id. */
  acao: string;
};

/** One event or campaign: who gives to it, and what it spends. */
export function AcaoScreen({ ministerioId, acao: acaoId }: AcaoScreenProps) {
  const reler = useReler(ministerioId);
  const { gestao } = useGestao(ministerioId);
  const leitura = useLeitura(
    temDireito(gestao, 'financeiro') &&
      (({ api, scope }) => detalheDaAcaoOptions(api, scope, ministerioId, acaoId)),
  );
  const detalhe = leitura.dados;
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo={detalhe?.nome ?? 'Ação'}
      descricao={detalhe && descrever(detalhe)}
      exige="financeiro"
      voltar="Ações"
      aoAtualizar={reler}
    >
      {(aberta) =>
        detalhe ? (
          <DetalheDaAcaoView gestao={aberta} detalhe={detalhe} leitura={leitura} />
        ) : (
          <EsperaDoFinanceiro leitura={leitura} carregando="Carregando a ação…" />
        )
      }
    </TelaDaGestao>
  );
}

const descrever = (acao: DetalheDaAcao) =>
  [acao.data && dataPorExtenso(acao.data), comoEntraODinheiro(acao)].filter(Boolean).join(' · ');
