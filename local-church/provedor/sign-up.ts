/*
 * Takes a sign-up from its form to an account with a session. Until the e-mail code is confirmed,
 * the address and password live only on the device's client and reserve nothing, so several
 * devices can wait with the same address. The first to confirm gets it.
 */
import { randomUUID } from 'node:crypto';
import type { Church } from '@/local-church/church';
import {
  type Client,
  type Clients,
  contaByEmail,
  type SignUp,
} from '@/local-church/provedor/clients';
import { checkCode, checkNewPassword, Refusal } from '@/local-church/provedor/refusal';

type Form = Record<string, string>;

export function signUpActions(church: Church, clients: Clients) {
  // Returns the address trimmed but with its capitals kept; the search for an existing account
  // ignores case.
  const freeEmail = (value: string | undefined) => {
    const email = value?.trim();
    if (!email) throw new Refusal('form_param_nil', 'email_address');
    if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) {
      throw new Refusal('form_param_format_invalid', 'email_address');
    }
    if (contaByEmail(church, email)) throw new Refusal('form_identifier_exists', 'email_address');
    return email;
  };

  return {
    start(client: Client, form: Form): SignUp {
      // The checks run while the object is being built, so a refusal leaves an earlier attempt in
      // place.
      client.signUp = {
        id: `sua_${randomUUID()}`,
        email: freeEmail(form.email_address),
        senha: checkNewPassword(form.password),
        codeSent: false,
        createdSessionId: null,
      };
      return client.signUp;
    },

    update(signUp: SignUp, form: Form) {
      // Both checks come before their values are stored, so a refused update changes nothing.
      // Without a new address the present one is checked again.
      const email = freeEmail(form.email_address ?? signUp.email);
      if (form.password !== undefined) signUp.senha = checkNewPassword(form.password);
      // A code prepared for the old address proves nothing about the new one.
      if (email !== signUp.email) signUp.codeSent = false;
      signUp.email = email;
    },

    steps: {
      prepare_verification(_client: Client, signUp: SignUp, form: Form) {
        if (form.strategy !== 'email_code') {
          throw new Refusal('strategy_for_user_invalid', 'strategy');
        }
        signUp.codeSent = true;
      },

      attempt_verification(client: Client, signUp: SignUp, form: Form) {
        if (!signUp.codeSent) throw new Refusal('verification_not_sent', 'code');
        checkCode(form.code);
        // Another device may have taken the address since the form was sent.
        const conta = {
          id: `user_${randomUUID()}`,
          email: freeEmail(signUp.email),
          senha: signUp.senha,
          segundosFatores: [],
        };
        // The account must exist before its session starts, since a session without one does not
        // count as live.
        church.contas.set(conta.id, conta);
        signUp.createdSessionId = clients.startSession(client, conta.id).id;
        client.signUp = null;
      },
    },
  };
}
