/*
 * Takes in uploaded files, serves them, and hands out short-lived links to receipts. An upload
 * passes the size limit, then guardarEnvio stores it and returns its path, which other records
 * keep as their reference. Ordinary files open by that path alone, while a receipt also needs a
 * link, which is given only to somebody with the right to the finances of a ministry whose book
 * has that receipt.
 */
import { randomUUID } from 'node:crypto';
import { type Context, Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { type Env, ministerioDe, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { livroDo } from '@/local-church/livro';

const EXTENSOES: Record<string, string> = {
  'image/png': 'png',
  'image/jpeg': 'jpg',
  'image/webp': 'webp',
  'application/pdf': 'pdf',
};

const MAXIMO = 10 * 1024 * 1024;

/** Pictures are loaded by plain image views, which send no token. */
export const rotasDosArquivosAbertos = (church: Church) =>
  new Hono().get('/arquivos/:arquivo', (c) => {
    const arquivo = church.arquivos.get(c.req.param('arquivo'));
    if (!arquivo) return recusar(404, 'Este arquivo não existe mais.');
    const link = church.links.get(c.req.query('acesso') ?? '');
    // The link has to be for this very file and still be valid. It isn't used up by opening, so it
    // works again until it expires.
    if (arquivo.comprovante && !(link?.arquivo_id === arquivo.id && church.now() < link.vale_ate)) {
      return recusar(401, 'Este comprovante só abre pelo link do app.');
    }
    // Each upload gets a new random id, so the content at an address doesn't change and can be
    // cached for a year. Receipts are never cached, or they would outlive their link.
    return c.body(arquivo.conteudo(), 200, {
      'Content-Type': arquivo.tipo,
      'Cache-Control': arquivo.comprovante ? 'no-store' : 'public, max-age=31536000, immutable',
      'X-Content-Type-Options': 'nosniff',
    });
  });

/**
 * guardarEnvio doesn't check the size itself, so each route that calls it needs this in front.
 */
export const limiteDoEnvio = bodyLimit({
  maxSize: MAXIMO,
  onError: () => recusar(413, 'O arquivo é grande demais. Envie um de até 10 MB.'),
});

/** Keeps the file of a form and says where it lies. */
export async function guardarEnvio(
  church: Church,
  c: Context,
  { comprovante = false, soFoto = false } = {},
): Promise<string> {
  const { arquivo } = await c.req.parseBody().catch(() => recusar(400, 'Envie um arquivo.'));
  if (!(arquivo instanceof File)) return recusar(400, 'Envie um arquivo.');
  // An unlisted type gives undefined and is refused below. The extension also becomes part of the
  // file's id.
  const extensao = EXTENSOES[arquivo.type];
  if (!extensao || (soFoto && extensao === 'pdf')) {
    return recusar(422, `Envie uma foto em JPG, PNG ou WebP${soFoto ? '' : ', ou um PDF'}.`);
  }
  const bytes = new Uint8Array(await arquivo.arrayBuffer());
  const { id } = church.arquivos.put({
    id: `${randomUUID().replaceAll('-', '')}.${extensao}`,
    tipo: arquivo.type,
    comprovante,
    conteudo: () => bytes,
  });
  return `/api/arquivos/${id}`;
}

const MINUTOS_DO_LINK = 10;

export const rotasDosEnvios = (church: Church) =>
  new Hono<Env>()
    .post('/arquivos', limiteDoEnvio, async (c) => {
      const comprovante = c.req.query('finalidade') === 'comprovante';
      return c.json({ caminho: await guardarEnvio(church, c, { comprovante }) });
    })

    /** The phone hands a receipt to its browser, which has no token: for that it gets a link. */
    .post('/arquivos/:arquivo/link', (c) => {
      const { id } = ministerioDe(church, c, c.req.query('ministerio_id') ?? '', 'financeiro');
      const arquivo = c.req.param('arquivo');
      const caminho = `/api/arquivos/${arquivo}`;
      // The book stores the path and not the bare id, so the path is what gets compared.
      if (!livroDo(church, id).some(({ comprovante }) => comprovante === caminho)) {
        recusar(404, 'Este comprovante não é do caixa deste ministério.');
      }
      const link = church.links.put({
        id: randomUUID(),
        arquivo_id: arquivo,
        vale_ate: new Date(church.now().getTime() + MINUTOS_DO_LINK * 60_000),
      });
      return c.json({ caminho: `${caminho}?acesso=${link.id}` });
    });
