import { tokenFromReferrer } from '@/features/distribution/handoff/token';
import {
  type Distribuicao,
  decide,
  formatMegabytes,
  parseDistribuicao,
  playStoreUrls,
  shouldCheck,
} from '@/features/distribution/regras';

const ARQUIVO = {
  versionCode: 41,
  versionName: '1.4.0',
  apkUrl: 'https://igreja.example/orvu-41.apk',
  sha256: 'a'.repeat(64),
  tamanhoBytes: 12_345_678,
};
const ler = (arquivo: object, playStore: object = {}) =>
  parseDistribuicao({ playStore, sideload: { ...ARQUIVO, ...arquivo } });

test.each([null, [], 'x', {}, { playStore: [] }, { sideload: ARQUIVO }])(
  '%j is no document',
  (json) => {
    expect(parseDistribuicao(json)).toBeNull();
  },
);

test('what is wrong with the file costs only the notice of the file', () => {
  for (const errado of [
    { tamanhoBytes: 0 },
    { tamanhoBytes: 524_288_001 },
    { versionName: '1' },
    { versionName: '1.2.3.4.5' },
    { apkUrl: 'http://igreja.example/orvu.apk' },
    { apkUrl: 'https://ana:senha@igreja.example/orvu.apk' },
    { sha256: 'a'.repeat(63) },
    { versionCode: 1.5 },
    { minVersionCode: -1 },
  ]) {
    expect(ler(errado, { disponivel: true })).toMatchObject({
      playStore: { disponivel: true },
      sideload: null,
    });
  }
  expect(ler({ minVersionCode: null })?.sideload).toMatchObject({ minVersionCode: 0 });
});

test('a package or a page that can’t be the store’s gives way to the app’s own', () => {
  const loja = 'https://play.google.com/store/apps/details?id=';
  for (const pacote of ['BR.orvu', 'orvu', undefined]) {
    const lida = ler({}, { pacote, url: 'https://loja.example/orvu' });
    expect(lida?.playStore).toMatchObject({
      pacote: 'br.org.orvu.membros',
      url: `${loja}br.org.orvu.membros`,
    });
  }
  // Without a store there is nothing that must be done there.
  expect(ler({}, { obrigatorio: true })?.playStore.obrigatorio).toBe(false);
});

const decidir = (
  distribuicao: Distribuicao | null,
  dismissals = {},
  installedVersionCode: number | undefined = 40,
) =>
  decide({
    variant: 'sideload',
    platform: 'android',
    installedVersionCode,
    distribuicao,
    today: '2027-03-10',
    dismissals,
  });
const postoDeLado = { updateDay: '2027-03-10', updateVersionCode: 41 };

test.each([
  ['nothing is published', null, {}, 'none'],
  ['a newer file', ler({}), {}, 'update'],
  ['it was put aside today', ler({}), postoDeLado, 'none'],
  ['it was put aside yesterday', ler({}), { ...postoDeLado, updateDay: '2027-03-09' }, 'update'],
  ['a still newer one came the same day', ler({ versionCode: 42 }), postoDeLado, 'update'],
  ['the installed one no longer works', ler({ minVersionCode: 41 }), postoDeLado, 'update'],
  ['the installed one is as new', ler({ versionCode: 40 }), {}, 'none'],
  ['the store wins over a file', ler({}, { disponivel: true }), {}, 'play'],
  [
    'also while its notice is put aside',
    ler({}, { disponivel: true }),
    { playDay: '2027-03-10' },
    'none',
  ],
  [
    'but not where it must be done',
    ler({}, { disponivel: true, obrigatorio: true }),
    { playDay: '2027-03-10' },
    'play',
  ],
])('%s', (_quando, distribuicao, dismissals, kind) => {
  expect(decidir(distribuicao, dismissals).kind).toBe(kind);
});

test('the store’s own build, and one that doesn’t know its version, show no notice of a file', () => {
  const distribuicao = ler({}, { disponivel: true, obrigatorio: true });
  const situacao = { platform: 'android', installedVersionCode: 40, today: '', dismissals: {} };
  expect(decide({ ...situacao, distribuicao, variant: 'play' }).kind).toBe('none');
  expect(
    decide({
      ...situacao,
      distribuicao: ler({}),
      variant: 'sideload',
      installedVersionCode: undefined,
    }).kind,
  ).toBe('none');
});

test('it looks again after half an hour, and when the clock was set back', () => {
  const meiaHora = 30 * 60_000;
  expect(
    [undefined, 0, 1, meiaHora + 1].map((t) => shouldCheck(t, meiaHora, 'foreground')),
  ).toEqual([true, true, false, true]);
  expect(shouldCheck(1, 2, 'launch')).toBe(true);
});

test.each([
  [5 * 1_048_576, '5,0 MB'],
  [9.96 * 1_048_576, '10,0 MB'],
  [10 * 1_048_576, '10 MB'],
  [12_345_678, '12 MB'],
])('%d bytes are %s', (bytes, texto) => {
  expect(formatMegabytes(bytes)).toBe(texto);
});

test('a token travels through the store and comes out as it was', () => {
  const token = `h1_${'Ab-_'.repeat(10)}xyz`;
  const loja = { pacote: 'br.org.orvu.membros', url: 'https://outra.example/' };
  const { market, web } = playStoreUrls(loja, token);
  for (const link of [market, web]) {
    const referrer = new URL(link).searchParams.get('referrer');
    expect(tokenFromReferrer(`utm_source=igreja&${referrer}`)).toBe(token);
  }
  expect(playStoreUrls(loja).market).toBe('market://details?id=br.org.orvu.membros');
  for (const referrer of ['handoff=%E0%A4%A', `x=${'y'.repeat(1023)}`, 'handoff=h1_curto', null]) {
    expect(tokenFromReferrer(referrer)).toBeUndefined();
  }
});
