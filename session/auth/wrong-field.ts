import { useEffect, useEffectEvent, useState } from 'react';
import { clerkErrorCode } from '@/core/domain/provider-errors';

type Field = 'nome' | 'email' | 'telefone' | 'code' | 'password' | 'confirmation';

/** What keeps a form from going on. */
export type Refusal = {
  readonly error: string;
  /** The field that the error is about, if it is about one: another object each time it is refused. */
  readonly wrong: { readonly field: Field } | null;
};

export const NOTHING_WRONG: Refusal = { error: '', wrong: null };

export const refusal = (error: string, field?: Field): Refusal => ({
  error,
  wrong: field ? { field } : null,
});

const FIELD_OF_CODE: readonly [RegExp, Field][] = [
  [/^form_identifier_/, 'email'],
  [/^form_password_/, 'password'],
  [/^(form_code|verification)_/, 'code'],
];

/** The field in which the provider found something wrong. */
export function fieldOfFailure(failure: unknown): Field | undefined {
  const code = clerkErrorCode(failure) ?? '';
  return FIELD_OF_CODE.find(([pattern]) => pattern.test(code))?.[1];
}

type Input = { focus: () => void };

/**
 * For a step with these fields: where its error shows, and the cursor in the field that is wrong. An
 * error about none of them stands beside the button.
 */
export function useWrongField<F extends Field>(
  { error, wrong, busy }: Refusal & { readonly busy: boolean },
  fields: readonly F[],
) {
  const [inputs] = useState(() => new Map<F, Input>());
  const here = error ? fields.find((field) => field === wrong?.field) : undefined;
  const goTo = (field: F) => inputs.get(field)?.focus();
  const goToWrong = useEffectEvent(() => {
    if (here) goTo(here);
  });

  // The phone gives no cursor to a field that is locked while the provider answers.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each refusal leads there again.
  useEffect(() => {
    if (!busy) goToWrong();
  }, [wrong, busy]);

  return {
    goTo,
    error: here ? undefined : error,
    /** For the field: `<AuthInput {...field('email')} />`. */
    field: (name: F) => ({
      ref: (input: Input | null) => {
        if (input) inputs.set(name, input);
        else inputs.delete(name);
      },
      erro: here === name ? error : undefined,
    }),
  };
}
