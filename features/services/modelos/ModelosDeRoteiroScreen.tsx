import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { temDireito, useGestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useModelosDeRoteiro } from '@/features/services/leituras';
import { ConteudoDosModelos } from '@/features/services/modelos/ConteudoDosModelos';

/** The orders of service that a ministry's leaders keep ready. */
export function ModelosDeRoteiroScreen({ ministerioId }: { ministerioId: string }) {
  const { gestao } = useGestao(ministerioId);
  const { result, observer } = useModelosDeRoteiro(ministerioId, temDireito(gestao));
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Modelos de roteiro"
      aoAtualizar={observer?.refetch}
    >
      {(gestao) => (
        <ConteudoDosModelos gestao={gestao} modelos={result?.data}>
          <EsperaDaLeitura
            leitura={result}
            falha="Não foi possível carregar os modelos. Verifique a conexão."
          />
        </ConteudoDosModelos>
      )}
    </TelaDaGestao>
  );
}
