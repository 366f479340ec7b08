/*
 * Keeps five lists for those who lead: banners, verses, cells, prayer requests and testimonies.
 * Reading asks for the right to write in at least one ministry, while changing or deleting asks
 * for it in the ministry of the row itself. For a row that exists, that ministry is taken from the
 * table and not from the body, and no change here can move the row to another. For a new row the
 * body names the ministry, so it has to be parsed before the right can be checked.
 */
import { randomUUID } from 'node:crypto';
import { type Context, Hono } from 'hono';
import { z } from 'zod/v4';
import {
  dia,
  type Env,
  hora,
  lerCorpo,
  ministerioDe,
  recusar,
  texto,
} from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { permissoesDe } from '@/local-church/direitos';
import { por } from '@/local-church/ordem';
import type { Table } from '@/local-church/table';

/**
 * Null is allowed but the key must be there. Blanks are trimmed away before the length is
 * measured, and '' is kept as ''.
 */
const linha = (maximo: number) => z.string().trim().max(maximo).nullable();

/**
 * Creating and replacing both need the whole shape; reordering picks only ordem from it.
 */
const Banner = z.object({
  ministerio_id: z.string(),
  imagem: texto('Escolha a imagem do banner.', 500),
  titulo: linha(200),
  etiqueta: linha(20),
  subtitulo: linha(80),
  link: linha(500),
  ordem: z.int().min(0),
  ativo_ate: dia.nullable(),
});

const Versiculo = z.object({
  id: z.string().min(1).optional(),
  ministerio_id: z.string(),
  referencia: texto('Escreva a referência, ex.: Salmos 23:1.', 100),
  texto: texto('Escreva o texto do versículo.', 2000),
  data: dia,
});

/**
 * An empty hora is accepted and stays '', beside null. The ministry is not part of this shape, and
 * only creation adds it.
 */
const Celula = z.object({
  nome: texto('Dê um nome à célula.', 100),
  bairro: linha(100),
  endereco: linha(200),
  lider_user_id: z.string().nullable(),
  dia_semana: z.int().min(0).max(6).nullable(),
  hora: hora.or(z.literal('')).nullable(),
  zarovav_pessoa_ids: z.array(z.string()),
});

/**
 * What leaders keep for their groups. Each list holds the rows of the whole church, prayer requests
 * included, so only those who lead somewhere may read them.
 */
export function rotasDaConvivencia(church: Church) {
  function ler<Row extends { id: string }>(c: Context<Env>, tabela: Table<Row>): Row[] {
    return permissoesDe(church, c.get('perfil')).some(({ pode_escrever }) => pode_escrever)
      ? tabela.rows()
      : recusar(403, 'Só a liderança dos ministérios pode ver isto.');
  }

  /** The row of the address, for who leads its ministry. */
  function daTabela<Row extends { id: string; ministerio_id: string | null }>(
    c: Context<Env>,
    tabela: Table<Row>,
  ): Row {
    // The row has to be found first, since its own ministerio_id says where the right is needed.
    // Routes call this before reading the body, so a missing row or right is answered ahead of any
    // error in the data.
    const row = tabela.get(c.req.param('id') ?? '') ?? recusar(404, 'Isto já foi apagado.');
    ministerioDe(church, c, row.ministerio_id ?? '', 'pode_escrever');
    return row;
  }

  // Builds the delete handler for a table. The id it deletes is that of the row daTabela has just
  // checked.
  const apagarDa =
    <Row extends { id: string; ministerio_id: string | null }>(tabela: Table<Row>) =>
    (c: Context<Env>) => {
      tabela.delete(daTabela(c, tabela).id);
      return c.body(null, 204);
    };

  return new Hono<Env>()
    .get('/ministerio-banners', (c) =>
      c.json(ler(c, church.banners).sort((a, b) => a.ordem - b.ordem)),
    )
    .post('/ministerio-banners', async (c) => {
      // The id is made here; one sent in the body is not in the schema and is dropped.
      const banner = await lerCorpo(c, Banner);
      ministerioDe(church, c, banner.ministerio_id, 'pode_escrever');
      return c.json(church.banners.put({ ...banner, id: randomUUID() }));
    })
    .put('/ministerio-banners/:id', async (c) => {
      const { id, ministerio_id } = daTabela(c, church.banners);
      // The whole banner is replaced, so a null clears its field. The id and ministry of the
      // stored row follow the spread and win over the ministerio_id that the body has to carry.
      return c.json(church.banners.put({ ...(await lerCorpo(c, Banner)), id, ministerio_id }));
    })
    .patch('/ministerio-banners/:id', async (c) => {
      const { id } = daTabela(c, church.banners);
      // Only ordem gets through the schema, so reordering cannot disturb the rest of the banner.
      church.banners.change(id, await lerCorpo(c, Banner.pick({ ordem: true })));
      return c.body(null, 204);
    })
    .delete('/ministerio-banners/:id', apagarDa(church.banners))

    .get('/versiculos-dia', (c) =>
      c.json(
        ler(c, church.versiculos)
          .sort(por(({ data }) => data))
          .reverse(),
      ),
    )
    .post('/versiculos-dia', async (c) => {
      // A verse may bring its id, unlike the other rows created here; without one it gets a new
      // id.
      const { id = randomUUID(), ...versiculo } = await lerCorpo(c, Versiculo);
      ministerioDe(church, c, versiculo.ministerio_id, 'pode_escrever');
      // Whoever takes back a deletion brings the verse under its old id, twice after a lost answer.
      const antes = church.versiculos.get(id);
      // Within the same ministry the verse is simply written again, so a repeat leaves one row. An
      // id held by another ministry is refused, because the right was checked only for the
      // ministry in the body and that verse would be replaced.
      if (antes && antes.ministerio_id !== versiculo.ministerio_id) {
        recusar(409, 'Este versículo já existe em outro ministério.');
      }
      return c.json(church.versiculos.put({ ...versiculo, id }));
    })
    .delete('/versiculos-dia/:id', apagarDa(church.versiculos))

    .get('/celulas', (c) => c.json(ler(c, church.celulas).sort(por(({ nome }) => nome))))
    .post('/celulas', async (c) => {
      // The ministry is asked for only at creation, to check the right and to be stored with the
      // cell.
      const celula = await lerCorpo(c, Celula.extend({ ministerio_id: z.string() }));
      ministerioDe(church, c, celula.ministerio_id, 'pode_escrever');
      return c.json(church.celulas.put({ ...celula, id: randomUUID() }));
    })
    .patch('/celulas/:id', async (c) => {
      const { id } = daTabela(c, church.celulas);
      // Fields left out stay as they are, while null clears one that allows it. A ministerio_id in
      // the body is dropped, so the cell stays in its ministry.
      church.celulas.change(id, await lerCorpo(c, Celula.partial()));
      return c.body(null, 204);
    })
    .delete('/celulas/:id', apagarDa(church.celulas))

    .get('/pedidos-oracao', (c) =>
      c.json(
        ler(c, church.pedidosDeOracao)
          .sort(por(({ created_at }) => created_at))
          .reverse()
          // Nobody learns who asked without a name, not even from the wire.
          .map(({ autor_nome, ...pedido }) =>
            pedido.anonimo ? pedido : { ...pedido, autor_nome },
          ),
      ),
    )
    .patch('/pedidos-oracao/:id', async (c) => {
      const { id } = daTabela(c, church.pedidosDeOracao);
      // The highlight is the only thing that can be changed; the request's own words and author
      // are out of reach here.
      church.pedidosDeOracao.change(id, await lerCorpo(c, z.object({ destaque: z.boolean() })));
      return c.body(null, 204);
    })
    .delete('/pedidos-oracao/:id', apagarDa(church.pedidosDeOracao))

    .get('/testemunhos', (c) =>
      c.json(
        ler(c, church.testemunhos)
          .sort(por(({ created_at }) => created_at))
          .reverse(),
      ),
    )
    .delete('/testemunhos/:id', apagarDa(church.testemunhos));
}
