/*
 * Checks the schedule writes through a test server whose replies are keyed by method and encoded
 * path. One test carries a read month through retratoDe and restaurarCulto and compares the bodies
 * sent with the rows received. The other answers with nothing and checks which calls accept that
 * and which reject.
 */
import {
  colocarNoPosto,
  montarEscalaAutomatica,
  publicarMesDeEscalas,
  restaurarCulto,
  retratoDe,
  tirarDoPosto,
} from '@/core/data/schedule-month-writes';
import { lerMesDeEscalas } from '@/core/data/schedule-months';
import { servidorDeTeste } from '@/core/data/test-server';

const ESCALAS = '/api/ministerios/l/escalas';

test('what a read says goes back as it came, to the service that it was of', async () => {
  const item = {
    pessoa_id: 'ana',
    funcao: 'Vocal ',
    confirmada: null,
    precisa_substituto: true,
    motivo_substituto: null,
    manual: false,
  };
  const postos = [{ funcao: 'Vocal', quantidade: 2 }];
  const { api, pedidos } = servidorDeTeste({
    [`GET ${ESCALAS}/mes?mes=2025-03`]: () => ({
      cultos: [
        { evento_id: 'a/b?', escala_id: 'e', status: 'rascunho', postos, itens: [item] },
        { evento_id: 'novo', postos: [], itens: [] },
      ],
      equipe: [],
    }),
    [`PUT ${ESCALAS}/culto/a%2Fb%3F/restaurar`]: () => null,
    [`PUT ${ESCALAS}/culto/novo/restaurar`]: () => null,
  });
  for (const culto of (await lerMesDeEscalas(api, 'l', '2025-03')).cultos) {
    // With escala_id 'e' the picture has existia true; the second service has no such id, so it
    // gets false, and its missing status goes out as null.
    await restaurarCulto(api, 'l', culto.eventoId, retratoDe(culto));
  }
  // slice(1) drops the month's GET. The blank at the end of 'Vocal ' has to survive, or the role
  // sent back would differ from the one read.
  expect(pedidos.slice(1).map(({ body }) => body)).toEqual([
    { existia: true, status: 'rascunho', postos, itens: [item] },
    { existia: false, status: null, postos: [], itens: [] },
  ]);
});

test('an empty reply is one to a placing, but none to a count or an automatic month', async () => {
  const { api, enviados } = servidorDeTeste({
    [`PUT ${ESCALAS}/culto/c/posto`]: () => new Response(null, { status: 204 }),
    [`DELETE ${ESCALAS}/culto/c/posto?funcao=Mesa%20%26%20som&pessoa_id=ana`]: () => null,
    [`POST ${ESCALAS}/publicar-mes`]: () => null,
    [`POST ${ESCALAS}/automatica`]: () => null,
  });
  expect(await colocarNoPosto(api, 'l', 'c', { funcao: 'Vocal', pessoaId: 'ana' })).toEqual({});
  await tirarDoPosto(api, 'l', 'c', 'Mesa & som', 'ana');
  await expect(publicarMesDeEscalas(api, 'l', '2025-03')).rejects.toMatchObject({ status: 0 });
  await expect(montarEscalaAutomatica(api, 'l', '2025-03', true)).rejects.toMatchObject({
    status: 0,
  });
  // The two rejected calls went out as well: they fail on the reply, not before the request.
  expect(enviados()).toHaveLength(4);
});
