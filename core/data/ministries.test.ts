/*
 * Checks the reading of a ministry, the empty list of a visitor, and what closing a ministry does
 * to the cache. The last one fills a real cache with keys of several kinds and then looks at which
 * values are left.
 */
import { QueryObserver } from '@tanstack/react-query';
import { createDataCache } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { memberKeys } from '@/core/data/member-keys';
import {
  leaveMinistry,
  mapMinistrySummaryDto,
  ministryListOptions,
  ministryShellKeys,
} from '@/core/data/ministries';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';

test('a ministry with half of its fields', () => {
  // Covers the odd values: blank `logo` is dropped while the blanks around `nome` stay, 1 counts
  // as true, and the 3 and the null fall out of their lists.
  const dto = {
    id: 'coral',
    nome: ' Coral ',
    descricao: null,
    servico: 1,
    abas: ['conversa', 3],
    lideranca: [{ user_id: 'a', nome: 'Ana', foto: null, whatsapp: '' }, null],
    logo: '  ',
  };
  expect(mapMinistrySummaryDto(dto)).toEqual({
    id: 'coral',
    nome: ' Coral ',
    descricao: '',
    cor: '',
    icone: 'Church',
    lideres: [],
    lideranca: [{ userId: 'a', nome: 'Ana', whatsapp: '' }],
    abas: ['conversa'],
    servico: true,
    pessoasCount: 0,
  });
});

test('a visitor has no ministries and asks for none', async () => {
  const { api, pedidos } = servidorDeTeste({});
  // The server has no routes, and the empty `pedidos` shows that the access alone decides.
  const options = ministryListOptions(api, { ...scope, access: 'visitor' });
  expect(await createDataCache().query(options)).toEqual([]);
  expect(pedidos).toEqual([]);
});

test('closing a ministry takes only what nobody shows, and the rest is read again', async () => {
  const cache = createDataCache();
  const culto = louvorKeys.culto(scope, 'louvor', 'e');
  const chaves = {
    culto,
    conversa: louvorKeys.canais(scope, 'louvor'),
    outro: louvorKeys.canais(scope, 'jovens'),
    lista: ministryShellKeys.list(scope),
    inicio: memberKeys.home(scope),
    naoLidas: louvorKeys.naoLidas(scope),
  };
  for (const chave of Object.values(chaves)) cache.setQueryData(chave, 1);
  // The observer makes this one key active. With an endless staleTime, subscribing reads nothing,
  // so a 2 can come from the invalidation alone.
  const parar = new QueryObserver(cache, {
    queryKey: culto,
    queryFn: () => 2,
    staleTime: Number.POSITIVE_INFINITY,
  }).subscribe(() => {});

  leaveMinistry(cache, scope, 'louvor');
  // Gives the repeated read time to end before the values are compared.
  await new Promise(setImmediate);
  expect(
    Object.entries(chaves).map(([nome, chave]) => `${nome} ${cache.getQueryData(chave) ?? '-'}`),
  ).toEqual(['culto 2', 'conversa -', 'outro 1', 'lista 1', 'inicio 1', 'naoLidas 1']);
  parar();
  cache.clear();
});
