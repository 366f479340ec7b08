/*
 * Checks how many people the field offers at once, when it offers a search, and how somebody is
 * found, chosen and changed. The field doesn't keep the chosen person itself, so the second test
 * plays the parent: after `aoMudar` it renders the same field again with the new value.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { CampoDePessoa } from '@/design/form/CampoDePessoa';

/**
 * The padding makes the order by name the order by number: "Pessoa 02" comes before "Pessoa 10".
 */
const pessoas = (quantas: number) =>
  Array.from({ length: quantas }, (_, numero) => ({
    pessoaId: `p${numero}`,
    nome: `Pessoa ${String(numero).padStart(2, '0')}`,
  }));

// The search appears from nine people on. Of 41 people 40 are listed, and the notice counts the
// one left over.
test.each([
  [8, 8, false, undefined],
  [9, 9, true, undefined],
  [41, 40, true, 'E mais 1. Busque pelo nome.'],
])('of %i people %i can be chosen at once', (quantas, linhas, comBusca, aviso) => {
  // The value is the id of nobody in the list, so the field shows the list and not a chosen
  // person.
  render(
    <CampoDePessoa
      rotulo="Quem"
      pessoas={pessoas(quantas)}
      valor="de outro ministério"
      aoMudar={() => {}}
    />,
  );
  expect(screen.getAllByRole('radio', { name: /^Escolher / })).toHaveLength(linhas);
  expect(screen.queryByPlaceholderText('Buscar pelo nome') !== null).toBe(comBusca);
  if (aviso) expect(screen.getByText(aviso)).toBeTruthy();
});

test('a person is found without accents, and whoever is chosen can be changed', () => {
  const aoMudar = jest.fn();
  // Ten people, enough for the search field to be there.
  const todos = [...pessoas(9), { pessoaId: 'joao', nome: 'João Rocha' }];
  const campo = (escolhida: string) => (
    <CampoDePessoa
      rotulo="Quem"
      pessoas={todos}
      valor={escolhida}
      aoMudar={aoMudar}
      detalhe={({ pessoaId }) => (pessoaId === 'joao' ? 'Falta R$ 25,00' : undefined)}
    />
  );
  render(campo(''));
  fireEvent.changeText(screen.getByPlaceholderText('Buscar pelo nome'), 'joao');
  fireEvent.press(screen.getByRole('radio', { name: 'Escolher João Rocha' }));
  expect(aoMudar).toHaveBeenLastCalledWith('joao');

  screen.rerender(campo('joao'));
  expect(screen.getByText('Falta R$ 25,00')).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: 'Trocar João Rocha' }));
  expect(aoMudar).toHaveBeenLastCalledWith('');

  // The list was gone while somebody was chosen; the typed words outlast it because the field
  // holds them, not the list.
  screen.rerender(campo(''));
  expect(screen.getByDisplayValue('joao')).toBeTruthy();
  fireEvent.changeText(screen.getByPlaceholderText('Buscar pelo nome'), 'zzz');
  expect(screen.getByText('Ninguém com esse nome.')).toBeTruthy();
});
