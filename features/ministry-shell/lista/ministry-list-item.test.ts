/*
 * Checks how a summary becomes a list item: the address that opens it, the leaders that may be
 * shown, and the modules kept.
 */
import { mapMinistrySummaryDto } from '@/core/data/ministries';
import { toMinistryListItem } from '@/features/ministry-shell/lista/ministry-list-item';

test('each ministry of the list opens itself, also when two share a name', () => {
  // The ids become m0, m1 and m2, which makes an address by id easy to tell from one by name.
  const lista = ['Louvor', 'Louvor Jovem', 'Coral'].map((nome, i) =>
    mapMinistrySummaryDto({ id: `m${i}`, nome }),
  );
  // Only the first is opened by a slug; the other two fall back to their ids.
  expect(lista.map((ministerio) => toMinistryListItem(ministerio, lista).slug)).toEqual([
    'louvor',
    'm1',
    'm2',
  ]);
});

test('shows only leaders with a name, and numbers that can be called', () => {
  const item = toMinistryListItem(
    mapMinistrySummaryDto({
      id: 'm',
      nome: 'Coral',
      abas: ['conversa', 'estudos', 'repertorio'],
      lideranca: [
        { user_id: ' a ', nome: ' Ana ', foto: ' ', whatsapp: '(11) 99999-0000' },
        { user_id: 'b', nome: ' ' },
        { user_id: 'c', nome: 'Caio', whatsapp: ' 5511999990000 ' },
      ],
    }),
  );
  // The order is that of the known modules, not of `abas`, and "estudos" is dropped because it
  // isn't one of them.
  expect(item.modulos).toEqual(['repertorio', 'conversa']);
  // The blank name removes its leader. Ana's number has punctuation and becomes undefined, as does
  // her blank photo; `toEqual` ignores such keys.
  expect(item.lideranca).toEqual([
    { userId: 'a', nome: 'Ana' },
    { userId: 'c', nome: 'Caio', whatsapp: '5511999990000' },
  ]);
});
