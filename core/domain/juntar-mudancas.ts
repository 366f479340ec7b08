import { comparar } from '@/core/domain/comparar';
import { ehRegistro } from '@/core/domain/registro';

/** What something was, what others have made of it, and what this leader has. */
export type Mudancas<T> = Record<'antes' | 'deles' | 'minha', T>;

/** The fields of a record in one order: who has read it and who has put it together may differ in that. */
const emOrdem = (_campo: string, valor: unknown) =>
  ehRegistro(valor)
    ? Object.fromEntries(Object.entries(valor).sort(([a], [b]) => comparar(a, b)))
    : valor;

/** Whether both say the same. A field that is missing and one that is undefined do. */
export const mesmo = (a: unknown, b: unknown) =>
  a === b || JSON.stringify(a, emOrdem) === JSON.stringify(b, emOrdem);

const semOrdem = (campo: string, valor: unknown) =>
  Array.isArray(valor)
    ? valor.map((item) => JSON.stringify(item, emOrdem)).sort(comparar)
    : emOrdem(campo, valor);

/** Whether both say the same but for the order of their lists. */
export const mesmosItens = (a: unknown, b: unknown) =>
  JSON.stringify(a, semOrdem) === JSON.stringify(b, semOrdem);

/** For the fields in which both changes can stand together. */
type Partes<T> = { readonly [C in keyof T]?: (mudancas: Mudancas<T[C]>) => T[C] };

/** Each field as it was changed here, and otherwise as it stands now. */
export function juntarCampos<T extends object>(
  { antes, deles, minha }: Mudancas<T>,
  partes: Partes<T> = {},
): T {
  const junto = { ...deles, ...minha };
  for (const campo in junto) {
    const mudancas = { antes: antes[campo], deles: deles[campo], minha: minha[campo] };
    const juntar = partes[campo] ?? minhaOuDeles;
    junto[campo] = juntar(mudancas);
  }
  return junto;
}

/** For one value: mine where I have changed it. */
export const minhaOuDeles = <T>({ antes, deles, minha }: Mudancas<T>) =>
  mesmo(minha, antes) ? deles : minha;

/** How an item is known again in another leader's list. */
export type Marcas<T> = {
  id: (item: T) => string;
  /** For items that somebody has made anew: their ids differ, and they are meant as the same. */
  nome?: (item: T) => string;
  /** What both have added in the same place: theirs first, as for a list that people only add to. */
  minhaDepois?: true;
  /** What becomes of an item that both have. Without it, mine stands where both have changed it. */
  juntar?: (mudancas: Mudancas<T>) => T;
  /** What becomes of one that both have added. Without it, mine stands. */
  somar?: (meu: T, dele: T) => T;
};

/** All that either of them says, and mine where both do. */
export function somarCampos<T extends object>(meu: T, dele: T): T {
  const junto = { ...dele, ...meu };
  for (const campo in junto) junto[campo] = meu[campo] ?? dele[campo];
  return junto;
}

type Itens<T> = ReadonlyMap<string, T>;

const semOs = <T>(itens: Itens<T>, outros: Itens<T>): Itens<T> =>
  new Map([...itens].filter(([chave]) => !outros.has(chave)));

/**
 * The list's items under the keys that the known ones have; the others under new keys. Each known one is
 * found once: a service may hold a song twice.
 */
function reconhecer<T>(
  lista: readonly T[],
  grupos: readonly Itens<T>[],
  { id, nome = id }: Marcas<T>,
): Itens<T> {
  const chaves = new Map<number, string>();
  for (const conhecidos of grupos) {
    const achados = new Set<string>();
    for (const marca of [id, nome]) {
      const livres = new Map<string, string[]>();
      for (const [chave, item] of conhecidos) {
        if (achados.has(chave)) continue;
        livres.set(marca(item), [...(livres.get(marca(item)) ?? []), chave]);
      }
      lista.forEach((item, i) => {
        const chave = chaves.has(i) ? undefined : livres.get(marca(item))?.shift();
        if (chave === undefined) return;
        chaves.set(i, chave);
        achados.add(chave);
      });
    }
  }
  const novo = grupos.length;
  return new Map(lista.map((item, i) => [chaves.get(i) ?? `${novo}.${i}`, item]));
}

const ordemComum = <T>(de: Itens<T>, com: Itens<T>) => [...de.keys()].filter((c) => com.has(c));

/**
 * The list to save when somebody else has changed it since `antes`: it has what `deles` and `minha`
 * added, lacks what either took out, and where both changed the same item, mine stands.
 */
export function juntarListas<T>(
  { antes, deles, minha }: Mudancas<readonly T[]>,
  marcas: Marcas<T>,
): T[] {
  if (mesmo(antes, deles)) return [...minha];
  if (mesmo(deles, minha)) return [...deles];
  const a: Itens<T> = new Map(antes.map((item, i) => [`0.${i}`, item]));
  const d = reconhecer(deles, [a], marcas);
  const m = reconhecer(minha, [a, semOs(d, a)], marcas);

  /** Taken out by whoever lacks it, unless the other one has made it anew. */
  const saiu = (chave: string, item: T, outra: Itens<T>) => {
    const antigo = a.get(chave);
    return antigo !== undefined && !outra.has(chave) && marcas.id(antigo) === marcas.id(item);
  };
  // Whoever moved items about gives the order.
  const mudeiAOrdem = !mesmo(ordemComum(m, a), ordemComum(a, m));
  const [tronco, outra] = mudeiAOrdem ? [m, d] : [d, m];
  const chaves = [...tronco].flatMap(([chave, item]) => (saiu(chave, item, outra) ? [] : chave));
  let lugar = 0;
  for (const [chave, item] of outra) {
    const aqui = chaves.indexOf(chave);
    if (aqui >= 0) lugar = aqui + 1;
    else if (!saiu(chave, item, tronco)) {
      while (marcas.minhaDepois && lugar < chaves.length && !a.has(chaves[lugar] ?? '')) lugar++;
      chaves.splice(lugar++, 0, chave);
    }
  }
  const { juntar = minhaOuDeles, somar } = marcas;
  return chaves.flatMap((chave) => {
    const [dele, meu] = [d.get(chave), m.get(chave)];
    if (dele === undefined || meu === undefined) return dele ?? meu ?? [];
    const antigo = a.get(chave);
    if (antigo === undefined && somar) return [somar(meu, dele)];
    return [juntar({ antes: antigo ?? dele, deles: dele, minha: meu })];
  });
}
