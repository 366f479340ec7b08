/*
 * Renders March 2025 with one marked day and another one chosen, then reads the result as a screen
 * reader would: by role, selected state and label.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { CalendarioDoMes } from '@/design/calendar/CalendarioDoMes';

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
  // getByRole throws when several elements match, so this also proves that no second button is
  // selected.
  expect(screen.getByRole('button', { selected: true })).toBe(
    screen.getByLabelText('Terça, 4 de março'),
  );
  fireEvent.press(screen.getByLabelText('Segunda, 3 de março: você serve no Louvor'));
  expect(aoEscolher.mock.calls).toEqual([['2025-03-03']]);
});
