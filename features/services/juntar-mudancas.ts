type Itens<T> = ReadonlyMap<string, T>;

/** Each item under its name and how often that has come before: a service may hold a song twice. */
function porNome<T>(lista: readonly T[], nome: (item: T) => string): Itens<T> {
  const vezes = new Map<string, number>();
  return new Map(
    lista.map((item) => {
      const chave = nome(item);
      const vez = (vezes.get(chave) ?? 0) + 1;
      vezes.set(chave, vez);
      return [`${vez} ${chave}`, item];
    }),
  );
}

const mesmo = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

const ordemComum = <T>(de: Itens<T>, com: Itens<T>) => [...de.keys()].filter((c) => com.has(c));

/**
 * The list to save when somebody else has changed it since `antes`: it has what `deles` and `minha`
 * added, lacks what either took out, and where both changed the same item, mine stands.
 */
export function juntarMudancas<T>(
  { antes, deles, minha }: Record<'antes' | 'deles' | 'minha', readonly T[]>,
  nome: (item: T) => string,
): readonly T[] {
  if (mesmo(antes, deles)) return minha;
  const a = porNome(antes, nome);
  const d = porNome(deles, nome);
  const m = porNome(minha, nome);

  // Whoever moved items about gives the order.
  const mudeiAOrdem = !mesmo(ordemComum(m, a), ordemComum(a, m));
  const [tronco, outra] = mudeiAOrdem ? [m, d] : [d, m];
  const chaves = [...tronco.keys()].filter((chave) => outra.has(chave) || !a.has(chave));
  let lugar = 0;
  for (const chave of outra.keys()) {
    const aqui = chaves.indexOf(chave);
    if (aqui >= 0) lugar = aqui + 1;
    else if (!a.has(chave)) chaves.splice(lugar++, 0, chave);
  }
  return chaves.flatMap((chave) => {
    const meu = m.get(chave);
    const item = meu && !mesmo(meu, a.get(chave)) ? meu : (d.get(chave) ?? meu);
    return item ? [item] : [];
  });
}
