/** A form's values: a change is seen by the next `read` at once, not after a redraw. */
export type FormStore<F> = {
  read: () => F;
  change: (part: Partial<F>) => void;
  subscribe: (onChange: () => void) => () => void;
};

export function createFormStore<F extends object>(initial: F): FormStore<F> {
  const listeners = new Set<() => void>();
  let form = initial;
  return {
    read: () => form,
    change(part) {
      form = { ...form, ...part };
      for (const onChange of listeners) onChange();
    },
    subscribe(onChange) {
      listeners.add(onChange);
      return () => listeners.delete(onChange);
    },
  };
}
