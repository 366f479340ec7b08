import { NOTHING_WRONG, type Refusal } from '@/session/auth/wrong-field';

/** A form's values: a change is seen by the next `read` at once, not after a redraw. */
export type FormStore<F> = {
  read: () => F;
  change: (part: Partial<F>) => void;
  subscribe: (onChange: () => void) => () => void;
};

export function createFormStore<F extends Refusal>(initial: F): FormStore<F> {
  const listeners = new Set<() => void>();
  let form = initial;
  return {
    read: () => form,
    change(part) {
      // Whoever corrects what was wrong has read why.
      const corrected = form.wrong !== null && form.wrong.field in part;
      form = { ...form, ...(corrected && NOTHING_WRONG), ...part };
      for (const onChange of listeners) onChange();
    },
    subscribe(onChange) {
      listeners.add(onChange);
      return () => listeners.delete(onChange);
    },
  };
}
