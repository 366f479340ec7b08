import type { ApiClient } from '@/core/api/client';
import { texto, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';

/** What the church's own storage gives out. Anything else may lead anywhere. */
const COMPROVANTE = /^\/api\/arquivos\/[0-9a-f]{32}\.(?:png|jpg|webp|pdf)$/;

export const eComprovanteDaApi = (caminho: string): boolean => COMPROVANTE.test(caminho);

/** An address of a stored receipt that opens for a while without a sign-in. */
export async function linkDoComprovante(
  api: ApiClient,
  ministerioId: string,
  caminho: string,
): Promise<string> {
  if (!eComprovanteDaApi(caminho)) {
    throw new Error('Este comprovante não foi enviado pela API.');
  }
  const pedido = `${caminho}/link?ministerio_id=${segmento(ministerioId)}`;
  const link = texto(umRegistro(await api.post(pedido, {})).caminho);
  if (!link) throw unreadableReply();
  return /^https?:\/\//i.test(link) ? link : `${api.baseUrl}${link}`;
}
