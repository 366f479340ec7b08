import { fireEvent, render, screen } from '@testing-library/react-native';
import { CalendarioDoMes } from '@/design/calendar/CalendarioDoMes';
import { semanasDoMes } from '@/design/calendar/semanas';

test('each day says its date and mark, and whether it is the chosen one', () => {
  const aoEscolher = jest.fn();
  render(
    <CalendarioDoMes
      mes="2025-03"
      hoje="2025-03-20"
      aoTrocarMes={() => {}}
      marca={(dia) => (dia === '2025-03-03' ? { rotulo: 'você serve no Louvor' } : null)}
      selecionado="2025-03-04"
      aoEscolher={aoEscolher}
    />,
  );
  expect(screen.getByRole('button', { selected: true })).toBe(
    screen.getByLabelText('Terça, 4 de março'),
  );
  fireEvent.press(screen.getByLabelText('Segunda, 3 de março: você serve no Louvor'));
  expect(aoEscolher.mock.calls).toEqual([['2025-03-03']]);
});

test.each([
  ['2026-02', 4, '2026-02-01', '2026-02-28'],
  ['2025-03', 6, null, null],
  ['2025-05', 5, null, '2025-05-31'],
  ['2025-13', 0, undefined, undefined],
])('%s takes %s weeks, the first from %s, the last to %s', (mes, quantas, primeira, ultima) => {
  const semanas = semanasDoMes(mes);
  expect(semanas).toHaveLength(quantas);
  expect(semanas.every((semana) => semana.length === 7)).toBe(true);
  expect([semanas[0]?.[0], semanas.at(-1)?.[6]]).toEqual([primeira, ultima]);
});
