import { asDtoList, type Dto, numero, textoCru, umRegistro } from '@/core/api/dto';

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
  /** Its name on the wire, where that isn't its own. */
  noFio?: string;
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

export type Registro<T> = ((dto: Dto) => T) & {
  /** These fields as they go over the wire. Texts lose the blanks around them. */
  linha: (valores: ParaEnviar<T>) => Record<string, unknown>;
};

/** The type of a record, from its description. */
export type Lido<R extends (dto: Dto) => unknown> = ReturnType<R>;

const comSublinhado = (campo: string) =>
  campo.replace(/[A-Z]/g, (letra) => `_${letra.toLowerCase()}`);

export function registro<C extends Campos>(campos: C): Registro<Simples<Valores<C>>> {
  const nomes = Object.entries(campos).map(
    ([campo, ler]) => [campo, ler.noFio ?? comSublinhado(campo), ler] as const,
  );
  const lerTudo = (dto: Dto) => {
    const lido: Record<string, unknown> = {};
    for (const [campo, nome, ler] of nomes) lido[campo] = ler(dto[nome]);
    return lido as Simples<Valores<C>>;
  };
  const linha = (valores: object) => {
    const saida: Record<string, unknown> = {};
    for (const [campo, nome, ler] of nomes) {
      const valor: unknown = Reflect.get(valores, campo);
      if (valor !== undefined) saida[nome] = escrito(valor, ler);
    }
    return saida;
  };
  return Object.assign(lerTudo, { linha });
}

function escrito(valor: unknown, ler: Leitor<unknown>): unknown {
  if (valor !== null && ler.linha) return ler.linha(valor as never);
  if (typeof valor !== 'string') return valor;
  // An empty text that would be read as missing is none.
  return valor.trim() || (ler('') === undefined ? null : '');
}

/** A field that has another name on the wire. */
export const de = <T>(noFio: string, ler: Leitor<T>): Leitor<T> =>
  Object.assign((valor: unknown) => ler(valor), { noFio, linha: ler.linha });

/** The records of a list; a missing one is empty. */
export const lista = <T>(item: Registro<T> | ((dto: Dto) => T)): Leitor<T[]> =>
  Object.assign((valor: unknown) => asDtoList(valor).map((dto) => item(dto)), {
    linha: 'linha' in item ? (itens: readonly T[]) => itens.map(item.linha) : undefined,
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
export const quanto = (valor: unknown): number => numero(valor) ?? 0;
export const sim = (valor: unknown): boolean => valor === true;
/** The day of a day or an instant, as it stands there. */
export const soODia = (valor: unknown): string => cru(valor).slice(0, 10);
