import type { Context } from 'hono';
import { HTTPException } from 'hono/http-exception';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { z } from 'zod/v4';
import type { Church } from '@/local-church/church';
import { type Permissoes, permissoesNo } from '@/local-church/direitos';
import type { Escala } from '@/local-church/registros/escalas';
import type { Ministerio } from '@/local-church/registros/ministerios';
import type { Perfil } from '@/local-church/registros/pessoas';

/** `perfil` is who asks. */
export type Env = { Variables: { perfil: Perfil } };

/** The text is shown to the member as it is. */
export function recusar(status: ContentfulStatusCode, detail: string): never {
  throw new HTTPException(status, { message: detail });
}

export async function lerCorpo<S extends z.ZodType>(
  c: Context,
  forma: S,
  status: 400 | 422 = 400,
): Promise<z.infer<S>> {
  const corpo: unknown = await c.req.json().catch(() => undefined);
  const lido = forma.safeParse(corpo, {
    error: ({ path = [] }) =>
      path.length ? `Confira o campo “${path.join('.')}”.` : 'Os dados enviados estão incompletos.',
  });
  return lido.success ? lido.data : recusar(status, lido.error.issues[0]?.message ?? '');
}

/** A day that exists in the calendar. */
export const dia = z.iso.date();

/** HH:MM on the church's clock. */
export const hora = z.string().regex(/^([01]\d|2[0-3]):[0-5]\d$/);

/** YYYY-MM. */
export const mes = z.string().regex(/^\d{4}-(0[1-9]|1[0-2])$/, 'Informe o mês.');

/** A trimmed text that must say something. */
export const texto = (falta: string, maximo: number) =>
  z.string(falta).trim().min(1, falta).max(maximo, `Use até ${maximo} caracteres.`);

export const SO_QUEM_LIDERA = 'Só quem lidera este ministério vê esta parte.';
const SO_A_LIDERANCA = 'Só a liderança do ministério pode fazer isso.';
const SEM_ACESSO = 'Você não tem acesso a esta área do ministério.';

type Direito = Exclude<keyof Permissoes, 'ministerio_id' | 'tipo_vinculo'>;

/** A ministry, when the person has that right in it. */
export function ministerioDe(
  church: Church,
  c: Context<Env>,
  ministerioId: string,
  direito: Direito,
  semDireito = direito === 'pode_escrever' ? SO_A_LIDERANCA : SEM_ACESSO,
): Ministerio {
  const ministerio =
    church.ministerios.get(ministerioId) ?? recusar(404, 'Este ministério não existe mais.');
  if (!permissoesNo(church, ministerio, c.get('perfil'))[direito]) recusar(403, semDireito);
  return ministerio;
}

/** The ministry of the address, when the person has that right in it. */
export const ministerioCom = (
  church: Church,
  c: Context<Env>,
  direito: Direito,
  semDireito?: string,
): Ministerio => ministerioDe(church, c, c.req.param('ministerio') ?? '', direito, semDireito);

/** The schedule of the address. Drafts exist only for those who write them. */
export function escalaDo(church: Church, c: Context<Env>, ministerio: Ministerio): Escala {
  const escala = church.escalas.get(c.req.param('escala') ?? '');
  const escreve = permissoesNo(church, ministerio, c.get('perfil')).pode_escrever;
  return escala?.ministerio_id === ministerio.id && (escreve || escala.status === 'publicada')
    ? escala
    : recusar(404, 'Esta escala não existe mais.');
}
