/*
 * Pins down how loose server rows become services, summaries and templates, and how edited items
 * turn back into rows. The first test converts plain objects directly; the other two go through a
 * test server and also compare the requests sent.
 */
import {
  cultoDoDto,
  fetchResumosDasEscalas,
  salvarModeloDeRoteiro,
  salvarRoteiroDoCulto,
} from '@/core/data/services';
import { servidorDeTeste } from '@/core/data/test-server';

test('a service says only what differs from the usual', () => {
  expect(cultoDoDto({ escala_id: 'e', data: '2026-03-01', status: ' ' }, 'eu')).toEqual({
    escalaId: 'e',
    data: '2026-03-01',
    status: 'publicada',
    musicas: [],
    roteiro: [],
    podeEditar: false,
    conversa: null,
  });
  // Each flag has its own test for truth: 1 is enough for so_do_ministerio, but the text 'sim'
  // doesn't grant editing, and the text '3' isn't taken as a count and reads as 0.
  const especial = cultoDoDto(
    {
      so_do_ministerio: 1,
      pedir_confirmacao: false,
      observacoes: ' ',
      pode_editar: 'sim',
      conversa: { nao_lidas: '3', ultima: { id: 'm', autor_user_id: 'eu' } },
    },
    'eu',
  );
  expect(especial).toMatchObject({
    soDoMinisterio: true,
    pedirConfirmacao: false,
    podeEditar: false,
    conversa: { naoLidas: 0, ultima: { id: 'm', minha: true } },
  });
  expect(especial.observacoes).toBeUndefined();
});

test('the summaries of all schedules, or from a day on', async () => {
  const resumo = {
    escala_id: 'e',
    duracao_segundos: null,
    lista_de_musicas: [{ musica_id: 'm', titulo: ' ' }, { titulo: 'Sem id' }, null],
  };
  const { api, enviados } = servidorDeTeste({
    'GET /api/ministerios/l/escalas/resumos': () => [resumo],
    'GET /api/ministerios/l/escalas/resumos?de=2026-03-01': () => [],
  });
  // An empty day asks for everything, without a query. The count stays 0 beside a list of one song
  // because it is read from its own field, not from the list's length.
  expect(await fetchResumosDasEscalas(api, 'l', '')).toEqual([
    {
      escalaId: 'e',
      musicas: 0,
      podeConversar: false,
      naoLidas: 0,
      listaDeMusicas: [{ musicaId: 'm', titulo: 'Música' }],
    },
  ]);
  await fetchResumosDasEscalas(api, 'l', '2026-03-01');
  expect(enviados()).toHaveLength(2);
});

test('an order of service and a template go out with their empty fields as null', async () => {
  const enviado = {
    id: 'i',
    titulo: 'Abertura',
    responsavel: null,
    duracao_segundos: null,
    musica_id: null,
  };
  const { api, pedidos } = servidorDeTeste({
    'PUT /api/ministerios/l/escalas/e/roteiro': () => ({ escala_id: 'e', roteiro: [enviado] }),
    'POST /api/ministerios/l/modelos-de-roteiro': () => ({ id: 'novo', nome: ' ', itens: null }),
    'PUT /api/ministerios/l/modelos-de-roteiro/antigo': () => ({ id: 'antigo', nome: 'Ceia' }),
  });
  const itens = [{ id: 'i', titulo: 'Abertura' }];
  // The nulls of the reply are read as absent fields, so the result equals the items passed in.
  expect((await salvarRoteiroDoCulto(api, 'l', 'e', itens, 'eu')).roteiro).toEqual(itens);
  // An empty id creates by POST. The blank name in the reply gives way to the name just sent, not
  // to the general default.
  expect(await salvarModeloDeRoteiro(api, 'l', { id: '', nome: 'Domingo', itens })).toEqual({
    id: 'novo',
    nome: 'Domingo',
    itens: [],
  });
  await salvarModeloDeRoteiro(api, 'l', { id: 'antigo', nome: 'Santa ceia', itens: [] });
  expect(pedidos.map(({ body }) => body)).toEqual([
    { roteiro: [enviado] },
    { nome: 'Domingo', itens: [enviado] },
    { nome: 'Santa ceia', itens: [] },
  ]);
});
