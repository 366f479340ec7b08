/** A phone sends as many requests at a time to one server; the others wait while their time runs. */
const DE_CADA_VEZ = 5;

/** Runs `fn` for each item, a few at a time, and ends with all of them. What failed comes back, in order. */
export async function poucasDeCadaVez<T>(
  itens: readonly T[],
  fn: (item: T) => Promise<unknown>,
): Promise<{ item: T; erro: unknown }[]> {
  const falhas = new Map<number, { item: T; erro: unknown }>();
  let proximo = 0;
  const trabalhar = async () => {
    while (proximo < itens.length) {
      const indice = proximo++;
      const item = itens[indice] as T;
      await fn(item).catch((erro) => falhas.set(indice, { item, erro }));
    }
  };
  await Promise.all(Array.from({ length: DE_CADA_VEZ }, trabalhar));
  return [...falhas].sort(([um], [outro]) => um - outro).map(([, falha]) => falha);
}
