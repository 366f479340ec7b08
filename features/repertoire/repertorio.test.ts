/*
 * Checks the functions that search, group, order, edit and rename songs, without a server or a
 * screen. Songs pass through `musicaDoDto` first, so the expectations hold for what the app keeps
 * and not for the raw data. Several tests share the `REPERTORIO` array and name its songs by title
 * and its versions by title and index; a change to its order or contents therefore reaches tests
 * far below it. The tests of drafts follow a form's path: a song becomes a draft, is checked for
 * errors, copied, and turned into what is sent.
 */
import { type Musica, musicaDoDto, pastaDoDto } from '@/core/data/repertoire';
import { periodoDosUltimos } from '@/core/domain/meses';
import { errosDaMusica } from '@/features/repertoire/editor/erros-da-musica';
import { type FiltrosDoRepertorio, SEM_FILTROS } from '@/features/repertoire/filtros';
import {
  erroDaClassificacao,
  trocarClassificacao,
  usoDasClassificacoes,
} from '@/features/repertoire/gestao/classificacoes';
import { lugarNoCulto, vezDe } from '@/features/repertoire/musica/lugar-no-culto';
import {
  agruparArtistas,
  filtrarArtistas,
  filtrarMusicas,
  musicasDoArtista,
  subtituloDaMusica,
} from '@/features/repertoire/musicas';
import { comAsDaLixeira, resolverItens, trocarItens } from '@/features/repertoire/pastas/pastas';
import {
  clonarVersao,
  musicaComoInput,
  musicaParaInput,
  rascunhoDaMusica,
  rascunhoDaVersao,
} from '@/features/repertoire/rascunho';

/**
 * The title doubles as the id, and versions are numbered from 0: the second version of 'Santo' is
 * 'Santo-1'. The given fields are spread last, so a version may also bring an id of its own.
 */
const musica = (titulo: string, artista = 'Coral', ...versoes: object[]): Musica =>
  musicaDoDto({
    id: titulo,
    titulo,
    artista,
    versoes: versoes.map((versao, indice) => ({ id: `${titulo}-${indice}`, ...versao })),
  });

/**
 * Out of alphabetical order, so the search has to sort. 'Águas' has 'Santo' in its note alone,
 * which a search for "santo" must not find. 'Coração' has no version at all.
 */
const REPERTORIO = [
  musica('Santo', 'Banda', { tom: 'D' }, { tom: 'E', cifra: 'https://c' }),
  musica('Ave  Maria', 'Coral Jovem', { tom: 'C#', classificacoes: ['Adoração'], letra: 'x' }),
  musica('Águas', '', { tom: 'C#m', observacao: 'Santo', classificacoes: ['Ceia'] }),
  musica('Coração'),
];

// Words may come in any order and be cut short, and title and artist count together: "maria ave
// jov" finds 'Ave  Maria' by 'Coral Jovem'. The key 'Db' finds the song written in 'C#' but not
// the one in 'C#m'. Of several classifications, one is enough.
test.each<[string, Partial<FiltrosDoRepertorio>, string[]]>([
  ['', {}, ['Águas', 'Ave  Maria', 'Coração', 'Santo']],
  ['  coracao ', {}, ['Coração']],
  ['maria ave jov', {}, ['Ave  Maria']],
  ['santo', {}, ['Santo']],
  ['', { tom: 'Db' }, ['Ave  Maria']],
  ['', { classificacoes: ['adoracao', 'CEIA'] }, ['Águas', 'Ave  Maria']],
  // Each of the two holds for a version, but for none do both.
  ['', { tom: 'D', referencias: ['cifra'] }, []],
  ['', { tom: 'E', referencias: ['cifra'] }, ['Santo']],
])('search "%s" with %j finds %j', (busca, filtros, titulos) => {
  // Each row names just the filters it sets; `SEM_FILTROS` fills in the rest. The order of the
  // titles is compared too.
  const achadas = filtrarMusicas(REPERTORIO, busca, { ...SEM_FILTROS, ...filtros });
  expect(achadas.map(({ titulo }) => titulo)).toEqual(titulos);
});

test('artists are one, however they are written', () => {
  // Case, accents and outer spaces make no new artist, so the first three are one, with 3 songs.
  // The blank artist of 'D' gets no entry.
  const musicas = [
    musica('B', 'Coral'),
    musica('A', 'coral '),
    musica('C', 'Córal'),
    musica('D', ' '),
  ];
  // The first two songs of `REPERTORIO` add 'Banda' and 'Coral Jovem'. The latter shares a word
  // with 'Coral' and still stays apart, as whole names are compared.
  const artistas = agruparArtistas([...musicas, ...REPERTORIO.slice(0, 2)]);
  expect(artistas).toEqual([
    { nome: 'Banda', musicas: 1 },
    { nome: 'Coral', musicas: 3 },
    { nome: 'Coral Jovem', musicas: 1 },
  ]);
  expect(filtrarArtistas(artistas, 'CORAL J')).toEqual([{ nome: 'Coral Jovem', musicas: 1 }]);
  // Any spelling of the name leads to the same songs, sorted by title although 'B' was given
  // first.
  expect(musicasDoArtista(musicas, 'CORAL').map(({ titulo }) => titulo)).toEqual(['A', 'B', 'C']);
});

test('a song’s second line leaves out what it doesn’t have', () => {
  expect(subtituloDaMusica(musica('A', 'Coral', { classificacoes: ['Ceia', 'Natal'] }))).toBe(
    'Coral · Ceia, Natal',
  );
  // An empty string is not `undefined`, so the default artist 'Coral' does not step in. With
  // neither artist nor classification, no separator may be left over.
  expect(subtituloDaMusica(musica('A', ''))).toBe('');
});

test('a folder shows the chosen versions, and no song that is in the trash', () => {
  // Four items go in and three come out. 'na-lixeira' is not in `REPERTORIO` and is dropped; the
  // version 'apagada' no longer exists, so the song falls back to its first, 'Santo-0'; 'Coração'
  // stays, without a version.
  const { itens } = pastaDoDto({
    itens: [
      { musica_id: 'Santo', versao_id: 'Santo-1' },
      { musica_id: 'na-lixeira' },
      { musica_id: 'Santo', versao_id: 'apagada' },
      { musica_id: 'Coração' },
    ],
  });
  expect(resolverItens(itens, REPERTORIO).map(({ versao }) => versao?.id)).toEqual([
    'Santo-1',
    'Santo-0',
    undefined,
  ]);
});

test('a folder put in order keeps what lies in the trash, and tells two of one song apart', () => {
  const itens = ['Santo', 'na-lixeira', 'Coração', 'Santo'].map((musicaId) => ({ musicaId }));
  const ids = (lista: readonly { musicaId: string }[]) => lista.map(({ musicaId }) => musicaId);
  // Both entries of 'Santo' have the same content. A swap that looked for the song's id would move
  // the first one where the last is meant.
  const [primeira, doMeio, ultima] = resolverItens(itens, REPERTORIO).map(({ item }) => item);
  if (!primeira || !doMeio || !ultima) throw new Error('Three songs were expected.');
  // The entries at 2 and 3 change places.
  expect(ids(trocarItens(itens, ultima, doMeio))).toEqual([
    'Santo',
    'na-lixeira',
    'Santo',
    'Coração',
  ]);
  // Here 0 and 2 change places across the entry in the trash, which keeps its place at 1.
  expect(ids(trocarItens(itens, primeira, doMeio))).toEqual([
    'Coração',
    'na-lixeira',
    'Santo',
    'Santo',
  ]);

  // The server names no song in the trash, and another leader has put one in meanwhile.
  const agora = ['Santo', 'Coração', 'Santo', 'Águas'].map((musicaId) => ({ musicaId }));
  // 'na-lixeira' returns to its old place between 'Santo' and 'Coração', and the new 'Águas' stays
  // at the end.
  expect(ids(comAsDaLixeira(agora, itens, REPERTORIO))).toEqual([...ids(itens), 'Águas']);
});

test('an open song has its place in the service, also when it is sung there again', () => {
  // Each text is a song and its version. 'A' stands at 0, 2 and 3, with version '1' at both ends.
  const culto = ['A 1', 'B apagada', 'A 2', 'A 1'].map((texto) => {
    const [musicaId = '', versaoId = ''] = texto.split(' ');
    return { musicaId, versaoId };
  });
  const lugar = (musicaId: string, versaoId?: string, vez?: number, musicas = culto) =>
    lugarNoCulto(musicas, { musicaId, versaoId, vez })?.indice;
  expect(lugar('A', '1')).toBe(0);
  // `vez` counts how often the song has come so far, whatever its version: 'A' at 0, 2 and 3 is
  // its first, second and third time, so 3 leads to index 3.
  expect(lugar('A', '1', 3)).toBe(3);
  expect(lugar('A', '2')).toBe(2);
  expect(culto.map((_, indice) => vezDe(culto, indice))).toEqual([1, 1, 2, 3]);
  // The list has changed since: with a song more before it, and without its last time.
  expect(lugar('A', '1', 3, [{ musicaId: 'C', versaoId: '' }, ...culto])).toBe(4);
  // Only two times of 'A' are left, so there is no third; the first entry with the same version is
  // taken instead, at 0.
  expect(lugar('A', '1', 3, culto.slice(0, 3))).toBe(0);
  // The service's version is gone, and the song opened with its first one.
  expect(lugar('B', '1')).toBe(1);
  expect(lugar('C')).toBeUndefined();
});

describe('a draft', () => {
  // Puts one field over an otherwise valid version, and returns that version's errors, or null
  // when there are none.
  const problemas = (campos: object) => {
    const versao = { ...rascunhoDaVersao(), ...campos };
    const erros = errosDaMusica({ ...rascunhoDaMusica(REPERTORIO[0]), versoes: [versao] });
    return erros?.versoes.get(versao.chave) ?? null;
  };

  // A number is judged by its value, so '120.0' passes and '120.5' does not. '0x50' would be 80 to
  // JavaScript's `Number`, within the range, and is refused all the same. Blank is fine for every
  // field here but the name.
  test.each([
    [
      'bpm',
      'BPM entre 20 e 400.',
      ['', ' 20', '400', '120.0'],
      ['19', '401', '120.5', '0x50', 'x'],
    ],
    ['duracao', 'Use minutos:segundos, ex.: 4:30.', ['', '0:30', '1:02:03'], ['0:00', '30', 'x']],
    ['tom', 'Tom inválido. Ex.: D, Bb, F#m.', [' ', 'c#m', 'A♭'], ['H', 'tom da Ana']],
    ['nome', 'Dê um nome à versão (ex.: Original).', ['x'], [' ']],
  ])('takes and refuses what is typed as %s', (campo, texto, bons, ruins) => {
    for (const bom of bons) expect([bom, problemas({ [campo]: bom })]).toEqual([bom, null]);
    for (const ruim of ruins) {
      // The whole object is compared, so an error at a second field would fail as well. The typed
      // value stands beside it to show which one failed.
      expect([ruim, problemas({ [campo]: ruim })]).toEqual([ruim, { [campo]: texto }]);
    }
  });

  test('keeps a key that only people can read, in a copy of its version too, until it is changed', () => {
    const [musica] = REPERTORIO;
    const versao = { ...rascunhoDaVersao(), tom: 'tom da Ana' };
    const inicial = { ...rascunhoDaMusica(musica), versoes: [versao] };
    // The second argument is the draft as the form began. 'tom da Ana' passes because it was there
    // already, also in a copy with a `chave` of its own; 'tom da Bia' is newly typed and refused.
    const com = (...versoes: (typeof versao)[]) => errosDaMusica({ ...inicial, versoes }, inicial);
    expect(com({ ...versao, bpm: '72' }, clonarVersao(versao))).toBeNull();
    expect(com({ ...versao, tom: 'tom da Bia' })?.versoes.size).toBe(1);
  });

  test('names every problem at once', () => {
    const rascunho = { ...rascunhoDaMusica(), versoes: [rascunhoDaVersao(undefined, '')] };
    expect(errosDaMusica(rascunho)).toMatchObject({
      titulo: 'Escreva o título da música.',
      artista: 'Escreva o artista.',
      versoes: { size: 1 },
    });
  });

  test('becomes what is sent: trimmed, keys in one spelling, nothing for blanks', () => {
    // The duration is 3600 + 120 + 3 = 3723 seconds. A reference without a title takes its address
    // as one, and a reference without an address is left out.
    const versao = {
      ...rascunhoDaVersao(),
      tom: 'c#m',
      bpm: '120.0',
      duracao: '1:02:03',
      letra: ' ',
      cifra: ' https://c ',
      referencias: [
        { titulo: ' ', url: ' https://r ' },
        { titulo: 'Vazia', url: ' ' },
      ],
    };
    expect(
      musicaParaInput({ ...rascunhoDaMusica(), titulo: ' Santo ', versoes: [versao] }),
    ).toMatchObject({
      titulo: 'Santo',
      album: null,
      versoes: [
        {
          id: undefined,
          tom: 'C#m',
          bpm: 120,
          duracaoSegundos: 3723,
          letra: null,
          cifra: 'https://c',
          referencias: [{ titulo: 'https://r', url: 'https://r' }],
        },
      ],
    });
  });

  test('of a stored song holds an hour in minutes; the copy of a version is a new one', () => {
    // 3725 seconds are 62 minutes and 5 seconds. A BPM of 0 shows as blank, and a stored version
    // uses its id as `chave`.
    const [versao] = rascunhoDaMusica(musica('A', 'B', { duracao_segundos: 3725, bpm: 0 })).versoes;
    expect(versao).toMatchObject({ id: 'A-0', chave: 'A-0', duracao: '62:05', bpm: '' });
    const copia = clonarVersao(versao ?? rascunhoDaVersao());
    expect(copia).toMatchObject({ nome: 'Original (cópia)', duracao: '62:05' });
    // With the old id, saving the copy would write over the version it was made from.
    expect(copia).not.toHaveProperty('id');
    expect(new Set([copia.chave, rascunhoDaVersao().chave, 'A-0']).size).toBe(3);
  });
});

describe('a classification', () => {
  // 40 letters pass and 41 do not. Names are compared without case and accents, but a
  // classification may keep or respell its own name: 'adoracao' in place of 'Adoração' is no
  // duplicate.
  test.each([
    [' ', undefined, 'Escreva o nome da classificação.'],
    ['x'.repeat(41), undefined, 'Use até 40 letras.'],
    ['x'.repeat(40), undefined, null],
    ['adoracao', undefined, 'Já existe uma classificação com esse nome.'],
    ['adoracao', 'Adoração', null],
    ['CEIA', 'Adoração', 'Já existe uma classificação com esse nome.'],
  ])('named "%s" in place of %s: %s', (nome, atual, erro) => {
    expect(erroDaClassificacao(nome, ['Adoração', 'Ceia'], atual)).toBe(erro);
  });

  test('changes its name in the versions that carry it, and nothing else of the song', () => {
    const ana = musica(
      'Ana',
      'B',
      { tom: 'tom da Ana', classificacoes: ['adoracao', 'Ceia'] },
      { tom: 'd', classificacoes: ['Louvor', 'Adoração'] },
      { classificacoes: ['Ceia'] },
    );
    const depois = (novo: string | null) =>
      trocarClassificacao(ana, ['Adoração'], novo)?.versoes.map((versao) => versao.classificacoes);
    // The second version already had 'Louvor' and must not get it twice. The third never carried
    // the old name and stays as it was.
    expect(depois('Louvor')).toEqual([['Ceia', 'Louvor'], ['Louvor'], ['Ceia']]);
    expect(depois(null)).toEqual([['Ceia'], ['Louvor'], ['Ceia']]);
    // Null says that no version carried the name, so there is nothing to save.
    expect(trocarClassificacao(ana, ['Natal'], null)).toBeNull();
    // Only people can read this key: saved with the song, it must not be lost.
    expect(musicaComoInput(ana).versoes.map(({ tom }) => tom)).toEqual(['tom da Ana', 'D', null]);
    // Counts songs, not versions: 'Ceia' is in two versions of this song and counts once. The keys
    // of the map are the names without case and accents.
    expect(usoDasClassificacoes([ana])).toEqual(
      new Map([
        ['adoracao', 1],
        ['ceia', 1],
        ['louvor', 1],
      ]),
    );
  });
});

test('periods count today, over the ends of months', () => {
  // Month 2 is March in a JavaScript date. February 9 to 28 makes 20 days, and March 1 to 10 makes
  // 10 more: 30 with today.
  expect(periodoDosUltimos(30, new Date(2025, 2, 10, 23))).toEqual({
    de: '2025-02-09',
    ate: '2025-03-10',
  });
});
