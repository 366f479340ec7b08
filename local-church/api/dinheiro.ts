import type { Context } from 'hono';
import { z } from 'zod/v4';
import { recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { CATEGORIAS, FORMAS } from '@/local-church/registros/financeiro';

/** A hundred million reais. */
const MAXIMO = 10_000_000_000;

export const centavos = z
  .int('Informe o valor.')
  .positive('Informe um valor maior que zero.')
  .max(MAXIMO, 'Este valor é alto demais.');

/** What every payment says about itself. */
export const pagamento = {
  valor_centavos: centavos,
  data: z.iso.date('Informe o dia.'),
  forma: z.enum(FORMAS, 'Escolha a forma de pagamento.'),
  comprovante: z.string().optional(),
};

export const categoria = z.enum(CATEGORIAS, 'Escolha a categoria da saída.');

/** A stored receipt; nothing when there is none. */
export function comprovanteEm(church: Church, caminho: string | null | undefined): string | null {
  if (!caminho) return null;
  const guardado = church.arquivos.get(caminho.replace('/api/arquivos/', ''));
  return guardado?.comprovante ? caminho : recusar(422, 'Este comprovante não foi encontrado.');
}

/** The year that a read asks for. */
export function anoPedido(c: Context, padrao = ''): string {
  const ano = c.req.query('ano') ?? padrao;
  return /^\d{4}$/.test(ano) ? ano : recusar(400, 'Informe um ano válido.');
}
