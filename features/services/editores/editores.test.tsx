/*
 * Presses and types in the two list editors of a service as a member would, finding everything by
 * its Portuguese label, text or test id, so a reworded label fails here too. The editor of moments
 * gets its list from outside, so its helper keeps the list and renders again after a change. The
 * song editor takes only a starting list, so its helper just records what is reported and saved.
 * Each test checks the resulting list next to what the screen offers, such as undo or a disabled
 * save button.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { repertorioDoDto } from '@/core/data/repertoire';
import type { ItemDoRoteiro, MusicaDoCulto } from '@/core/data/services';
import { AlterarMusicas } from '@/features/services/editores/AlterarMusicas';
import { EditorDeMomentos } from '@/features/services/editores/EditorDeMomentos';

/**
 * The query throws unless exactly one button matches, so each press also checks that its label is
 * unique.
 */
const tocar = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const escrever = (testID: string, texto: string) =>
  fireEvent.changeText(screen.getByTestId(testID), texto);

describe('the moments of an order of service', () => {
  // 270 seconds show as 4:30 in the row's label.
  const oracao = { id: 'o', titulo: 'Oração', duracaoSegundos: 270 };
  // The song's id has no field in these tests; it is here to show that an edit doesn't drop it.
  const louvor = { id: 'l', titulo: 'Louvor', responsavel: 'Ana', musicaId: 's' };
  const palavra = { id: 'p', titulo: 'Palavra' };

  /** Keeps the list as the screens do; `trocar` puts another one in its place. */
  function abrir(itens: ItemDoRoteiro[]) {
    // Kept outside the component, so that `editor` reads the newest list whenever it is called.
    let lista = itens;
    const editor = () => (
      <EditorDeMomentos itens={lista} aoMudar={trocar} horaInicio="19:00" ocupado={false} />
    );
    // Serves as the editor's own callback and, called by a test, as a change from elsewhere. It
    // may use `tela` because nothing calls it before the first render is done.
    const trocar = (nova: ItemDoRoteiro[]) => {
      lista = nova;
      tela.rerender(editor());
    };
    const tela = render(editor());
    return { lista: () => lista, trocar };
  }

  test('a new one needs a name and a duration that can be read, and says both at once', () => {
    const { lista } = abrir([]);
    tocar('Novo momento');
    // A comma is not accepted: `lerDuracao` takes whole minutes with optional seconds after a
    // colon.
    escrever('duracao-do-momento', '4,5');
    tocar('Pôr no roteiro');
    screen.getByText('Dê um nome ao momento.');
    screen.getByText('Use minutos (5) ou minutos:segundos (4:30).');
    expect(lista()).toEqual([]);

    escrever('titulo-do-momento', ' Avisos ');
    escrever('duracao-do-momento', '4:30');
    tocar('Pôr no roteiro');
    expect(lista()).toMatchObject([{ titulo: 'Avisos', duracaoSegundos: 270 }]);
    // 19:00 plus 270 seconds is 19:04:30. The time of day is cut to 19:04, while the total of 4.5
    // minutes is rounded up to 5.
    screen.getByText('Termina às 19:04 · 5 min');
  });

  test('a changed one keeps its place and its song; without a duration it counts five minutes', () => {
    const { lista } = abrir([oracao, louvor, palavra]);
    tocar('19:00, Oração. 4:30. Editar');
    tocar('Pronto');
    // Confirming without a change must give back the same moment, duration included.
    expect(lista()[0]).toEqual(oracao);

    tocar(/^19:00, Oração/);
    escrever('duracao-do-momento', '');
    tocar('Pronto');
    // Louvor now starts at 19:05 instead of 19:04, since the moment before it has lost its 4:30
    // and counts five minutes.
    tocar('19:05, Louvor. Ana · sem duração. Editar');
    escrever('titulo-do-momento', 'Santo');
    tocar('Pronto');
    expect(lista()).toEqual([
      { id: 'o', titulo: 'Oração' },
      { ...louvor, titulo: 'Santo' },
      palavra,
    ]);
  });

  test('the last one taken out comes back, also into a list that has changed since', () => {
    const { lista, trocar } = abrir([oracao, louvor, palavra]);
    tocar(/Palavra.*Editar/);
    tocar('Tirar do roteiro');
    screen.getByText('Palavra saiu do roteiro.');
    // Palavra stood at index 2, and this list has one entry. `devolver` slices past the end
    // without harm, so the moment lands last.
    trocar([louvor]);
    tocar('Desfazer');
    expect(lista()).toEqual([louvor, palavra]);

    tocar(/Louvor.*Editar/);
    tocar('Tirar do roteiro');
    // A list that has it again, such as one made from the service's songs.
    trocar([palavra, louvor]);
    expect(screen.queryByText('Desfazer')).toBeNull();

    tocar(/Louvor.*Editar/);
    tocar('Tirar do roteiro');
    trocar([palavra, oracao]);
    // Louvor is not in this list, so it could still come back here. It is the member's next change
    // of their own that ends the offer.
    tocar('Subir Oração');
    expect(screen.queryByText('Desfazer')).toBeNull();
  });
});

describe('the songs of a service', () => {
  // One song has three versions with different keys, one has accents in its title, and one has no
  // version at all.
  const repertorio = repertorioDoDto({
    musicas: [
      {
        id: 's',
        titulo: 'Santo',
        versoes: [
          { id: '1', nome: 'Original', tom: 'D' },
          { id: '2', nome: 'Acústica', tom: 'E' },
          { id: '3', nome: 'Coral', tom: 'Gb' },
        ],
      },
      { id: 'b', titulo: 'Bênção', versoes: [{ id: '4', tom: 'C' }] },
      { id: 'v', titulo: 'Vazia', versoes: [] },
    ],
  });
  // `resto` is spread last, so a case can replace the version id as well as add a key or a note.
  const item = (musicaId: string, versaoId: string, resto: Partial<MusicaDoCulto> = {}) => ({
    musicaId,
    versaoId,
    ...resto,
  });

  // The mocks pass nothing back to the editor, so it must keep its own list; `lista` is the one
  // reported last.
  function abrir(inicial: MusicaDoCulto[], comRepertorio = true) {
    const aoMudar = jest.fn<void, [MusicaDoCulto[]]>();
    const aoSalvar = jest.fn<void, [MusicaDoCulto[]]>();
    render(
      <AlterarMusicas
        inicial={inicial}
        repertorio={comRepertorio ? repertorio : undefined}
        carregandoRepertorio={false}
        ocupado={false}
        aoMudar={aoMudar}
        aoSalvar={aoSalvar}
      />,
    );
    return { aoMudar, aoSalvar, lista: () => aoMudar.mock.lastCall?.[0] };
  }

  // The columns are the name, what the song has before, the labels pressed in order, and what it
  // has after. A key equal to the version's is left out of the result: F# is kept on moving to the
  // version in Gb, and then dropped as the same key.
  test.each<[string, Partial<MusicaDoCulto>, string[], Partial<MusicaDoCulto>]>([
    ['follows the version', {}, ['Acústica, Tom E'], { versaoId: '2' }],
    ['stays once it is chosen', {}, ['Tom A', 'Acústica, Tom E'], { versaoId: '2', tom: 'A' }],
    [
      'is no longer its own as the version’s',
      { tom: 'A' },
      ['Tom D, o da versão'],
      { versaoId: '1' },
    ],
    ['is the version’s in other letters too', { tom: 'F#' }, ['Coral, Tom Gb'], { versaoId: '3' }],
    [
      'starts from the first version when its own was deleted',
      { versaoId: 'x' },
      [],
      { versaoId: '1' },
    ],
  ])('the key %s', (_caso, antes, toques, depois) => {
    const { lista } = abrir([item('s', '1', antes)]);
    tocar(/Trocar versão ou tom/);
    // The order counts: in the second case the key A is chosen first, and the version in E must
    // not replace it.
    for (const toque of toques) fireEvent.press(screen.getByLabelText(toque));
    tocar('Pronto');
    // `toEqual` takes an undefined field for a missing one, which is how `concluirEscolha` leaves
    // out a key or a note.
    expect(lista()).toEqual([item('s', '1', depois)]);
  });

  test('one is found without accents, and can be there twice', () => {
    const { aoMudar, aoSalvar, lista } = abrir([item('b', '4')]);
    tocar('Adicionar música');
    escrever('buscar-musica', 'bencao');
    tocar('Bênção, já está no culto');
    fireEvent.changeText(screen.getByPlaceholderText(/começar/), ' Só voz ');
    tocar('Pôr no culto');
    const duas = [item('b', '4'), item('b', '4', { observacao: 'Só voz' })];
    // Exactly one report: searching, choosing and typing the note say nothing until the choice is
    // finished.
    expect(aoMudar.mock.calls).toEqual([[duas]]);

    // Both rows have the same label. The first is the one without a note, so the one left shows
    // which was taken out.
    fireEvent.press(screen.getAllByRole('button', { name: 'Tirar Bênção do culto' })[0] as never);
    expect(lista()).toEqual([duas[1]]);
    // The song goes back to index 0, ahead of its double, which the saved order confirms.
    tocar('Desfazer');
    tocar('Salvar músicas');
    expect(aoSalvar).toHaveBeenCalledWith(duas);
  });

  test('what was taken out and put back is no change to save', () => {
    const { lista } = abrir([item('s', '1'), item('b', '4')]);
    expect(screen.getByTestId('salvar-musicas')).toBeDisabled();
    tocar('Tirar Santo do culto');
    tocar('Tirar Bênção do culto');
    // One undo brings back Bênção alone. Santo stays out, so there is still something to save.
    tocar('Desfazer');
    expect(lista()).toEqual([item('b', '4')]);
    expect(screen.getByTestId('salvar-musicas')).toBeEnabled();
  });

  test('they are put in order without the repertoire too, and nothing about them is lost', () => {
    const [primeira, segunda] = [item('s', '2', { tom: 'G', observacao: 'Lenta' }), item('b', '4')];
    const { aoSalvar } = abrir([primeira, segunda], false);
    // Without the repertoire there is no title or version to offer, so the row can't be opened,
    // but its arrows work.
    expect(screen.getByRole('button', { name: /^1\. Música fora/ })).toBeDisabled();
    fireEvent.press(screen.getAllByRole('button', { name: /^Descer/ })[0] as never);
    tocar('Salvar músicas');
    expect(aoSalvar).toHaveBeenCalledWith([segunda, primeira]);
  });

  test('one without any version can’t be played', () => {
    abrir([]);
    tocar('Adicionar música');
    tocar('Vazia');
    // `comecarEscolha` gives nothing for such a song, so this message stands in place of the
    // choices.
    screen.getByText('Esta música não está mais no repertório');
    tocar('Voltar');
    screen.getByText('Escolher do repertório');
  });
});
