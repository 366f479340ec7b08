/*
 * Checks the order in which a sheet closes: it leaves the screen, then reports it once, and
 * reports nothing if opened again on the way. Each test rerenders with another `aberta` and moves
 * a fake clock on with `esperar`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, Animated, Text } from 'react-native';
import { Folha } from '@/design/kit/Folha';

/**
 * Only records what the sheet asks for. A test has to rerender to close it.
 */
const aoMudar = jest.fn();
/** What was on screen each time the sheet said that it had closed. */
const aoTerminarDeFechar = jest.fn(() => screen.queryByText('corpo') !== null);

const folha = (aberta: boolean, texto = 'corpo') => (
  <Folha
    aberta={aberta}
    aoMudar={aoMudar}
    aoTerminarDeFechar={aoTerminarDeFechar}
    titulo="Filtros"
    testID="folha"
  >
    <Text>{texto}</Text>
  </Folha>
);

/**
 * The async form also lets promises settle, so even 0 ms has an effect.
 */
const esperar = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  // Tests get animations that end at once; these take their time and can be stopped half-way.
  const semEfeito = Animated.delay(0);
  // Starting sets a timer for the full `duration`, which ends with `finished: true`; stopping
  // clears it and reports `finished: false` at once. The other members come from a real animation.
  jest.spyOn(Animated, 'timing').mockImplementation((_valor, { duration }) => {
    let parar = () => {};
    return {
      ...semEfeito,
      start: (aoFim) => {
        const fim = setTimeout(() => aoFim?.({ finished: true }), duration);
        parar = () => {
          clearTimeout(fim);
          aoFim?.({ finished: false });
        };
      },
      stop: () => parar(),
    };
  });
});
afterEach(() => {
  jest.useRealTimers();
  // Forgets the calls but keeps the implementation, so `aoTerminarDeFechar` goes on looking for
  // 'corpo'.
  jest.clearAllMocks();
});

test('leaves the screen first and then says once that it has closed', async () => {
  const { rerender } = render(folha(false));
  rerender(folha(true));
  await esperar(500);
  // The new text must not show: a closing sheet keeps what it showed last.
  rerender(folha(false, 'já esquecido'));
  await esperar(50);
  expect(screen.getByText('corpo')).toBeTruthy();
  expect(aoTerminarDeFechar).not.toHaveBeenCalled();

  await esperar(1000);
  rerender(folha(false));
  await esperar(1000);
  expect(aoTerminarDeFechar).toHaveBeenCalledTimes(1);
  expect(aoTerminarDeFechar).toHaveReturnedWith(false);
});

test('does the same when the phone asks for less motion', async () => {
  jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled').mockResolvedValueOnce(true);
  const { rerender } = render(folha(true));
  // Lets the answer about motion arrive before the sheet is closed.
  await esperar(0);
  rerender(folha(false));
  await esperar(0);
  expect(aoTerminarDeFechar).toHaveBeenCalledTimes(1);
  expect(aoTerminarDeFechar).toHaveReturnedWith(false);
});

test('opened again on its way out, it stays and has not closed', async () => {
  const { rerender } = render(folha(true));
  await esperar(500);
  rerender(folha(false));
  await esperar(50);
  rerender(folha(true));
  // Long enough for the interrupted closing to have reported, had it gone on.
  await esperar(1000);
  expect(aoTerminarDeFechar).not.toHaveBeenCalled();
  expect(screen.getByText('corpo')).toBeTruthy();
});

test('asks to be closed, and asks nothing more once it is closing', async () => {
  const { rerender } = render(folha(true));
  await esperar(500);
  const botao = screen.getByTestId('folha-close');
  fireEvent.press(botao);
  fireEvent.press(screen.getByLabelText('Fechar painel'));
  expect(aoMudar.mock.calls).toEqual([[false], [false]]);
  await esperar(1000);
  expect(screen.getByText('corpo')).toBeTruthy();

  rerender(folha(false));
  // The button still has the handler of its last open render, where `aberta` was true. What holds
  // this press back is `pointerEvents: 'none'` on the window.
  fireEvent.press(botao);
  expect(aoMudar).toHaveBeenCalledTimes(2);
});
