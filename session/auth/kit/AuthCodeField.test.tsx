/*
 * Checks the one-time focus of the code field by counting calls to a replaced focus method, so
 * nothing is really focused.
 */
import { render } from '@testing-library/react-native';
import { TextInput } from 'react-native';
import { AuthCodeField } from '@/session/auth/kit/AuthCodeField';

test('the field takes the focus once it can, and never takes it back from another one', () => {
  const focus = jest.spyOn(TextInput.prototype, 'focus').mockImplementation();
  const field = (editable: boolean) => (
    <AuthCodeField rotulo="Código" testID="codigo" editable={editable} value="" />
  );
  const { rerender } = render(field(false));
  expect(focus).not.toHaveBeenCalled();
  // The first true focuses; locking and unlocking again must not, so the count stays at one.
  for (const editable of [true, false, true]) rerender(field(editable));
  expect(focus).toHaveBeenCalledTimes(1);
});
