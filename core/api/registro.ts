import { asDtoList, type Dto, numero, texto, textoCru, textos, umRegistro } from '@/core/api/dto';
import { mesmo } from '@/core/domain/juntar-mudancas';

/*
 * What a record looks like, told once: its type, how it is read and how it goes out come of it.
 *
 *     export const turma = registro({ id: cru, nome: cru, faixaMin: quanto, sala: texto });
 *     export type Turma = Lido<typeof turma>;
 *     turma(dto);                  // { id, nome, faixaMin, sala? }
 *     turma.linha({ faixaMin: 3 }) // { faixa_min: 3 }
 *
 * A field stands under its own name with underscores on the wire, or else under that of `de`. One whose
 * reader may give nothing is optional.
 */

type Leitor<T> = ((valor: unknown) => T) & {
  /** Its names on the wire, where that isn't its own. */
  noFio?: readonly string[];
  /** For what doesn't go out as it stands. */
  linha?: (valor: never) => unknown;
};

type Campos = Readonly<Record<string, Leitor<unknown>>>;

type Opcionais<C extends Campos> = {
  [K in keyof C]: undefined extends ReturnType<C[K]> ? K : never;
}[keyof C];

type Valores<C extends Campos> = {
  [K in keyof C as K extends Opcionais<C> ? never : K]: ReturnType<C[K]>;
} & { [K in keyof C as K extends Opcionais<C> ? K : never]?: ReturnType<C[K]> };

type Simples<T> = { [K in keyof T]: T[K] };

/** What is to go out: null empties a field, and what is left out stays as it is. */
type ParaEnviar<T> = { readonly [K in keyof T]?: T[K] | null };

type NoFormulario<T> = {
  [K in keyof T]-?: undefined extends T[K] ? Exclude<T[K], undefined> | '' : T[K];
};

export type Registro<T> = ((dto: Dto) => T) & {
  /** These fields as they go over the wire. Texts lose the blanks around them. */
  linha: (valores: ParaEnviar<T>) => Record<string, unknown>;
  /** The whole record, for what replaces it: null stands for what is missing. */
  inteira: (registro: ParaEnviar<T>) => Record<string, unknown>;
  /** What `fica` says otherwise than `era`: what somebody else writes into the other fields meanwhile stays. */
  diferenca: (fica: T, era: T) => Record<string, unknown>;
  /** The record with what somebody has written into it, as it will come back from the church. */
  com: (antes: T, escrito: ParaEnviar<T>) => T;
  /** The record as a form holds it: an empty text stands for what is missing. */
  noFormulario: (registro: T) => NoFormulario<T>;
};

/** The type of a record, from its description. */
export type Lido<R extends (dto: Dto) => unknown> = ReturnType<R>;

const comSublinhado = (campo: string) =>
  campo.replace(/[A-Z]/g, (letra) => `_${letra.toLowerCase()}`);

export function registro<C extends Campos>(campos: C): Registro<Simples<Valores<C>>> {
  const nomes = Object.entries(campos).map(([campo, ler]) => {
    const [nome = '', ...outros] = ler.noFio ?? [comSublinhado(campo)];
    return { campo, nome, outros: outros.length > 0 && outros, ler };
  });
  const lerTudo = (dto: Dto) => {
    const lido: Record<string, unknown> = {};
    for (const { campo, nome, outros, ler } of nomes) {
      let valor = dto[nome];
      // Most have one name, and a repertoire has twenty thousand fields: the phone's engine feels each loop.
      if (outros) for (const outro of outros) if (valor == null || valor === '') valor = dto[outro];
      lido[campo] = ler(valor);
    }
    return lido as Simples<Valores<C>>;
  };
  const linha = (valores: object) => {
    const saida: Record<string, unknown> = {};
    for (const { campo, nome, ler } of nomes) {
      const valor: unknown = Reflect.get(valores, campo);
      if (valor !== undefined) saida[nome] = escrito(valor, ler);
    }
    return saida;
  };
  const diferenca = (fica: object, era: object) => {
    const mudados = nomes.flatMap(({ campo }) => {
      const valor: unknown = Reflect.get(fica, campo);
      return mesmo(valor, Reflect.get(era, campo)) ? [] : [[campo, valor ?? null]];
    });
    return linha(Object.fromEntries(mudados));
  };
  const com = (antes: object, escrito: object) => lerTudo(linha({ ...antes, ...escrito }));
  // Not before it is needed: a record may refuse to be read without what it can't do without.
  const nada = () =>
    Object.fromEntries(
      nomes.flatMap(({ nome, ler }) => (ler(undefined) === undefined ? [[nome, null]] : [])),
    );
  const inteira = (valores: object) => ({ ...nada(), ...linha(valores) });
  const noFormulario = (valores: object) =>
    Object.fromEntries(
      nomes.map(({ campo }) => [campo, Reflect.get(valores, campo) ?? '']),
    ) as NoFormulario<Simples<Valores<C>>>;
  return Object.assign(lerTudo, { linha, inteira, diferenca, com, noFormulario });
}

function escrito(valor: unknown, ler: Leitor<unknown>): unknown {
  if (valor !== null && ler.linha) return ler.linha(valor as never);
  if (typeof valor !== 'string') return valor;
  // An empty text that would be read as missing is none.
  return valor.trim() || (ler('') === undefined ? null : '');
}

/** A field that has another name on the wire, or several: then the first that says something counts. */
export const de = <T>(noFio: string | readonly string[], ler: Leitor<T>): Leitor<T> =>
  Object.assign((valor: unknown) => ler(valor), { noFio: [noFio].flat(), linha: ler.linha });

/** For what names something: it goes out as it came, with its blanks. */
export const comoVeio = <T>(ler: Leitor<T>): Leitor<T> =>
  Object.assign((valor: unknown) => ler(valor), { linha: (valor: unknown) => valor });

/** The records of a list; a missing one is empty. */
export const lista = <T>(item: Registro<T> | ((dto: Dto) => T)): Leitor<T[]> =>
  Object.assign((valor: unknown) => asDtoList(valor).map((dto) => item(dto)), {
    // A list goes out in place of the one that stood there, and so does each record in it.
    linha: 'inteira' in item ? (itens: readonly T[]) => itens.map(item.inteira) : undefined,
  });

/** A record within a record, where it may be missing. */
export const talvez =
  <T>(item: (dto: Dto) => T): Leitor<T | undefined> =>
  (valor) =>
    valor ? item(umRegistro(valor)) : undefined;

/** One of these words; the last one stands for all that this version doesn't know. */
export const umDe =
  <const V extends readonly [string, ...string[]]>(...valores: V): Leitor<V[number]> =>
  (valor) =>
    valores.find((um) => um === valor) ?? (valores.at(-1) as V[number]);

/** What the church always sends; nothing, should it be missing. */
export const cru = (valor: unknown): string => textoCru(valor) ?? '';
/** A text as it was sent; an empty one is none. */
export const dito = (valor: unknown): string | undefined => textoCru(valor) || undefined;
/** A text that is never missing. */
export const textoOu =
  (padrao: string) =>
  (valor: unknown): string =>
    texto(valor) ?? padrao;
export const quanto = (valor: unknown): number => numero(valor) ?? 0;
export const sim = (valor: unknown): boolean => valor === true;
/** For servers that say yes in more than one way. */
export const verdadeiro = (valor: unknown): boolean => Boolean(valor);
/** The texts of a list that say something; empty where there is none. */
export const listaDeTextos = (valor: unknown): string[] =>
  Array.isArray(valor) ? textos(valor) : [];
/** The day of a day or an instant, as it stands there. */
export const soODia = (valor: unknown): string => cru(valor).slice(0, 10);
