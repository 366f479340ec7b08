import { hashKey } from '@tanstack/react-query';
import { ApiError, isAmbiguousWriteError } from '@/core/api/errors';
import type { MemberScope } from '@/core/data/member-keys';
import { ehRegistro } from '@/core/domain/registro';

type Registro = { readonly id: string };

/** Where a record that was sent will stand, and how it is known there. */
type Envio<T> = {
  /**
   * Reads the list in which the record will stand, past the cache: a read that was already under
   * way there may have begun before the write.
   */
  listar: () => Promise<readonly T[]>;
  /** Names that list, where a form may move its record to another one, as an entry's day does. */
  lista?: string;
  /** Does this record say what was sent? */
  igual: (registro: T) => boolean;
};

type Criacao<T extends Registro, Criado> = Envio<T> & {
  scope: MemberScope;
  /** Where the record goes and what is sent: by it a second press is known as the same wish. */
  pedido: readonly unknown[];
  criar: () => Promise<Criado>;
  /** For a form that stays open after a failure. */
  formulario?: {
    envios: EnviosDoFormulario<T>;
    /** Makes the record that an earlier press has sent into what the form says now. */
    corrigir?: (registro: T) => Promise<T>;
    /**
     * In its place, for records that can't be changed and must not stand there twice, such as money:
     * takes back what has arrived too much. Where a connection breaks off, the phone may send a request
     * again by itself, and then even a good answer doesn't say that there is only one.
     */
    anular?: (registro: T) => Promise<unknown>;
    /** Who has made a record: an equal one of somebody else has nothing to do with it. */
    autor?: (registro: T) => unknown;
  };
  /** Adds what `igual` doesn't look at to the record that an earlier press has sent. */
  completar?: (registro: T) => Promise<unknown>;
  /**
   * The list as the screen last read it. Without it the list is read before anything is sent; so
   * leave it out where two equal records are both meant, as with money.
   */
  conhecidos?: readonly T[];
};

type Pergunta = {
  /** What stood in each list before the first try that was sent there. */
  readonly antes: Map<string, ReadonlySet<string>>;
  /** A request went out, and nobody knows what became of it. */
  emDuvida: boolean;
  ultima: Promise<unknown>;
  /** When the last request went out. */
  enviadaEm: number;
};

/**
 * What a form has sent to create its record, for as long as it is open: whoever corrects something
 * after a lost answer and presses again still means the same record.
 */
export type EnviosDoFormulario<T> = {
  pergunta?: Pergunta;
  readonly enviados: Envio<T>[];
  /** What the list showed when the form was opened is known, and never what this form has sent. */
  vistos: ReadonlySet<string>;
};

/**
 * Made at each opening of a form, with the list as the screen shows it then: a first offering whose
 * reply was lost may stand in it by now, and the form is for a second, equal one.
 */
export const novosEnvios = <T>(lista: readonly Registro[] = []): EnviosDoFormulario<T> => ({
  enviados: [],
  vistos: new Set(lista.map(({ id }) => id)),
});

/**
 * For a form that makes one record after another, or learns only later what its list holds: at each press,
 * with the list as it shows then. While an earlier press is in doubt, its record may be among them.
 */
export function verAntesDeEnviar<T>(
  envios: EnviosDoFormulario<T>,
  lista: readonly Registro[],
): void {
  if (!envios.pergunta) envios.vistos = new Set(lista.map(({ id }) => id));
}

/**
 * The creates whose outcome is not known. They outlive the screen, and also the session: the person
 * who comes back and presses again means the same record.
 */
const abertas = new Map<string, Pergunta>();

/** After that an equal record is meant as a second one, such as next week's notice of the rehearsal. */
const MESMO_PEDIDO_MS = 30 * 60_000;

function perguntaAberta(chave: string): Pergunta {
  const aberta = abertas.get(chave);
  if (aberta && Date.now() - aberta.enviadaEm < MESMO_PEDIDO_MS) return aberta;
  return { antes: new Map(), emDuvida: false, ultima: Promise.resolve(), enviadaEm: Date.now() };
}

/**
 * Creates a record once, also where the reply is lost: a record that is new in the list and equal
 * in content is the one that was sent. While that can't be told, the next press looks again before
 * it sends anything, and sends nothing when it can't look.
 */
export const criarConferindo = <T extends Registro, Criado = T>(
  criacao: Criacao<T, Criado>,
): Promise<T | Criado> => naVez(criacao, (pergunta) => tentar(pergunta, criacao));

/** A write that can be looked for after it has failed: a screen asks once the line is back. */
export type Escrita<Feito> = {
  readonly gravar: () => Promise<Feito>;
  /** What has arrived all the same, if it did. Sends it no more. */
  readonly procurar: () => Promise<Feito | undefined>;
  /** The member has been told that what was found is done: an equal record is another one from now on. */
  readonly encerrar: () => void;
};

/** `criarConferindo`, and what is to be done where its outcome stays unknown. */
export function escritaDeCriacao<T extends Registro, Criado = T>(
  criacao: Criacao<T, Criado>,
): Escrita<T | Criado> {
  return {
    gravar: () => criarConferindo(criacao),
    procurar: () =>
      naVez(criacao, async (pergunta) => {
        const achado = pergunta.emDuvida ? await ficarComUm(pergunta, criacao) : undefined;
        if (achado) await criacao.completar?.(achado);
        return achado;
      }),
    encerrar: () => esquecer(perguntaDe(criacao), criacao.formulario?.envios),
  };
}

const chaveDe = ({ scope, pedido }: Pick<Criacao<Registro, unknown>, 'scope' | 'pedido'>) =>
  hashKey([scope.baseUrl, scope.userId, pedido]);

const perguntaDe = <T extends Registro>(criacao: Criacao<T, unknown>): Pergunta =>
  criacao.formulario?.envios.pergunta ?? perguntaAberta(chaveDe(criacao));

async function naVez<T extends Registro, Resultado>(
  criacao: Criacao<T, unknown>,
  fazer: (pergunta: Pergunta) => Promise<Resultado>,
): Promise<Resultado> {
  const { formulario } = criacao;
  const chave = chaveDe(criacao);
  const pergunta = perguntaDe(criacao);
  abertas.set(chave, pergunta);
  if (formulario) formulario.envios.pergunta = pergunta;

  // A press on a screen opened meanwhile waits for the one still under way.
  const vez = pergunta.ultima.then(() => fazer(pergunta));
  pergunta.ultima = vez.catch(() => {});
  try {
    return await vez;
  } finally {
    if (pergunta.emDuvida) abertas.set(chave, pergunta);
    else esquecer(pergunta, formulario?.envios);
  }
}

function esquecer<T>(pergunta: Pergunta, envios: EnviosDoFormulario<T> | undefined) {
  for (const [chave, aberta] of abertas) if (aberta === pergunta) abertas.delete(chave);
  if (!envios) return;
  envios.pergunta = undefined;
  envios.enviados.length = 0;
}

async function tentar<T extends Registro, Criado>(
  pergunta: Pergunta,
  criacao: Criacao<T, Criado>,
): Promise<T | Criado> {
  const { criar, listar, lista = '', igual, formulario, completar, conhecidos } = criacao;
  const { antes } = pergunta;
  const enviados = formulario?.envios.enviados ?? [];
  const resolvido = <R>(registro: R) => {
    pergunta.emDuvida = false;
    return registro;
  };

  if (antes.size > 0) {
    const { achado, outros } = await procurar(antes, criacao);
    await anularTodos(outros, formulario);
    if (achado) {
      await completar?.(achado);
      return resolvido(achado);
    }
    const [deAntes] = outros;
    if (deAntes && formulario?.corrigir) {
      enviados.push({ listar, lista, igual });
      return resolvido(await formulario.corrigir(deAntes));
    }
  }
  if (!antes.has(lista)) {
    antes.set(lista, new Set((conhecidos ?? (await listar())).map(({ id }) => id)));
  }

  const oQueChegou = (criado?: Criado) =>
    ficarComUm(pergunta, criacao, criado).catch(() => undefined);
  try {
    enviados.push({ listar, lista, igual });
    pergunta.enviadaEm = Date.now();
    const criado = await criar();
    if (formulario?.anular) await oQueChegou(criado);
    return resolvido(criado);
  } catch (erro) {
    const emDuvida = isAmbiguousWriteError(erro);
    pergunta.emDuvida ||= emDuvida;
    // Sent again by the phone itself, it may have been refused because it was there already.
    const achado = emDuvida || formulario?.anular ? await oQueChegou() : undefined;
    if (achado) return resolvido(achado);
    if (!emDuvida) enviados.pop();
    throw erro;
  }
}

const anularTodos = async <T extends Registro>(
  registros: readonly T[],
  formulario: Criacao<T, unknown>['formulario'],
) => {
  for (const registro of registros) await formulario?.anular?.(registro);
};

/** Looks what has arrived by now. */
async function ficarComUm<T extends Registro>(
  { antes }: Pergunta,
  criacao: Criacao<T, unknown>,
  criado?: unknown,
): Promise<T | undefined> {
  const { achado, outros } = await procurar(antes, criacao, criado);
  if (achado) await anularTodos(outros, criacao.formulario);
  return achado;
}

/**
 * What has come into the lists since the first try: the record that says what is sent now, and all else
 * that the form has sent.
 */
async function procurar<T extends Registro>(
  antes: Pergunta['antes'],
  { listar, lista, igual, formulario }: Criacao<T, unknown>,
  criado?: unknown,
): Promise<{ achado: T | undefined; outros: T[] }> {
  const lidas = new Map<string, readonly T[]>();
  const chegaram = new Set<T>();
  for (const envio of [{ listar, lista, igual }, ...(formulario?.envios.enviados ?? [])]) {
    const nome = envio.lista ?? '';
    const deAntes = antes.get(nome);
    // Nothing was sent there.
    if (!deAntes) continue;
    const lida = lidas.get(nome) ?? (await envio.listar());
    lidas.set(nome, lida);
    for (const registro of lida) {
      const { id } = registro;
      const novo = !deAntes.has(id) && !formulario?.envios.vistos.has(id);
      if (novo && envio.igual(registro)) chegaram.add(registro);
    }
  }

  const todos = [...chegaram];
  const idDoCriado = ehRegistro(criado) ? criado.id : undefined;
  const achado = todos.find(({ id }) => id === idDoCriado) ?? todos.find(igual);
  const deQuem = formulario?.autor;
  const meu = achado ?? todos[0];
  const outros = todos.filter(
    (registro) => registro !== achado && (!deQuem || !meu || deQuem(registro) === deQuem(meu)),
  );
  return { achado, outros };
}

/** What is gone or has changed may have been changed by an earlier press, whose reply was lost. */
const talvezJaFeito = (erro: unknown) =>
  erro instanceof ApiError && (erro.status === 404 || erro.status === 409);

type GravacaoConferida = {
  /**
   * "Gone" and "already done" are said of somebody else's doing, and are the answer: whoever takes a
   * child out that has left already must hear it.
   */
  recusaVale?: boolean;
};

/**
 * Changes something. Where the reply is lost, or says that there is nothing to change, what stands on the
 * server decides: `achar` reads it, past the cache, and gives it only if it says what was written.
 */
export async function gravarConferindo<T, A>(
  gravar: () => Promise<T>,
  achar: () => Promise<A | false | undefined>,
  { recusaVale = false }: GravacaoConferida = {},
): Promise<T | A> {
  try {
    return await gravar();
  } catch (erro) {
    const emDuvida = isAmbiguousWriteError(erro) || (!recusaVale && talvezJaFeito(erro));
    const achado = emDuvida && (await achar().catch(() => false as const));
    if (!achado) throw erro;
    return achado;
  }
}

/** `gravarConferindo`, and what is to be done where its outcome stays unknown. */
export const escritaDeMudanca = <T>(
  gravar: () => Promise<T>,
  achar: () => Promise<T | false | undefined>,
): Escrita<T> => ({
  gravar: () => gravarConferindo(gravar, achar),
  procurar: async () => (await achar()) || undefined,
  encerrar: () => {},
});
