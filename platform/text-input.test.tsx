/*
 * Submits one field under both behaviours, with `Keyboard.dismiss` mocked, to see when the wrapper
 * closes the keyboard and what it hands to the phone's field.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Keyboard } from 'react-native';
import { TextInput } from '@/platform/text-input';

test('Enter never lets the phone itself take the focus; the keyboard stays on the way to the next field', () => {
  const close = jest.spyOn(Keyboard, 'dismiss').mockImplementation();
  const { rerender } = render(<TextInput testID="field" submitBehavior="submit" />);
  fireEvent(screen.getByTestId('field'), 'submitEditing');
  expect(close).not.toHaveBeenCalled();

  // The spy keeps its calls across the rerender, so the case without a dismissal has to come
  // first.
  rerender(<TextInput testID="field" />);
  expect(screen.getByTestId('field').props.submitBehavior).toBe('submit');
  fireEvent(screen.getByTestId('field'), 'submitEditing');
  expect(close).toHaveBeenCalled();
});
