/*
 * Checks where the field lets Android's picker start and what it does with the answer.
 * `DateTimePickerAndroid.open` is a mock here, so no dialog appears: the helper presses the field
 * and returns the options that the picker was given, and the tests call its callbacks by hand. The
 * clock stands still, because some starting values are taken from the present.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';

/**
 * Months count from 0: this is 20 March 2025, 10:15 local time.
 */
const hoje = new Date(2025, 2, 20, 10, 15);
beforeEach(() => jest.useFakeTimers({ now: hoje }));
afterEach(() => jest.useRealTimers());

type Abertura = { modo: 'date' | 'time'; valor?: string; minimo?: string };

/**
 * Leaves the field open, since it waits for the picker until a test calls one of the callbacks.
 */
function abrir({ modo, valor = '', minimo }: Abertura) {
  const aoMudar = jest.fn();
  render(
    <CampoDeDataOuHora
      rotulo="Quando"
      modo={modo}
      valor={valor}
      minimo={minimo}
      aoMudar={aoMudar}
    />,
  );
  fireEvent.press(screen.getByRole('button', { name: 'Quando', expanded: false }));
  expect(screen.getByRole('button', { expanded: true })).toBeTruthy();
  // The last call, because a test may open the picker twice and needs the callbacks of the newest
  // field.
  const seletor = jest.mocked(DateTimePickerAndroid.open).mock.lastCall?.[0];
  if (!seletor) throw new Error('no picker was opened');
  return { seletor, aoMudar };
}

// Days start at noon. 30 February doesn't exist, so that case falls back to the earliest day, 1
// April; with neither a value nor a minimum, the present moment is taken. An hour is set on
// today's date, and 19:30 stands in for an empty one.
test.each([
  ['the day', { modo: 'date', valor: '2025-03-09', minimo: '2025-03-01' }, [2025, 2, 9, 12, 0]],
  [
    'the earliest day',
    { modo: 'date', valor: '2025-02-30', minimo: '2025-04-01' },
    [2025, 3, 1, 12, 0],
  ],
  ['this moment', { modo: 'date' }, [2025, 2, 20, 10, 15]],
  ['the hour', { modo: 'time', valor: '07:05' }, [2025, 2, 20, 7, 5]],
  ['19:30', { modo: 'time' }, [2025, 2, 20, 19, 30]],
] as const)('the picker starts at %s', (_onde, abertura, [ano, mes, dia, hora, minuto]) => {
  expect(abrir(abertura).seletor.value).toEqual(new Date(ano, mes, dia, hora, minuto));
});

test.each([
  ['date', '2025-04-01'],
  ['time', '19:05'],
] as const)(
  'a chosen %s is handed on as text, a dismissal changes nothing',
  async (modo, texto) => {
    const escolha = abrir({ modo });
    // One date serves both modes: the day gives "2025-04-01", the hour "19:05".
    const data = new Date(2025, 3, 1, 19, 5);
    const nativeEvent = { timestamp: data.getTime(), utcOffset: 0 };
    // The field goes on only after the picker's promise has settled; the async `act` waits for
    // that before anything is expected.
    await act(async () => escolha.seletor.onValueChange?.({ nativeEvent }, data));
    expect(escolha.aoMudar.mock.calls).toEqual([[texto]]);
    expect(screen.getByRole('button', { expanded: false })).toBeTruthy();
    // Otherwise two fields would be on the screen, and `getByRole` fails on more than one match.
    screen.unmount();

    const desistencia = abrir({ modo });
    await act(async () => desistencia.seletor.onDismiss?.());
    expect(desistencia.aoMudar).not.toHaveBeenCalled();
    expect(screen.getByRole('button', { expanded: false })).toBeTruthy();
  },
);
