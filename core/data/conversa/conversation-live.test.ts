/*
 * Checks how live events of a ministry change the cache, and how open conversations and held
 * streams are counted. An event is applied to a cache filled beforehand, and the test then tells
 * entries that were changed in place from those marked for another reading. Open channels and
 * streams are kept outside the cache, so the tests that open them also let go of them at the end.
 */
import {
  aplicarEventoNoCache,
  assinarStreams,
  registrarStream,
  temStream,
} from '@/core/data/conversa/conversation-live';
import { abrirCanal } from '@/core/data/conversa/open-channel';
import { createDataCache } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { scope } from '@/core/data/test-scope';

const mensagem = {
  id: 'nova',
  criada_em: '2027-03-10T10:00:00Z',
  autor_user_id: 'ela',
  texto: 'oi',
};

// A message that comes with its content is put straight into the cache; without it, the same three
// entries are read again. A deleted one changes the channels and still makes them old, because the
// phone can't tell whether it was counted as unread. After a reconnection the services are old
// too, while 'culto' touches only e1.
test.each([
  ['mensagem', { mensagem }, '', 'pagina canais naoLidas'],
  ['mensagem', {}, 'pagina canais naoLidas', ''],
  ['mensagem_apagada', { mensagem_id: 'm' }, 'canais naoLidas', 'pagina canais'],
  ['conversa_limpa', {}, 'naoLidas', 'pagina canais'],
  ['reconectado', {}, 'pagina canais naoLidas culto outroCulto', ''],
  ['culto', {}, 'culto', ''],
  ['escala', {}, 'canais naoLidas', ''],
])('"%s" %j makes old: %s; changes: %s', (tipo, campos, velhos, mudados) => {
  const cache = createDataCache();
  // The page of the other ministry is in none of the expected lists: an event for 'louvor' must
  // leave it alone.
  const chaves = {
    pagina: louvorKeys.mensagens(scope, 'louvor', 'geral'),
    outraPagina: louvorKeys.mensagens(scope, 'jovens', 'geral'),
    canais: louvorKeys.canais(scope, 'louvor'),
    naoLidas: louvorKeys.naoLidas(scope),
    culto: louvorKeys.culto(scope, 'louvor', 'e1'),
    outroCulto: louvorKeys.culto(scope, 'louvor', 'e2'),
  };
  for (const chave of Object.values(chaves)) cache.setQueryData(chave, {});
  const ultima = { id: 'm', criadaEm: '2027-03-10T09:00:00Z', texto: 'bom dia' };
  // The page, the channels and the totals need real shapes, since the changes are worked out from
  // what is cached.
  cache.setQueryData(chaves.pagina, { mensagens: [ultima], temMais: false });
  cache.setQueryData(chaves.canais, [{ canal: 'geral', naoLidas: 0, ultima }]);
  cache.setQueryData(chaves.naoLidas, { total: 0, porMinisterio: {} });
  // Keeps the very objects and not copies, because a change is recognised below by a different
  // object. Being marked old leaves the object in place.
  const antes = new Map<unknown, unknown>(
    Object.values(chaves).map((chave) => [chave, cache.getQueryData(chave)]),
  );

  aplicarEventoNoCache(cache, scope, 'louvor', {
    tipo,
    canal: 'geral',
    escala_id: 'e1',
    ...campos,
  });
  const nomes = (qual: (chave: readonly unknown[]) => boolean | undefined) =>
    Object.entries(chaves)
      .filter(([, chave]) => qual(chave))
      .map(([nome]) => nome)
      .join(' ');
  expect(nomes((chave) => cache.getQueryState(chave)?.isInvalidated)).toBe(velhos);
  expect(nomes((chave) => cache.getQueryData(chave) !== antes.get(chave))).toBe(mudados);
  cache.clear();
});

test('a message before the member’s eyes counts nowhere', () => {
  const cache = createDataCache();
  const naoLidas = { total: 2, porMinisterio: { louvor: 2 } };
  cache.setQueryData(louvorKeys.naoLidas(scope), naoLidas);
  const ouvir = () =>
    aplicarEventoNoCache(cache, scope, 'louvor', { tipo: 'mensagem', canal: 'geral', mensagem });
  const fechar = abrirCanal('louvor', 'geral');
  // The conversation below another one closes late, and takes nothing from the one on top.
  abrirCanal('louvor', 'escala:1')();
  // The same conversation is opened a second time before the first is closed. It must count as
  // open until both have let go, so the message leaves the totals untouched, and only the one
  // after soltar raises 2 to 3.
  const soltar = abrirCanal('louvor', 'geral');
  fechar();
  ouvir();
  expect(cache.getQueryData(louvorKeys.naoLidas(scope))).toBe(naoLidas);
  soltar();
  ouvir();
  expect(cache.getQueryData(louvorKeys.naoLidas(scope))).toMatchObject({ total: 3 });
  cache.clear();
});

test('a stream counts as held until the last screen has let go of it', () => {
  const ouvido: boolean[] = [];
  const parar = assinarStreams(() => ouvido.push(temStream('louvor')));
  const soltar = [registrarStream('louvor'), registrarStream('louvor')];
  // Letting go twice counts once. The second call gives no notice either, or a fourth entry would
  // follow, and the other screen's hold remains.
  soltar[0]?.();
  soltar[0]?.();
  expect(ouvido).toEqual([true, true, true]);
  soltar[1]?.();
  expect(ouvido).toEqual([true, true, true, false]);
  parar();
});
