import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { quadriculado } from '@/local-church/desenhos';
import { checkinsDeHoje } from '@/local-church/kids';
import { qrCode } from '@/local-church/qr';

/** How long the printer at the entrance takes for a label. */
const IMPRESSAO_MS = 15_000;

/** The address of a screen, on the host by which the person reached the church. */
const enderecoDe = (c: Context, tela: string) => new URL(tela, c.req.url).href;

/** What is hung up at a door, to be scanned with a phone. */
export function cartazDe(c: Context, tela: string) {
  const url = enderecoDe(c, tela);
  return { png_base64: quadriculado(qrCode(url)).toString('base64'), url };
}

/** The labels that the children wear, and the code with which their parents begin. */
export function rotasDaImpressora(church: Church) {
  function estado(c: Context) {
    const impressora = church.impressora.get('kids');
    const hoje = checkinsDeHoje(church).map(({ checkin }) => checkin);
    const imprimindoDesde = new Date(church.now().getTime() - IMPRESSAO_MS).toISOString();
    return {
      ativa: impressora?.ativa ?? false,
      pendentes: hoje.filter((feito) => feito.etiqueta && feito.registrado_em > imprimindoDesde)
        .length,
      // Once the child has left, nobody has to be told apart by a label.
      nao_serao_impressos: hoje.filter(({ etiqueta, saida_em }) => !etiqueta && !saida_em).length,
      alterado_em: impressora?.alterado_em ?? null,
      alterado_por: church.pessoas.get(impressora?.alterado_por ?? '')?.nome ?? null,
      url_checkin: enderecoDe(c, '/check-in'),
    };
  }

  return new Hono<Env>()
    .get('/kids/impressora', (c) => c.json(estado(c)))

    .post('/kids/impressora', async (c) => {
      const { ativa } = await lerCorpo(c, z.object({ ativa: z.boolean() }));
      church.impressora.put({
        id: 'kids',
        ativa,
        alterado_em: church.now().toISOString(),
        alterado_por: c.get('perfil').pessoa_id,
      });
      return c.json(estado(c));
    })

    .get('/kids/impressora/qrcode', (c) => c.json(cartazDe(c, '/check-in')));
}
