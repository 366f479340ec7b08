import { randomUUID } from 'node:crypto';
import type { Church } from '@/local-church/church';
import { Refusal } from '@/local-church/provedor/refusal';
import type { Conta } from '@/local-church/registros/contas';

export type Session = { id: string; contaId: string; createdAt: number; lastActiveAt: number };

export type SignIn = {
  id: string;
  contaId: string;
  status:
    | 'needs_first_factor'
    | 'needs_second_factor'
    | 'needs_client_trust'
    | 'needs_new_password'
    | 'complete';
  /** The strategy for which a code is on its way. */
  codeSent: string | null;
  createdSessionId: string | null;
};

export type SignUp = {
  id: string;
  email: string;
  senha: string;
  codeSent: boolean;
  createdSessionId: string | null;
};

/** One browser or one phone: who is signed in on it, and what somebody on it has begun. */
export type Client = {
  id: string;
  /** How the device is known again: a cookie in a browser, a request header on a phone. */
  secret: string;
  sessions: Session[];
  signIn: SignIn | null;
  signUp: SignUp | null;
  createdAt: number;
  /** Grows with every change; the SDK drops a client that is not newer than the one it has. */
  updatedAt: number;
};

export type Clients = ReturnType<typeof createClients>;

export function createClients(church: Church) {
  const bySecret = new Map<string, Client>();
  const now = () => church.now().getTime();

  /** An account that is gone takes its sessions along. */
  const liveSessions = (client: Client) =>
    client.sessions.filter((session) => church.contas.has(session.contaId));

  return {
    now,
    liveSessions,

    find: (secret: string | undefined) => (secret ? bySecret.get(secret) : undefined),

    create(): Client {
      const client: Client = {
        id: `client_${randomUUID()}`,
        secret: randomUUID(),
        sessions: [],
        signIn: null,
        signUp: null,
        createdAt: now(),
        updatedAt: now(),
      };
      bySecret.set(client.secret, client);
      return client;
    },

    changed(client: Client) {
      client.updatedAt = Math.max(now(), client.updatedAt + 1);
    },

    startSession(client: Client, contaId: string): Session {
      const session = {
        id: `sess_${randomUUID()}`,
        contaId,
        createdAt: now(),
        lastActiveAt: now(),
      };
      client.sessions.push(session);
      return session;
    },

    /** The device's own session; the SDK answers this refusal by reading its client again. */
    ownSession(client: Client | undefined, id: string): Session {
      const session = client && liveSessions(client).find((s) => s.id === id);
      if (!session) throw new Refusal('signed_out', undefined, 401);
      return session;
    },

    endSessions(contaId: string) {
      for (const client of bySecret.values()) {
        client.sessions = client.sessions.filter((s) => s.contaId !== contaId);
      }
    },

    /** The account behind a session, wherever it is signed in. */
    contaOf(sessionId: string): Conta | undefined {
      for (const client of bySecret.values()) {
        const session = client.sessions.find((s) => s.id === sessionId);
        if (session) return church.contas.get(session.contaId);
      }
      return undefined;
    },
  };
}

export function contaByEmail(church: Church, email: string): Conta | undefined {
  const wanted = email.trim().toLowerCase();
  return [...church.contas.values()].find((conta) => conta.email.toLowerCase() === wanted);
}
