/*
 * Moves a sign-in attempt from its start to a session. An attempt begins with an identifier, or
 * completes at once with a ticket; its status then says what is still owed: a first factor, a new
 * password, a second factor or nothing. Each step changes the attempt in place or throws a
 * Refusal, and the paths to a session all end in complete. Codes need a prepare step first, which
 * notes the strategy that the next attempt must name.
 */
import { randomUUID } from 'node:crypto';
import type { Church } from '@/local-church/church';
import {
  type Client,
  type Clients,
  contaByEmail,
  type SignIn,
} from '@/local-church/provedor/clients';
import { checkCode, checkNewPassword, Refusal } from '@/local-church/provedor/refusal';
import type { Conta } from '@/local-church/registros/contas';

type Form = Record<string, string>;

const FIRST_FACTOR_CODES = ['email_code', 'reset_password_email_code'];

export function signInActions(church: Church, clients: Clients) {
  // Looked up afresh at each use, since the account can be deleted between two steps.
  const contaOf = (signIn: SignIn): Conta => {
    const conta = church.contas.get(signIn.contaId);
    if (!conta) throw new Refusal('form_identifier_not_found', 'identifier');
    return conta;
  };

  // Takes the attempt off the client, so no further step can reach it. The caller's own reference
  // still shows the new session's id.
  const complete = (client: Client, signIn: SignIn) => {
    signIn.status = 'complete';
    signIn.createdSessionId = clients.startSession(client, signIn.contaId).id;
    client.signIn = null;
  };

  const afterFirstFactor = (client: Client, signIn: SignIn) => {
    const factors = contaOf(signIn).segundosFatores;
    // Has to come first: every is true of an empty list, so an account without second factors
    // would otherwise be asked for one. With email_code alone the status is needs_client_trust;
    // with totp beside it, needs_second_factor.
    if (factors.length === 0) complete(client, signIn);
    // A code by e-mail is not a factor that a member sets up: the provider asks for it on a new device.
    else if (factors.every((factor) => factor === 'email_code'))
      signIn.status = 'needs_client_trust';
    else signIn.status = 'needs_second_factor';
  };

  const takeCode = (signIn: SignIn, form: Form) => {
    // The code must belong to the strategy that was prepared. When nothing was, codeSent is null,
    // which differs even from a missing strategy.
    if (signIn.codeSent !== form.strategy) throw new Refusal('verification_not_sent', 'code');
    checkCode(form.code);
    // Reached only with the right code, which is thereby used up; after a wrong one the member can
    // try again without a new prepare step.
    signIn.codeSent = null;
  };

  const checkSecondFactor = (signIn: SignIn, { strategy }: Form) => {
    if (!contaOf(signIn).segundosFatores.some((factor) => factor === strategy)) {
      throw new Refusal('strategy_for_user_invalid', 'strategy');
    }
  };

  const begin = (client: Client, contaId: string): SignIn => {
    const signIn: SignIn = {
      id: `sia_${randomUUID()}`,
      contaId,
      status: 'needs_first_factor',
      codeSent: null,
      createdSessionId: null,
    };
    // Replaces whatever attempt the client had, whose id is refused from then on.
    client.signIn = signIn;
    return signIn;
  };

  /** It was given to somebody who had proved all factors, and it counts once. */
  const redeem = (client: Client, ticket = ''): SignIn => {
    const bilhete = church.bilhetes.get(ticket);
    if (!bilhete) throw new Refusal('ticket_invalid_code', 'ticket');
    // Deleted before the expiry is looked at, so a ticket that came too late is gone as well.
    church.bilhetes.delete(ticket);
    if (bilhete.vale_ate <= church.now()) throw new Refusal('ticket_expired_code', 'ticket');
    const signIn = begin(client, bilhete.conta_id);
    complete(client, signIn);
    return signIn;
  };

  return {
    start(client: Client, form: Form): SignIn {
      if (form.strategy === 'ticket') return redeem(client, form.ticket);
      if (form.strategy) throw new Refusal('strategy_for_user_invalid', 'strategy');
      if (!form.identifier?.trim()) throw new Refusal('form_param_nil', 'identifier');
      const conta = contaByEmail(church, form.identifier);
      if (!conta) throw new Refusal('form_identifier_not_found', 'identifier');
      // A missing password is allowed and leaves the attempt at the first factor. An empty one
      // counts as given and is compared.
      if (form.password !== undefined && form.password !== conta.senha) {
        throw new Refusal('form_password_incorrect', 'password');
      }
      const signIn = begin(client, conta.id);
      if (form.password !== undefined) afterFirstFactor(client, signIn);
      return signIn;
    },

    steps: {
      prepare_first_factor(_client: Client, signIn: SignIn, form: Form) {
        if (!FIRST_FACTOR_CODES.includes(form.strategy ?? '')) {
          throw new Refusal('strategy_for_user_invalid', 'strategy');
        }
        signIn.codeSent = form.strategy ?? null;
      },

      attempt_first_factor(client: Client, signIn: SignIn, form: Form) {
        takeCode(signIn, form);
        // A reset code opens no session yet; reset_password comes first, and then the second
        // factor, if there is one.
        if (form.strategy === 'reset_password_email_code') signIn.status = 'needs_new_password';
        else afterFirstFactor(client, signIn);
      },

      reset_password(client: Client, signIn: SignIn, form: Form) {
        if (signIn.status !== 'needs_new_password') throw new Refusal('client_state_invalid');
        const conta = contaOf(signIn);
        conta.senha = checkNewPassword(form.password);
        // Must come before afterFirstFactor, which may start the new session: the other way round,
        // that one would be ended too.
        if (form.sign_out_of_other_sessions === 'true') clients.endSessions(conta.id);
        afterFirstFactor(client, signIn);
      },

      prepare_second_factor(_client: Client, signIn: SignIn, form: Form) {
        checkSecondFactor(signIn, form);
        signIn.codeSent = form.strategy ?? null;
      },

      attempt_second_factor(client: Client, signIn: SignIn, form: Form) {
        // Keeps the second factor from standing in for the first: these two statuses are set only
        // once the first has been passed.
        if (signIn.status !== 'needs_second_factor' && signIn.status !== 'needs_client_trust') {
          throw new Refusal('client_state_invalid');
        }
        checkSecondFactor(signIn, form);
        // These codes come from the member's authenticator or saved list, so no prepare step is
        // asked for.
        if (form.strategy === 'totp' || form.strategy === 'backup_code') checkCode(form.code);
        else takeCode(signIn, form);
        complete(client, signIn);
      },
    },
  };
}
