/*
 * Checks how raw search replies become typed results, and which terms may be searched.
 * `servidorDeTeste` answers by method and path, so the keys also pin down the addresses the
 * functions build.
 */
import { servidorDeTeste } from '@/core/data/test-server';
import {
  buscarMusicas,
  fetchFaixaDaBusca,
  termoDeBuscaValido,
} from '@/features/repertoire/editor/busca-online';

/**
 * Has just the needed parts; the spaces around the title are there to be trimmed.
 */
const FAIXA = { deezer_id: 7, titulo: ' Santo ', artista: 'Coral', link: 'https://d/7' };
const PAGINA = { titulo: 'Santo', artista: 'Coral', url: 'https://letra' };

test('hits without their needed parts are dropped, doubtful links never get through', async () => {
  // Only the first hit survives, without its cover and preview, as neither is https. The others
  // fail on the link, the id, the blank title and not being a record.
  const { api } = servidorDeTeste({
    'GET /api/ministerios/m/repertorio/busca?q=ave%20maria': () => [
      { ...FAIXA, capa: 'http://c', previa: 'javascript:x', duracao_segundos: 184.6 },
      { ...FAIXA, link: 'http://d/7' },
      { ...FAIXA, deezer_id: 0 },
      { ...FAIXA, titulo: ' ' },
      'texto',
    ],
  });
  const achados = await buscarMusicas(api, 'm', ' ave maria ', new AbortController().signal);
  // `toEqual` passes over undefined properties, so dropped parts needn't be listed; 184.6 seconds
  // round to 185.
  expect(achados).toEqual([
    {
      deezerId: 7,
      titulo: 'Santo',
      artista: 'Coral',
      link: 'https://d/7',
      duracaoSegundos: 185,
    },
  ]);
});

test('guesses only count while no link has been found for certain', async () => {
  const { api } = servidorDeTeste({
    'GET /api/ministerios/m/repertorio/busca/7': () => ({
      faixa: FAIXA,
      letra: { url: 'https://certa', opcoes: [PAGINA] },
      cifra: { url: 'http://insegura', opcoes: [PAGINA, { ...PAGINA, url: 'http://x' }] },
    }),
    'GET /api/ministerios/m/repertorio/busca/8': () => ({ faixa: { deezer_id: 8 } }),
    'GET /api/ministerios/m/repertorio/busca/9': () => undefined,
  });
  // The insecure lyrics-style address under `cifra` doesn't count as found, so its https option
  // stays.
  await expect(fetchFaixaDaBusca(api, 'm', 7)).resolves.toMatchObject({
    letra: { url: 'https://certa', opcoes: [] },
    cifra: { opcoes: [PAGINA] },
  });
  // Track 8 lacks needed parts and 9 has no reply; both give undefined rather than an error.
  await expect(fetchFaixaDaBusca(api, 'm', 8)).resolves.toBeUndefined();
  await expect(fetchFaixaDaBusca(api, 'm', 9)).resolves.toBeUndefined();
});

// Length counts after trimming, and both bounds, 2 and 100, are allowed.
test.each([
  [' ab ', true],
  ['a ', false],
  ['x'.repeat(100), true],
  ['x'.repeat(101), false],
])('"%s" may be searched: %s', (termo, vale) => {
  expect(termoDeBuscaValido(termo)).toBe(vale);
});
