/*
 * Issues and reads the short-lived signed tokens, in JWT form, that stand for a session. Both
 * directions share one key and one clock, held in the closure, so a token is readable only by the
 * instance that issued it.
 */
import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';

/** As short as the provider's own, so that the app renews its token here as often as there. */
const LIFETIME_S = 60;

export type SessionTokens = {
  issue: (sessionId: string, contaId: string) => string;
  /** The session that a valid token belongs to. */
  read: (token: string) => string | null;
};

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

export function createSessionTokens(now: () => Date): SessionTokens {
  // Drawn anew for each instance, so tokens from before a restart no longer verify.
  const secret = randomBytes(32);
  const header = encode({ alg: 'HS256', typ: 'JWT' });
  const sign = (text: string) => createHmac('sha256', secret).update(text).digest();
  const seconds = () => Math.floor(now().getTime() / 1000);

  return {
    issue: (sessionId, contaId) => {
      const iat = seconds();
      const claims = { sub: contaId, sid: sessionId, iat, exp: iat + LIFETIME_S };
      const text = `${header}.${encode(claims)}`;
      return `${text}.${sign(text).toString('base64url')}`;
    },

    read: (token) => {
      const [head, body, signature] = token.split('.');
      if (!head || !body || !signature) return null;
      const expected = sign(`${head}.${body}`);
      const given = Buffer.from(signature, 'base64url');
      // The lengths are compared first because timingSafeEqual throws when they differ.
      if (given.length !== expected.length || !timingSafeEqual(given, expected)) return null;
      // Parsed only once the signature fits, so the body is one that issue wrote.
      const claims: { sid: string; exp: number } = JSON.parse(
        Buffer.from(body, 'base64url').toString(),
      );
      // Issued at second 100, a token expires at 160: it reads at 159 and no longer at 160.
      return claims.exp > seconds() ? claims.sid : null;
    },
  };
}
