/*
 * Renders `Lida` with one read state per row and checks which of five known texts appear. The rows
 * cover no read, a failed one, an empty list, and old data under each value of `antiga`. `leitura`
 * builds a successful, idle read, and a row overrides just what it is about.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { type LeituraMostrada, Lida } from '@/design/feedback/Lida';

const AGORA = 10 * 60_000;
const leitura = (mais: Partial<LeituraMostrada<string[]>> = {}): LeituraMostrada<string[]> => ({
  data: ['Théo'],
  dataUpdatedAt: AGORA,
  error: null,
  isError: false,
  isFetching: false,
  refetch: () => {},
  ...mais,
});

/**
 * Two minutes before the screen came to the front, beyond the one minute that still counts as new:
 * 480000 is less than 600000 - 60000, so "esconder" hides it during a new read.
 */
const VELHA = { dataUpdatedAt: AGORA - 120_000 };

test.each<
  [
    string,
    Parameters<typeof Lida<string[]>>[0]['antiga'],
    LeituraMostrada<string[]> | undefined,
    string[],
  ]
>([
  ['nothing to read yet', 'mostrar', undefined, ['Carregando…']],
  ['a first read that failed', 'mostrar', leitura({ data: undefined, isError: true }), ['Falhou.']],
  ['an empty list', 'mostrar', leitura({ data: [] }), ['Ninguém']],
  ['data whose re-read failed', 'mostrar', leitura({ isError: true }), ['Théo']],
  [
    'the same, for money',
    'avisar',
    leitura({ isError: true }),
    ['Não foi possível atualizar', 'Théo'],
  ],
  ['the same, for children', 'esconder', leitura({ isError: true }), ['Falhou.']],
  [
    'tried again, for children',
    'esconder',
    leitura({ isError: true, isFetching: true }),
    ['Carregando…'],
  ],
  [
    'old ones that are being read',
    'esconder',
    leitura({ ...VELHA, isFetching: true }),
    ['Carregando…'],
  ],
  ['new ones that are being read', 'esconder', leitura({ isFetching: true }), ['Théo']],
])('%s (%s)', (_caso, antiga, lida, textos) => {
  render(
    <Lida
      leitura={lida}
      antiga={antiga}
      naFrenteDesde={AGORA}
      falha="Falhou."
      vazio={{ titulo: 'Ninguém' }}
    >
      {(nomes) => <Text>{nomes.join()}</Text>}
    </Lida>,
  );
  // Texts a row doesn't list must be absent, so old data showing beside an error fails too.
  const todos = ['Carregando…', 'Falhou.', 'Ninguém', 'Théo', 'Não foi possível atualizar'];
  const mostrados = todos.filter((texto) => screen.queryByText(new RegExp(texto)));
  expect(mostrados.sort()).toEqual([...textos].sort());
});
