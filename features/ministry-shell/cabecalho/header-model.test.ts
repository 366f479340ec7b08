import { mapMinistrySummaryDto } from '@/core/data/ministries';
import { resolveMinistryCoverUrl } from '@/features/ministry-shell/cabecalho/cover-url';
import {
  buildMinistryHeaderModel,
  buildMinistryHeaderStateModel,
  computeHeaderMinHeight,
  normalizeMinistryColor,
} from '@/features/ministry-shell/cabecalho/header-model';

const IGREJA = 'https://igreja.example/base/';

test.each([
  ['/api/arquivos/capas/a.jpg', 'https://igreja.example/base/api/arquivos/capas/a.jpg'],
  [' https://fotos.example/a b.jpg ', 'https://fotos.example/a%20b.jpg'],
  ['/api/arquivos/../me', undefined],
  ['/outra/pasta.jpg', undefined],
  ['//fotos.example/a.jpg', undefined],
  ['https://fotos.example\\a.jpg', undefined],
  ['ftp://fotos.example/a.jpg', undefined],
  ['https://ana:senha@fotos.example/a.jpg', undefined],
  [`/api/arquivos/${'a'.repeat(500)}`, undefined],
  ['', undefined],
])('the cover %s is loaded from %s', (capa, url) => {
  expect(resolveMinistryCoverUrl(capa, IGREJA)).toBe(url);
});

test('without a usable server address there is no stored cover', () => {
  for (const base of [undefined, '', 'igreja', 'https://ana:senha@igreja.example']) {
    expect(resolveMinistryCoverUrl('/api/arquivos/a.jpg', base)).toBeUndefined();
  }
});

test.each([
  [[' #ABC '], '#aabbcc'],
  [['blue'], '#833e76'],
  [[undefined, '#FFF'], '#ffffff'],
  [['x', 'nenhuma'], '#833e76'],
] as [[string | undefined, string?], string][])('the colour of %j is %s', (cores, cor) => {
  expect(normalizeMinistryColor(...cores)).toBe(cor);
});

test.each([
  [{ nome: '  ', servico: true, pessoas_count: 2.7 }, 'Ministério', 'serviço · 2 pessoas'],
  [{ nome: 'Jovens', pessoas_count: 1 }, 'Jovens', 'convivência · 1 pessoa'],
  [{ nome: 'Jovens', pessoas_count: -3 }, 'Jovens', 'convivência'],
])('%j is headed "%s", "Ministério de %s"', (dto, name, meta) => {
  expect(
    buildMinistryHeaderModel(mapMinistrySummaryDto({ id: 'm', ...dto }), IGREJA),
  ).toMatchObject({ name, metaLabel: `Ministério de ${meta}` });
});

test('only a missing session and a broken address have an eyebrow of their own', () => {
  const eyebrow = (
    status: 'not_found' | 'forbidden',
    reason: 'invalid_slug' | 'not_found' | 'unauthenticated' | 'not_internal',
  ) => buildMinistryHeaderStateModel({ status, reason, message: 'Por quê.' });
  expect(eyebrow('not_found', 'invalid_slug')).toMatchObject({
    eyebrow: 'Endereço inválido',
    title: 'Ministério não encontrado',
    message: 'Por quê.',
  });
  expect(eyebrow('not_found', 'not_found')).toMatchObject({ eyebrow: 'Indisponível' });
  expect(eyebrow('forbidden', 'unauthenticated')).toMatchObject({ title: 'Sessão necessária' });
  expect(eyebrow('forbidden', 'not_internal')).toMatchObject({
    eyebrow: 'Acesso restrito',
    title: 'Você não tem acesso a este ministério',
  });
});

test.each([
  [0.8, 248],
  [1.5, 272],
  [2, 296],
  [Number.NaN, 248],
])('at letters of size %s a cover is at least %s high', (escala, altura) => {
  expect(computeHeaderMinHeight(escala, true)).toBe(altura);
  expect(computeHeaderMinHeight(escala, false)).toBeUndefined();
});
