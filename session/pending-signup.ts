/*
 * Keeps one unfinished sign-up on the phone and sends it to the church when the right account
 * signs in. `save` checks and normalises the data before storing them as JSON, and `read` checks
 * them again on the way out. `resume` compares the e-mails, sends the data and only then clears
 * the record, so a failed sending can be repeated. The storage is passed in; the instance at the
 * end uses the phone's secure storage.
 */
import type { ApiClient } from '@/core/api/client';
import { checkAborted } from '@/core/api/errors';
import { solicitarCadastro } from '@/core/data/signup-calls';
import { ehRegistro } from '@/core/domain/registro';
import {
  type DadosDoCadastro,
  normalizarCadastro,
  normalizarEmail,
  problemaDoCadastro,
} from '@/core/domain/signup';
import { read, remove, write } from '@/platform/secure-storage';

/**
 * A sign-up that was begun on this phone and that the church has not received yet. It waits for
 * the first session of the account with the same e-mail.
 */
export type PendingSignup = {
  readonly version: 1;
  /**
   * Stored in normalised form and given back as stored, which is why `resume` normalises only the
   * account's e-mail before comparing.
   */
  readonly email: string;
  readonly dados: DadosDoCadastro;
};

type SignupStorage = {
  get: () => Promise<string | null>;
  set: (text: string) => Promise<void>;
  remove: () => Promise<void>;
};

export type SignupRecovery = {
  save: (email: string, dados: DadosDoCadastro) => Promise<void>;
  read: () => Promise<PendingSignup | null>;
  clear: () => Promise<void>;
  /** Sends what waits for this account, if anything does. */
  resume: (api: ApiClient, verifiedEmail: string | null, signal: AbortSignal) => Promise<void>;
};

const STORAGE_KEY = 'orvu.signup.pending.v1';

/**
 * Throws for a record it can't accept instead of returning null, so that it isn't taken for
 * "nothing waiting". The stored text stays where it is.
 */
function lerRegistro(text: string): PendingSignup {
  const registro: unknown = JSON.parse(text);
  if (ehRegistro(registro) && registro.version === 1 && typeof registro.email === 'string') {
    const { email, dados } = registro;
    // The type guard comes first because `problemaDoCadastro` expects data of the right shape; it
    // then applies the same rules as `save`.
    if (ehDadosDoCadastro(dados) && !problemaDoCadastro(dados, email)) {
      return { version: 1, email, dados: normalizarCadastro(dados) };
    }
  }
  throw new Error(
    'Não foi possível recuperar o cadastro. Entre em contato com a equipe da igreja.',
  );
}

/**
 * `telefone` may be missing, since JSON leaves out undefined fields, but null is refused.
 */
const ehDadosDoCadastro = (valor: unknown): valor is DadosDoCadastro =>
  ehRegistro(valor) &&
  typeof valor.nome === 'string' &&
  (valor.telefone === undefined || typeof valor.telefone === 'string') &&
  (valor.tipo === 'membro' || valor.tipo === 'visitante');

export function createSignupRecovery(storage: SignupStorage): SignupRecovery {
  const recovery: SignupRecovery = {
    save: async (email, dados) => {
      // Thrown before anything is written, so a faulty sign-up never replaces one that is already
      // waiting. A valid one does, as there is a single place for it.
      const problema = problemaDoCadastro(dados, email);
      if (problema) throw new Error(problema);
      const registro: PendingSignup = {
        version: 1,
        email: normalizarEmail(email),
        dados: normalizarCadastro(dados),
      };
      await storage.set(JSON.stringify(registro));
    },
    read: async () => {
      const text = await storage.get();
      return text ? lerRegistro(text) : null;
    },
    clear: () => storage.remove(),
    resume: async (api, verifiedEmail, signal) => {
      const registro = await recovery.read();
      checkAborted(signal);
      // Stands before the e-mail check, so that an account without a confirmed e-mail fails only
      // when something is waiting.
      if (!registro) return;
      if (!verifiedEmail) {
        throw new Error('Não foi possível confirmar o e-mail da sua conta. Tente novamente.');
      }
      // Somebody else's sign-up waits for its own account.
      if (registro.email !== normalizarEmail(verifiedEmail)) return;
      // A refusal or an abort here leaves the record in place for the next `resume`.
      await solicitarCadastro(api, registro.dados, signal);
      checkAborted(signal);
      await recovery.clear();
    },
  };
  return recovery;
}

export const signupRecovery = createSignupRecovery({
  // A storage that can't be read counts as empty, and `resume` then ends quietly. Failed writes
  // and removals do reach the caller.
  get: () => read(STORAGE_KEY).catch(() => null),
  set: (text) => write(STORAGE_KEY, text),
  remove: () => remove(STORAGE_KEY),
});
