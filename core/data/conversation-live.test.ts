/*
 * Sends live events into a cache and reads back which entries were marked as old, then follows the
 * holders of one ministry's stream through what a listener hears. The stream counts live in module
 * state, so the second test lets go of all that it registers.
 */
import {
  aplicarEventoNoCache,
  assinarStreams,
  registrarStream,
  temStream,
} from '@/core/data/conversation-live';
import { createDataCache } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { scope } from '@/core/data/test-scope';

test.each([
  ['mensagem', 'canais naoLidas'],
  ['mensagem_apagada', 'canais naoLidas'],
  ['conversa_limpa', 'canais naoLidas'],
  ['reconectado', 'canais naoLidas culto outroCulto'],
  ['culto', 'culto'],
  ['escala', ''],
])('"%s" makes old: %s', (tipo, velhos) => {
  const cache = createDataCache();
  const chaves = {
    canais: louvorKeys.canais(scope, 'louvor'),
    naoLidas: louvorKeys.naoLidas(scope),
    culto: louvorKeys.culto(scope, 'louvor', 'e1'),
    outroCulto: louvorKeys.culto(scope, 'louvor', 'e2'),
    outroMinisterio: louvorKeys.canais(scope, 'jovens'),
  };
  for (const chave of Object.values(chaves)) cache.setQueryData(chave, 1);
  // Each event carries e1, but only "culto" uses it, so e2 stays fresh there. "reconectado"
  // reaches both services through their common key.
  aplicarEventoNoCache(cache, scope, 'louvor', { tipo, escala_id: 'e1' });
  const mudados = Object.entries(chaves).filter(
    ([, chave]) => cache.getQueryState(chave)?.isInvalidated,
  );
  expect(mudados.map(([nome]) => nome).join(' ')).toBe(velhos);
  cache.clear();
});

test('a stream counts as held until the last screen has let go of it', () => {
  const ouvido: boolean[] = [];
  const parar = assinarStreams(() => ouvido.push(temStream('louvor')));
  const soltar = [registrarStream('louvor'), registrarStream('louvor')];
  soltar[0]?.();
  // Calling the same release twice lowers the count once and tells listeners once, so the other
  // screen's hold remains.
  soltar[0]?.();
  expect(ouvido).toEqual([true, true, true]);
  soltar[1]?.();
  expect(ouvido).toEqual([true, true, true, false]);
  parar();
});
