/*
 * Checks the way from spreadsheet text to songs in its three steps: splitting text into a table,
 * turning rows into records by their headers, and counting what an import brings.
 */
import { lerCsv, linhasDaTabela, resumoDaImportacao } from '@/features/repertoire/gestao/planilha';

test.each([
  [
    '\uFEFFNome da música;Artista;Tom\r\nSanto;Coral;D',
    [
      ['Nome da música', 'Artista', 'Tom'],
      ['Santo', 'Coral', 'D'],
    ],
  ],
  // As many of either: a comma.
  [
    'a;b,c\n1,2',
    [
      ['a;b', 'c'],
      ['1', '2'],
    ],
  ],
  [
    'a,b\n"x, ""y""\nz",2\n\n , \n3,',
    [
      ['a', 'b'],
      ['x, "y"\nz', '2'],
      ['3', ''],
    ],
  ],
  [
    'a,b\rx"y,"z,w',
    [
      ['a', 'b'],
      ['xy,z', 'w'],
    ],
  ],
  ['a\n"aberta, até o fim\n', [['a'], ['aberta, até o fim\n']]],
  [' \n', [[]]],
])('%j is a table', (csv, [cabecalho, ...linhas]) => {
  expect(lerCsv(csv)).toEqual({ cabecalho, linhas });
});

test('rows become songs, whatever the headers look like', () => {
  const { linhas, ...resto } = linhasDaTabela(
    ['TÍTULO', ' Música ', 'Capo', 'Duração', 'bpm', 3, ''],
    [
      ['Santo', ' Glória ', '2', new Date('1899-12-30T01:02:03Z'), 4.5],
      ['Santo', '', null, undefined, Number.NaN, 'x', 'y', 'z'],
      ['', null, 'sem nome'],
    ],
  );
  // The later of two name columns wins unless its cell is empty: "Glória" replaces "Santo" in the
  // first row only. 01:02:03 gives 62:03, NaN leaves no `bpm`, and the row without a name is
  // dropped.
  expect(linhas).toEqual([
    { nomeDaMusica: 'Glória', artista: '', duracao: '62:03', bpm: '4.5' },
    { nomeDaMusica: 'Santo', artista: '' },
  ]);
  expect(resto).toEqual({ colunasIgnoradas: ['Capo'], faltando: ['Artista'] });
});

test('one song in two versions counts once', () => {
  const linhas = [
    { nomeDaMusica: 'Santo', artista: 'Banda' },
    { nomeDaMusica: ' santo', artista: 'BANDA ' },
    { nomeDaMusica: 'Sánto', artista: 'Banda' },
  ];
  // Case and outer spaces are levelled but accents are not, so "Sánto" counts as a second song.
  expect(resumoDaImportacao(linhas)).toEqual({ musicas: 2, versoes: 3 });
});
