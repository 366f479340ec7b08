import type { Lancamento } from '@/local-church/registros/financeiro';
import { pessoaId } from '@/local-church/seed/pessoas';
import { somarDias } from '@/local-church/tempo';

/** Ana pays for the camp of the Jovens; once she was charged twice. */
export function seedLancamentos(hoje: string): Lancamento[] {
  const pagou = (id: string, dias: number, diferente: Partial<Lancamento> = {}): Lancamento => ({
    id,
    ministerio_id: 'min-jovens',
    tipo: 'entrada',
    pessoa_id: pessoaId('ana'),
    valor_centavos: 8000,
    data: somarDias(hoje, -dias),
    descricao: 'Acampamento dos Jovens',
    estornado_por: null,
    estorno_de: null,
    ...diferente,
  });
  return [
    pagou('acampamento-1', 40),
    pagou('acampamento-2', 9, { estornado_por: 'acampamento-estorno' }),
    pagou('acampamento-3', 9),
    pagou('acampamento-estorno', 8, { tipo: 'saida', estorno_de: 'acampamento-2' }),
  ];
}
