/**
 * A request that the provider turns down. The app words it by its `code`, so the codes are the
 * provider's own.
 */
export class Refusal extends Error {
  override name = 'Refusal';

  constructor(
    readonly code: string,
    readonly field?: string,
    readonly status: 400 | 401 | 422 = 422,
  ) {
    super(code);
  }
}

/** Every code that is sent anywhere: to the e-mail, to the phone, to the authenticator. */
export const CODE = '424242';

export function checkCode(code: string | undefined) {
  if (!code) throw new Refusal('form_param_nil', 'code');
  if (code !== CODE) throw new Refusal('form_code_incorrect', 'code');
}

export function checkNewPassword(password: string | undefined): string {
  if (!password) throw new Refusal('form_param_nil', 'password');
  if (password.length < 8) throw new Refusal('form_password_length_too_short', 'password');
  return password;
}
