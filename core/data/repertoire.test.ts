/*
 * Checks how the repertoire is read and written, against a test server whose routes are keyed by
 * method and path. What goes out is seen in the paths and in `pedidos`, and what comes back in the
 * values and errors of the calls. The last test needs no server: it looks at cache keys alone.
 */
import { louvorKeys } from '@/core/data/louvor-keys';
import {
  criarMusica,
  criarPasta,
  fetchRelatorio,
  fetchRepertorio,
  musicaDoDto,
  salvarClassificacoes,
  salvarMusica,
} from '@/core/data/repertoire';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';

/**
 * The tests pass the ministry id 'l/1'. Its slash must arrive as %2F, or the path would have one
 * segment too many and match no route here.
 */
const BASE = '/api/ministerios/l%2F1/repertorio';

test('a song takes what is usable of each field', () => {
  const musica = musicaDoDto({
    id: 'm',
    titulo: ' ',
    artista: null,
    versoes: [
      {
        id: 'v',
        bpm: '72',
        duracao_segundos: 0,
        classificacoes: [' Ceia ', ' ', 3, 'Natal'],
        referencias: [
          { titulo: ' ', url: ' https://a.example ' },
          { titulo: 'Sem link', url: '' },
        ],
      },
    ],
  });
  // A blank title takes its default, and an artist of null becomes ''. The bpm '72' is text and
  // not a number, so it is dropped, which `toEqual` treats like a missing key; a duration of 0 is
  // a number and stays. Of the classifications the blank one and the 3 go, while ' Ceia ' keeps
  // its blanks. The first reference shows its trimmed link as title, and the one without a link
  // goes.
  expect(musica).toEqual({
    id: 'm',
    titulo: 'Sem título',
    artista: '',
    atualizadaEm: '',
    versoes: [
      {
        id: 'v',
        nome: 'Original',
        duracaoSegundos: 0,
        classificacoes: [' Ceia ', 'Natal'],
        referencias: [{ titulo: 'https://a.example', url: 'https://a.example' }],
      },
    ],
  });
});

test('an empty repertoire, and one that can not be read', async () => {
  const { api } = servidorDeTeste({
    [`GET ${BASE}`]: () => null,
    'GET /api/ministerios/x/repertorio': () => ({ musicas: 'nenhuma' }),
  });
  expect(await fetchRepertorio(api, 'l/1')).toEqual({
    musicas: [],
    classificacoes: [],
    pastas: [],
  });
  // Songs that are missing make an empty list, but text in their place is an error: shown as
  // empty, the repertoire would look as if it had been lost.
  await expect(fetchRepertorio(api, 'x')).rejects.toMatchObject({ status: 0 });
  // In a path '..' means the level above, so as an id it has to fail.
  await expect(fetchRepertorio(api, '..')).rejects.toThrow();
});

test('a new song goes out with its empty fields as null and no version id', async () => {
  const { api, pedidos } = servidorDeTeste({ [`POST ${BASE}/musicas`]: () => ({ id: 'nova' }) });
  const versao = { nome: 'Ao vivo', tom: 'G', classificacoes: [], referencias: [] };
  const musica = { titulo: 'Hino', artista: 'Coral', versoes: [versao] };
  expect(await criarMusica(api, 'l/1', musica)).toMatchObject({ id: 'nova' });
  // `bpm` and the others that were not given are null, not absent. `duracaoSegundos` is
  // `duracao_segundos` in the body.
  expect(pedidos[0]?.body).toEqual({
    titulo: 'Hino',
    artista: 'Coral',
    album: null,
    observacao: null,
    capa: null,
    versoes: [
      {
        nome: 'Ao vivo',
        tom: 'G',
        bpm: null,
        duracao_segundos: null,
        observacao: null,
        classificacoes: [],
        video: null,
        letra: null,
        cifra: null,
        audio: null,
        referencias: [],
      },
    ],
  });
});

test('a reply to a write that is no song or folder leaves open what was saved', async () => {
  const { api } = servidorDeTeste({
    [`PUT ${BASE}/musicas/m`]: () => ({ ok: true }),
    [`POST ${BASE}/pastas`]: () => ({}),
  });
  const musica = { titulo: 'Hino', artista: 'Coral', versoes: [] };
  // Status 0, as for a reply that can't be read: the server has answered, but not with the song.
  await expect(salvarMusica(api, 'l/1', 'm', musica)).rejects.toMatchObject({ status: 0 });
  const pasta = { nome: 'Ceia', itens: [] };
  await expect(criarPasta(api, 'l/1', pasta)).rejects.toMatchObject({ status: 0 });
});

test('classifications and the report of a period', async () => {
  const { api } = servidorDeTeste({
    [`PUT ${BASE}/classificacoes`]: () => ['Ceia', null, 'Natal', 2],
    [`GET ${BASE}/relatorio?de=2026-01-01&ate=2026-01-31`]: () => ({
      escalas: 4,
      ranking: [{ musica_id: 'm', vezes: 2, ultima_data: null }],
    }),
  });
  expect(await salvarClassificacoes(api, 'l/1', ['Ceia', 'Natal'])).toEqual(['Ceia', 'Natal']);
  // The missing count of distinct songs reads as 0, and a last date of null as ''.
  expect(await fetchRelatorio(api, 'l/1', '2026-01-01', '2026-01-31')).toEqual({
    escalas: 4,
    musicasDistintas: 0,
    ranking: [{ musicaId: 'm', vezes: 2, ultimaData: '' }],
  });
});

test('summaries of any day hang below the key without one', () => {
  const semDia = louvorKeys.resumos(scope, 'l', '');
  expect(semDia.slice(-2)).toEqual(['escala', 'resumos']);
  // The day comes last in the key, so whoever matches keys by their beginning reaches the
  // summaries of all days with the one without a day.
  expect(louvorKeys.resumos(scope, 'l', '2026-01-01')).toEqual([...semDia, '2026-01-01']);
});
