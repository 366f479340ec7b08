export type SegundoFator = 'totp' | 'phone_code' | 'email_code' | 'backup_code';

/** A sign-in account, as the sign-in provider keeps it. What the church knows of the same person is in `perfis`. */
export type Conta = {
  id: string;
  email: string;
  senha: string;
  /** Any one of them completes the sign-in; none set up = the password is enough. */
  segundosFatores: SegundoFator[];
  /** Where the phone code goes. */
  telefone?: string;
};

/** Lets an account in once, without its password. The id is the secret. */
export type Passe = { id: string; conta_id: string; vale_ate: Date };
