import { hashKey } from '@tanstack/react-query';
import { isAmbiguousWriteError } from '@/core/data/checkin-writes';
import type { MemberScope } from '@/core/data/member-keys';

type Registro = { readonly id: string };

type Criacao<T extends Registro> = {
  scope: MemberScope;
  /** Where the record goes and what is sent: by it a second press is known as the same wish. */
  pedido: readonly unknown[];
  criar: () => Promise<T>;
  /**
   * Reads the list in which the record will stand, past the cache: a read that was already under
   * way there may have begun before the write.
   */
  listar: () => Promise<readonly T[]>;
  /** Does this record say what was sent? */
  igual: (registro: T) => boolean;
  /**
   * The list as the screen last read it. Without it the list is read before anything is sent; so
   * leave it out where two equal records are both meant, as with money.
   */
  conhecidos?: readonly T[];
};

type Pergunta = {
  /** What stood in the list before the first try. */
  antes?: ReadonlySet<string>;
  /** A request went out, and nobody knows what became of it. */
  emDuvida: boolean;
  ultima: Promise<unknown>;
};

/**
 * The creates whose outcome is not known. They outlive the screen, and also the session: the person
 * who comes back and presses again means the same record.
 */
const abertas = new Map<string, Pergunta>();

const naoSeSabe = (erro: unknown) => isAmbiguousWriteError(erro, () => true);

/**
 * Creates a record once, also where the reply is lost: a record that is new in the list and equal
 * in content is the one that was sent. While that can't be told, the next press looks again before
 * it sends anything, and sends nothing when it can't look.
 */
export async function criarConferindo<T extends Registro>(criacao: Criacao<T>): Promise<T> {
  const { scope, pedido } = criacao;
  const chave = hashKey([scope.baseUrl, scope.userId, pedido]);
  const pergunta = abertas.get(chave) ?? { emDuvida: false, ultima: Promise.resolve() };
  abertas.set(chave, pergunta);

  // A press on a screen opened meanwhile waits for the one still under way.
  const vez = pergunta.ultima.then(() => tentar(pergunta, criacao));
  pergunta.ultima = vez.catch(() => {});
  try {
    return await vez;
  } finally {
    if (pergunta.emDuvida) abertas.set(chave, pergunta);
    else abertas.delete(chave);
  }
}

async function tentar<T extends Registro>(pergunta: Pergunta, criacao: Criacao<T>): Promise<T> {
  const { criar, listar, igual, conhecidos } = criacao;
  const procurar = async (antes: ReadonlySet<string>) => {
    const achado = (await listar()).find((registro) => !antes.has(registro.id) && igual(registro));
    if (achado) pergunta.emDuvida = false;
    return achado;
  };

  const achadoAntes = pergunta.antes && (await procurar(pergunta.antes));
  if (achadoAntes) return achadoAntes;
  const antes = pergunta.antes ?? new Set((conhecidos ?? (await listar())).map(({ id }) => id));
  pergunta.antes = antes;

  try {
    const criado = await criar();
    pergunta.emDuvida = false;
    return criado;
  } catch (erro) {
    if (!naoSeSabe(erro)) throw erro;
    pergunta.emDuvida = true;
    const achado = await procurar(antes).catch(() => undefined);
    if (!achado) throw erro;
    return achado;
  }
}

/**
 * Changes a record. Where the reply is lost, what stands on the server decides; `feito` reads it,
 * past the cache.
 */
export async function gravarConferindo(
  gravar: () => Promise<void>,
  feito: () => Promise<boolean>,
): Promise<void> {
  try {
    await gravar();
  } catch (erro) {
    if (!naoSeSabe(erro) || !(await feito().catch(() => false))) throw erro;
  }
}
