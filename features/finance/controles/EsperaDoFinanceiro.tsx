import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import type { Leitura } from '@/features/finance/controles/leitura';

type EstadoDaLeitura = Pick<Leitura<unknown>, 'erro' | 'falhou' | 'antiga' | 'tentar'>;

type EsperaDoFinanceiroProps = { leitura: EstadoDaLeitura; carregando?: string };

/** Stands in place of what has not been read yet, or could not be. */
export function EsperaDoFinanceiro({ leitura, carregando }: EsperaDoFinanceiroProps) {
  if (!leitura.falhou) return <Carregando texto={carregando} />;
  return <ErroDeLeitura texto={leitura.erro} aoTentar={leitura.tentar} />;
}

/**
 * Above figures that may be old, until a read succeeds: who misses an entry there that was just booked
 * would book it again.
 */
export function LeituraAntiga({ leitura }: { leitura: EstadoDaLeitura }) {
  if (!leitura.antiga) return null;
  return (
    <ErroDeLeitura
      texto="Não foi possível atualizar. O que acabou de mudar pode não aparecer aqui."
      aoTentar={leitura.tentar}
    />
  );
}
