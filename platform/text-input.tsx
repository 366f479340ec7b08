import type { ComponentPropsWithRef } from 'react';
import { Keyboard, TextInput as PhoneTextInput } from 'react-native';

/**
 * At Enter the phone would take the focus from the field by itself. When the answer to that Enter
 * has removed the field, a second one then crashes Android 9 and older. So the field only tells, and
 * the keyboard is closed from here.
 */
export function TextInput({
  multiline = false,
  submitBehavior,
  onSubmitEditing,
  ...props
}: ComponentPropsWithRef<typeof PhoneTextInput>) {
  const closes = !multiline && submitBehavior !== 'submit';
  return (
    <PhoneTextInput
      {...props}
      multiline={multiline}
      submitBehavior={closes ? 'submit' : submitBehavior}
      onSubmitEditing={(event) => {
        if (closes) Keyboard.dismiss();
        onSubmitEditing?.(event);
      }}
    />
  );
}
