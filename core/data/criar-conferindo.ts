import { hashKey } from '@tanstack/react-query';
import { isAmbiguousWriteError, isPassing } from '@/core/api/errors';
import { type Escrita, Pergunta } from '@/core/data/escrita';
import type { MemberScope } from '@/core/data/member-keys';
import { ehRegistro } from '@/core/domain/registro';
import { repeatsWrites } from '@/platform/http';

/*
 * Creates a record once, also where the reply is lost and somebody presses again. What has come into the list
 * since the request went out decides what the next press does:
 *
 *     the list can't be read                                        nothing is sent
 *     nothing new                                                   it is sent, again perhaps
 *     one's own, as it is to be                                     that is it
 *     one's own, as the form said before                            it is corrected, or taken back and sent anew
 *     one that may be somebody else's, or the first of two equal    the person is asked
 *     anything else                                                 is left alone
 *
 * A form that is closed over a failure may have made its record all the same. Where that is money, the next form
 * tells of it before it sends anything.
 */

type Registro = { readonly id: string };

/** Where a record that is sent will stand, and how it is known there. */
type Lugar<T> = {
  /**
   * Reads the list in which the record will stand, past the cache: a read that was already under
   * way there may have begun before the write. `respondida`: the church has just said that it is there.
   */
  listar: (respondida: boolean) => Promise<readonly T[]>;
  /** Names that list, where a form may move its record to another one, as an entry's day does. */
  lista?: string;
  /** Does this record say what is sent? */
  igual: (registro: T) => boolean;
};

/** Who has made a record, and when, as far as the church says so. */
export type Autor = { quem?: string; quando?: string };

/** For what may be somebody else's and must neither be taken for one's own nor stand there twice. */
export type Autoria<T> = {
  de: (registro: T) => Autor | Promise<Autor>;
  /**
   * As the church calls this member there, and nobody else; `chamado`: as it has just done. Without such a
   * name the person is asked.
   */
  eu: (chamado?: string) => Promise<string | undefined>;
  /**
   * What to ask where an equal record isn't known as one's own, and what the button says that creates another.
   * `corrigido`: it says what the form did before, and nobody knows whose it is.
   */
  perguntar: (autor: Autor, registro: T, corrigido: boolean) => Questao;
  /** The book in which such records count together, whichever form makes them. */
  livro?: {
    id: string;
    /** What to ask where a form that was closed over a failure has made this one after all. */
    perguntar: (registro: T) => Promise<Questao>;
  };
};

type Questao = { texto: string; confirmar: string };

type Criacao<T extends Registro, Criado> = Lugar<T> & {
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
     * takes back what has arrived too much. Where a connection breaks off, the browser may send a request
     * again by itself, and then even a good answer doesn't say that there is only one. The phone never
     * does: what stands there beyond its requests was booked on another one.
     */
    anular?: (registro: T) => Promise<unknown>;
  };
  autoria?: Autoria<T>;
  /** Adds what `igual` doesn't look at to the record that an earlier press has sent. */
  completar?: (registro: T) => Promise<unknown>;
  /**
   * The list as the screen last read it. Without it the list is read before anything is sent; so
   * leave it out where two equal records are both meant, as with money.
   */
  conhecidos?: readonly T[];
};

/** A request that went out. */
type Ida = {
  /** What it held. */
  chave: string;
  lista: string;
  /** What stood in that list before. */
  antes: ReadonlySet<string>;
  /** So long ago that an equal record may be meant as a second one. */
  antiga?: boolean;
};

/** What was sent for one record, until it is known what became of it. */
type Procura = {
  readonly idas: Ida[];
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
  procura?: Procura;
  readonly lugares: Map<Ida, Lugar<T>>;
  /**
   * What the list showed when the form was opened is known, and never what this form has sent. Where nothing
   * must stand there twice, the person is asked all the same: few look at the list after a failure.
   */
  vistos: ReadonlySet<string>;
};

/**
 * Made at each opening of a form, with the list as the screen shows it then: a first offering whose
 * reply was lost may stand in it by now, and the form is for a second, equal one.
 */
export const novosEnvios = <T>(lista: readonly Registro[] = []): EnviosDoFormulario<T> => ({
  lugares: new Map(),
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
  if (!envios.procura) envios.vistos = new Set(lista.map(({ id }) => id));
}

/**
 * The creates whose outcome is not known. They outlive the screen, and also the session: the person
 * who comes back and presses again means the same record.
 */
const abertas = new Map<string, Procura>();

/**
 * After that an equal record is meant as a second one, such as next week's notice of the rehearsal. With what
 * must not stand there twice nobody can tell any more.
 */
const MESMO_PEDIDO_MS = 30 * 60_000;

const chaveDe = ({ scope, pedido }: Pick<Criacao<Registro, unknown>, 'scope' | 'pedido'>) =>
  hashKey([scope.baseUrl, scope.userId, pedido]);

/** The writes into each book go out one by one: what became of the last one is told before the next. */
const filas = new Map<string, Promise<unknown>>();

const livroDe = <T extends Registro>({ scope, autoria }: Criacao<T, unknown>) =>
  autoria?.livro && hashKey([scope.baseUrl, scope.userId, autoria.livro.id]);

/** What went into a book and was never answered: its form may have been closed since. */
const semResposta = new Map<Ida, SemResposta>();

type SemResposta = {
  livro: string;
  enviadaEm: number;
  /** Asks about the record that it has made, if it is there and counts. */
  perguntar: () => Promise<Pergunta | undefined>;
};

/** The member's own records in books that were told of: another request may have said the same. */
const contados = new Set<string>();

function ficouSemResposta<T extends Registro>(ida: Ida, criacao: Criacao<T, unknown>) {
  const { autoria, listar, igual } = criacao;
  const livro = livroDe(criacao);
  if (!autoria?.livro || !livro) return;
  const { de, eu, livro: doLivro } = autoria;
  const perguntar = async () => {
    for (const registro of await listar(false)) {
      const { id } = registro;
      if (contados.has(id) || ida.antes.has(id) || !igual(registro)) continue;
      const { quem } = await de(registro);
      const meuNome = quem && (await eu());
      if (meuNome && meuNome !== quem) continue;
      const { texto, confirmar } = await doLivro.perguntar(registro);
      return new Pergunta(texto, confirmar, () => {
        contados.add(id);
        semResposta.delete(ida);
      });
    }
    return undefined;
  };
  semResposta.set(ida, { livro, enviadaEm: Date.now(), perguntar });
}

/** Before anything goes into a book: what closed forms have left there without anybody being told. */
async function perguntarPelosEsquecidos<T extends Registro>(
  { idas }: Procura,
  criacao: Criacao<T, unknown>,
) {
  const livro = livroDe(criacao);
  const chave = chaveDe(criacao);
  const lugares = criacao.formulario?.envios.lugares;
  // What this form has sent itself it looks for itself.
  const olhadas = new Set(
    idas.filter((ida) => ida.chave === chave || lugares?.has(ida)).map((ida) => ida.chave),
  );
  for (const [ida, esquecida] of semResposta) {
    if (esquecida.livro !== livro || olhadas.has(ida.chave)) continue;
    olhadas.add(ida.chave);
    const antiga = Date.now() - esquecida.enviadaEm > MESMO_PEDIDO_MS;
    const pergunta = await esquecida.perguntar().catch((erro) => {
      // Whoever has left the ministry has no list any more.
      if (isPassing(erro) && !antiga) throw erro;
    });
    if (pergunta) throw pergunta;
    if (antiga) semResposta.delete(ida);
  }
}

function procuraDe<T extends Registro>(criacao: Criacao<T, unknown>): Procura {
  const doFormulario = criacao.formulario?.envios.procura;
  if (doFormulario) return doFormulario;
  const aberta = abertas.get(chaveDe(criacao));
  if (aberta && Date.now() - aberta.enviadaEm < MESMO_PEDIDO_MS) return aberta;
  if (aberta && criacao.formulario?.anular) {
    for (const ida of aberta.idas) ida.antiga = true;
    return aberta;
  }
  return { idas: [], emDuvida: false, ultima: Promise.resolve(), enviadaEm: Date.now() };
}

export function criarConferindo<T extends Registro, Criado = T>(
  criacao: Criacao<T, Criado>,
): Escrita<T | Criado> {
  let feito: T | Criado | undefined;
  return {
    gravar: async () => {
      feito = await naVez(criacao, (procura) => tentar(procura, criacao));
      return feito;
    },
    procurar: async () => {
      const achado = await naVez(criacao, async (procura) => {
        const chegado = procura.emDuvida ? await ficarComUm(procura, criacao) : undefined;
        if (chegado) await criacao.completar?.(chegado);
        return chegado;
      });
      feito = achado;
      return achado;
    },
    encerrar: () => {
      if (livroDe(criacao) && ehRegistro(feito)) contados.add(String(feito.id));
      esquecer(procuraDe(criacao), criacao);
    },
  };
}

async function naVez<T extends Registro, Resultado>(
  criacao: Criacao<T, unknown>,
  fazer: (procura: Procura) => Promise<Resultado>,
): Promise<Resultado> {
  const { formulario } = criacao;
  const chave = chaveDe(criacao);
  const procura = procuraDe(criacao);
  abertas.set(chave, procura);
  if (formulario) formulario.envios.procura = procura;

  // A press on a screen opened meanwhile waits for the one still under way.
  const livro = livroDe(criacao);
  const vez = Promise.all([procura.ultima, livro && filas.get(livro)]).then(() => fazer(procura));
  procura.ultima = vez.catch(() => {});
  if (livro) filas.set(livro, procura.ultima);
  try {
    return await vez;
  } finally {
    if (procura.emDuvida) abertas.set(chave, procura);
    else esquecer(procura, criacao);
  }
}

function esquecer<T extends Registro>(procura: Procura, { formulario }: Criacao<T, unknown>) {
  for (const [chave, aberta] of abertas) if (aberta === procura) abertas.delete(chave);
  for (const ida of procura.idas) semResposta.delete(ida);
  if (formulario?.envios.procura === procura) formulario.envios.procura = undefined;
}

async function tentar<T extends Registro, Criado>(
  procura: Procura,
  criacao: Criacao<T, Criado>,
): Promise<T | Criado> {
  const { criar, listar, lista = '', formulario, completar, conhecidos } = criacao;
  const { idas } = procura;
  const chave = chaveDe(criacao);
  const resolvido = <R>(registro: R) => {
    procura.emDuvida = false;
    return registro;
  };
  const lembrar = (ida: Ida) => {
    idas.push(ida);
    formulario?.envios.lugares.set(ida, criacao);
  };
  await perguntarPelosEsquecidos(procura, criacao);

  let lida = conhecidos;
  if (idas.length > 0) {
    const { feito, outros, duvidoso, lidas } = await oQueChegou(procura, criacao);
    if (!feito && duvidoso) throw aPergunta(duvidoso, procura, criacao);
    await anularTodos(outros, criacao);
    if (feito) {
      await completar?.(feito.registro);
      return resolvido(feito.registro);
    }
    // What arrives from here on is looked at once more after this request.
    lida ??= lidas.get(lista);
    const [deAntes] = outros;
    if (deAntes && formulario?.corrigir) {
      lembrar({ ...deAntes.ida, chave });
      return resolvido(await formulario.corrigir(deAntes.registro));
    }
  }

  const antes = new Set((lida ?? (await listar(false))).map(({ id }) => id));
  for (const ida of idas) if (ida.lista === lista) for (const id of ida.antes) antes.add(id);
  const ida: Ida = { chave, lista, antes };
  lembrar(ida);
  procura.enviadaEm = Date.now();
  const olhar = (criado?: Criado) => ficarComUm(procura, criacao, criado).catch(() => undefined);
  try {
    const criado = await criar();
    const achado = formulario?.anular && (await olhar(criado));
    // Some good replies are empty.
    return resolvido(criado === undefined && achado ? achado : criado);
  } catch (erro) {
    const emDuvida = isAmbiguousWriteError(erro);
    procura.emDuvida ||= emDuvida;
    // Sent again by the browser itself, it may have been refused because it was there already.
    const achado = emDuvida || formulario?.anular ? await olhar() : undefined;
    if (achado) return resolvido(achado);
    if (emDuvida) ficouSemResposta(ida, criacao);
    else idas.splice(idas.indexOf(ida), 1);
    throw erro;
  }
}

/** A record that has come since a request went out, and says what that held. */
type Chegado<T> = {
  registro: T;
  ida: Ida;
  /** It says what the form does now, and that has gone out. */
  comoAgora: boolean;
  autor?: Autor;
};

type Chegados<T> = {
  /** One's own, as it is to be. */
  feito?: Chegado<T>;
  /** One's own too: as the form said before, or there once too often. */
  outros: Chegado<T>[];
  /** Says what was sent, and may be somebody else's. */
  duvidoso?: Chegado<T>;
  /** The lists, by their names. */
  lidas: ReadonlyMap<string, readonly T[]>;
};

async function anularTodos<T extends Registro>(
  chegados: readonly Chegado<T>[],
  { formulario }: Criacao<T, unknown>,
) {
  for (const { registro } of chegados) await formulario?.anular?.(registro);
}

/** Looks what has arrived by now. */
async function ficarComUm<T extends Registro>(
  procura: Procura,
  criacao: Criacao<T, unknown>,
  criado?: unknown,
): Promise<T | undefined> {
  const { feito, outros } = await oQueChegou(procura, criacao, criado);
  if (feito) await anularTodos(outros, criacao);
  return feito?.registro;
}

function aPergunta<T extends Registro>(
  { registro, autor = {}, comoAgora }: Chegado<T>,
  { idas }: Procura,
  { autoria }: Criacao<T, unknown>,
) {
  const { texto = '', confirmar = '' } = autoria?.perguntar(autor, registro, !comoAgora) ?? {};
  return new Pergunta(texto, confirmar, () => {
    // Known from now on, and not what was sent.
    for (const ida of idas) ida.antes = new Set([...ida.antes, registro.id]);
  });
}

/** Fails where one of the lists can't be read. */
async function oQueChegou<T extends Registro>(
  { idas }: Procura,
  criacao: Criacao<T, unknown>,
  criado?: unknown,
): Promise<Chegados<T>> {
  const { autoria, formulario, lista = '' } = criacao;
  const vistos = formulario?.envios.vistos;
  const perguntaPeloVisto = autoria && formulario?.anular;
  const chave = chaveDe(criacao);
  const lidas = new Map<string, readonly T[]>();
  const novos = new Map<string, Chegado<T>>();
  for (const ida of idas) {
    const mesmoPedido = ida.chave === chave;
    const lugar = formulario?.envios.lugares.get(ida) ?? (mesmoPedido ? criacao : undefined);
    if (!lugar) continue;
    const { listar } = ida.lista === lista ? criacao : lugar;
    const lida = lidas.get(ida.lista) ?? (await listar(criado !== undefined));
    lidas.set(ida.lista, lida);
    for (const registro of lida) {
      const { id } = registro;
      if (ida.antes.has(id) || (vistos?.has(id) && !perguntaPeloVisto)) continue;
      if (autoria?.livro && contados.has(id)) continue;
      const comoAgora = mesmoPedido && criacao.igual(registro);
      if (comoAgora || (!novos.has(id) && lugar.igual(registro))) {
        novos.set(id, { registro, ida, comoAgora });
      }
    }
  }

  /** Each request has made one of them at most, unless it was repeated. */
  const demais = (meus: readonly Chegado<T>[], feito: Chegado<T> | undefined) =>
    meus
      .filter((meu) => meu !== feito)
      .slice(0, repeatsWrites ? undefined : idas.length - (feito ? 1 : 0));
  const doPedido = ehRegistro(criado) ? novos.get(String(criado.id)) : undefined;
  const outros = [...novos.values()].filter((novo) => novo !== doPedido);
  if (!autoria || outros.length === 0) {
    const feito = doPedido ?? outros.find(({ comoAgora }) => comoAgora);
    return { feito, outros: demais(outros, feito), lidas };
  }

  // The church's own answer says best how it calls this member.
  const eu = await autoria.eu(doPedido && (await autoria.de(doPedido.registro)).quem);
  const meus: Chegado<T>[] = [];
  let duvidoso: Chegado<T> | undefined;
  for (const novo of outros) {
    const autor = await autoria.de(novo.registro);
    const incerto = novo.ida.antiga || vistos?.has(novo.registro.id);
    if (autor.quem && autor.quem === eu && !incerto) meus.push(novo);
    // What the form no longer says, and somebody else has made, is nobody's business here.
    else if (!eu || !autor.quem || novo.comoAgora) duvidoso ??= { ...novo, autor };
  }
  const feito = doPedido ?? meus.find(({ comoAgora }) => comoAgora);
  return { feito, outros: demais(meus, feito), duvidoso, lidas };
}
