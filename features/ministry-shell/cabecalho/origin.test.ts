import {
  clearMinistryOrigins,
  getMinistryOrigin,
  parseMinistryOriginParam,
  recordMinistryOrigin,
  resolveMinistryBackAction,
} from '@/features/ministry-shell/cabecalho/origin';

test('an origin holds for the ministry opened last, and no longer than the rights do', () => {
  recordMinistryOrigin('ministerios', ' louvor ');
  expect(getMinistryOrigin('louvor')).toBe('ministerios');
  expect(getMinistryOrigin('jovens')).toBeUndefined();
  recordMinistryOrigin('perfil', 'jovens');
  expect([getMinistryOrigin('louvor'), getMinistryOrigin('jovens')]).toEqual([undefined, 'perfil']);
  clearMinistryOrigins();
  expect(getMinistryOrigin('jovens')).toBeUndefined();
});

test.each([
  [true, 'programacao', true, 'back', 'Agenda', '/(member)/(tabs)/ministries'],
  [true, 'outra', true, 'back', 'Voltar', '/(member)/(tabs)/ministries'],
  [false, 'perfil', true, 'replace', 'Ministérios', '/(member)/(tabs)/ministries'],
  [false, '', false, 'replace', 'Início', '/(member)/(tabs)'],
])('back (history: %s, from: %j, ministries: %s): %s, "%s"', (...caso) => {
  const [canGoBack, de, canAccessMinistriesList, mode, label, targetRoute] = caso;
  const origin = parseMinistryOriginParam(de);
  expect(resolveMinistryBackAction({ canGoBack, origin, canAccessMinistriesList })).toMatchObject({
    mode,
    label,
    targetRoute,
  });
});
