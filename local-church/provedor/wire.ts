/*
 * Turns the church's accounts and the provider's own records into the shapes that the SDK reads.
 * client is the widest: it nests the live sessions, each with its user, and the sign-in and
 * sign-up under way; the other three builders also serve alone. Nothing is kept here, but building
 * a session has an effect outside: it asks for a token each time.
 */
import type { Church } from '@/local-church/church';
import type { Client, Clients, Session, SignIn, SignUp } from '@/local-church/provedor/clients';
import type { SessionTokens } from '@/local-church/provedor/session-token';
import type { Conta, SegundoFator } from '@/local-church/registros/contas';

/** The provider's records as the SDK reads them. Times are milliseconds. */
export function createWire(church: Church, clients: Clients, tokens: SessionTokens) {
  // Derived from the account's id, so that the user's addresses and the sign-in factors all name
  // the same one.
  const emailId = (conta: Conta) => `idn_${conta.id}`;

  const secondFactor = (conta: Conta, strategy: SegundoFator) => {
    if (strategy === 'phone_code') {
      // A digit with at least four more after it becomes an asterisk; other characters stay: "(11)
      // 5555-0123" gives "(**) ****-0123". Without a phone the field is undefined.
      const safe_identifier = conta.telefone?.replace(/\d(?=(?:\D*\d){4})/g, '*');
      return { strategy, phone_number_id: `phone_${conta.id}`, safe_identifier };
    }
    if (strategy === 'email_code') {
      return { strategy, email_address_id: emailId(conta), safe_identifier: conta.email };
    }
    return { strategy };
  };

  // An account has no dates of its own, so both come from the session.
  const user = (conta: Conta, session: Session) => ({
    object: 'user',
    id: conta.id,
    primary_email_address_id: emailId(conta),
    email_addresses: [
      {
        object: 'email_address',
        id: emailId(conta),
        email_address: conta.email,
        verification: { status: 'verified', strategy: 'email_code' },
      },
    ],
    password_enabled: true,
    two_factor_enabled: conta.segundosFatores.length > 0,
    created_at: session.createdAt,
    updated_at: session.createdAt,
  });

  const session = (s: Session) => {
    // When no account is found, user is undefined, yet the session is still described and gets its
    // token.
    const conta = church.contas.get(s.contaId);
    return {
      object: 'session',
      id: s.id,
      status: 'active',
      user: conta && user(conta, s),
      last_active_token: { object: 'token', jwt: tokens.issue(s.id, s.contaId) },
      last_active_at: s.lastActiveAt,
      created_at: s.createdAt,
      updated_at: s.lastActiveAt,
    };
  };

  const signIn = (attempt: SignIn) => {
    const conta = church.contas.get(attempt.contaId);
    const factors = ['password', 'email_code', 'reset_password_email_code'];
    return {
      object: 'sign_in_attempt',
      id: attempt.id,
      status: attempt.status,
      identifier: conta?.email,
      supported_first_factors:
        conta &&
        factors.map((strategy) => ({
          strategy,
          email_address_id: emailId(conta),
          safe_identifier: conta.email,
        })),
      supported_second_factors: conta?.segundosFatores.map((f) => secondFactor(conta, f)) ?? null,
      created_session_id: attempt.createdSessionId,
    };
  };

  const signUp = (attempt: SignUp) => {
    // The session made at the end is the one sign of completion; status, unverified fields and
    // verification follow from it. Until then codeSent moves next_action from needs_prepare to
    // needs_attempt.
    const complete = attempt.createdSessionId !== null;
    return {
      object: 'sign_up_attempt',
      id: attempt.id,
      status: complete ? 'complete' : 'missing_requirements',
      required_fields: ['email_address', 'password'],
      missing_fields: [],
      unverified_fields: complete ? [] : ['email_address'],
      verifications: {
        email_address: {
          status: complete ? 'verified' : 'unverified',
          strategy: 'email_code',
          next_action: complete ? '' : attempt.codeSent ? 'needs_attempt' : 'needs_prepare',
          supported_strategies: ['email_code'],
        },
      },
      email_address: attempt.email,
      has_password: true,
      created_session_id: attempt.createdSessionId,
    };
  };

  const client = (c: Client | undefined) => {
    if (!c) return null;
    // The last of these counts as the active one, so their order matters; with none, that id is
    // null.
    const sessions = clients.liveSessions(c);
    return {
      object: 'client',
      id: c.id,
      sessions: sessions.map(session),
      sign_in: c.signIn && signIn(c.signIn),
      sign_up: c.signUp && signUp(c.signUp),
      last_active_session_id: sessions.at(-1)?.id ?? null,
      created_at: c.createdAt,
      updated_at: c.updatedAt,
    };
  };

  return { client, session, signIn, signUp };
}
