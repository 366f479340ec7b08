/*
 * Runs Formulario inside two small screens against a save whose outcome the test decides. The
 * first follows the lock on the fields through a double press, a lost reply, a correction and a
 * question answered by saving again; each step builds on the one before, so their order matters.
 * The second closes a sheet over a failed save and counts the notices left on the page, which
 * shares one acao with the form.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { connectionFailed } from '@/core/api/errors';
import { Pergunta } from '@/core/data/escrita';
import { useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Escolha } from '@/design/kit/Escolha';
import { Folha } from '@/design/kit/Folha';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function Ficha({ gravar }: { gravar: (nome: string) => Promise<string> }) {
  const acao = useAcao(null, 'Não salvou.');
  // Typing calls acao.largar through useCampos, so a correction also lets go of the notice about
  // the earlier save.
  const { valores, deTexto } = useCampos({ nome: 'Théo' }, acao.largar);
  return (
    <Formulario
      acao={acao}
      rotulo="Salvar"
      aoSalvar={() =>
        acao.executar(
          () => gravar(valores.nome),
          async () => 'Salvo.',
        )
      }
    >
      <CampoDeTexto rotulo="Nome" {...deTexto('nome')} />
      <Escolha radio texto="Maternal" marcada={false} onPress={() => {}} />
    </Formulario>
  );
}

test('nothing can be typed while a form is being saved; after a lost reply it can be corrected', async () => {
  // Each call of gravar puts the reject function of its own promise here, so responder fails the
  // latest save and none before it.
  let responder = (_falha: Error) => {};
  const gravar = jest.fn(() => new Promise<string>((_pronto, falhar) => (responder = falhar)));
  render(<Ficha gravar={gravar} />);
  // Looked up anew each time, under either label, since the text changes while saving.
  const botao = () => screen.getByRole('button', { name: /^Salva(r|ndo…)$/ });
  await act(async () => {
    fireEvent.press(botao());
    // Both presses land before the next drawing, when state would still be old; the ref in
    // Formulario stops the second, hence one call to gravar.
    fireEvent.press(botao());
  });
  expect(gravar).toHaveBeenCalledTimes(1);
  expect(screen.getByDisplayValue('Théo').props.editable).toBe(false);
  expect(screen.getByRole('radio')).toBeDisabled();
  expect(botao()).toHaveTextContent('Salvando…');

  // The lock needs a press under way and acao.ocupado, so the fields open once the latter falls,
  // even if that press hasn't ended.
  await act(async () => responder(connectionFailed('cut')));
  expect(screen.getByRole('alert')).toHaveTextContent(/Falha de conexão/);
  expect(botao()).toHaveTextContent('Salvar');
  fireEvent.changeText(screen.getByDisplayValue('Théo'), 'Teo');
  expect(screen.getByDisplayValue('Teo').props.editable).toBe(true);

  // What was asked is answered by saving again: the first press ends while the second one saves.
  await act(async () => void fireEvent.press(botao()));
  await act(async () => responder(new Pergunta('Outra pessoa mudou isto.', 'Seguir', () => {})));
  expect(screen.getByRole('alert')).toHaveTextContent('Outra pessoa mudou isto.');
  await act(async () => void fireEvent.press(botao()));
  // Presses are counted, not flagged: with 2 under way, the end of the first leaves 1, and the
  // fields stay locked for the second save.
  expect(screen.getByDisplayValue('Teo').props.editable).toBe(false);
});

function Pagina({ gravar }: { gravar: () => Promise<string> }) {
  // Held above the sheet, so a notice can outlive the form that caused it.
  const acao = useAcao(null, 'Não salvou.');
  const [aberta, setAberta] = useState(true);
  return (
    <>
      {aberta ? null : <CaixaDeAviso acao={acao} />}
      <Folha aberta={aberta} aoMudar={setAberta} titulo="Entrada">
        <Formulario acao={acao} rotulo="Lançar" aoSalvar={() => acao.executar(gravar)}>
          {null}
        </Formulario>
      </Folha>
    </>
  );
}

test.each([
  ['question goes', new Pergunta('Já há um igual. Lançar outro?', 'Lançar outro', () => {}), 0],
  ['failure stays', new Error('x'), 1],
])(
  'as its sheet is closed, a %s: on the page behind nobody sees what a question was about',
  async (_, erro, ficam) => {
    render(<Pagina gravar={() => Promise.reject(erro)} />);
    await act(async () => void fireEvent.press(screen.getByText('Lançar')));
    // While the sheet is open the page draws no CaixaDeAviso, so the one alert is the form's.
    expect(screen.getAllByRole('alert')).toHaveLength(1);
    await act(async () => void fireEvent.press(screen.getByLabelText('Fechar')));
    await act(async () => jest.advanceTimersByTime(1000));
    // Closing makes the form drop a question, which leaves 0; a plain failure stays in acao and
    // moves to the page's CaixaDeAviso, which makes 1.
    expect(screen.queryAllByRole('alert')).toHaveLength(ficam);
  },
);
