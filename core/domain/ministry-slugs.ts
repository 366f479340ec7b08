type Ministerio = { id: string; nome: string };

const SLUG_PELO_ID: ReadonlyMap<string, string> = new Map([
  ['min-louvor', 'louvor'],
  ['min-jovens', 'jovens'],
  ['min-kids', 'kids-ministerio'],
  ['min-homens', 'homens'],
  ['min-mulheres', 'mulheres'],
  ['min-diaconia', 'diaconia'],
  ['min-evangelismo', 'evangelismo'],
]);

const ID_PELO_SLUG: ReadonlyMap<string, string> = new Map(
  Array.from(SLUG_PELO_ID, ([id, slug]) => [slug, id]),
);

/** In the order in which they are tried: "Mulheres do Louvor" is "mulheres". */
const PALAVRAS_DO_SLUG: ReadonlyMap<string, readonly string[]> = new Map([
  ['mulheres', ['mulheres']],
  ['louvor', ['louvor', 'música', 'som']],
  ['jovens', ['jovens', 'mocidade', 'adolescentes']],
  ['kids-ministerio', ['kids', 'criança', 'infantil']],
  ['homens', ['homens']],
  ['diaconia', ['diacon']],
  ['evangelismo', ['evangelis']],
]);

function nomeTemAlguma(nome: string, palavras: readonly string[]): boolean {
  const minusculo = nome.toLowerCase();
  return palavras.some((palavra) => minusculo.includes(palavra));
}

/**
 * The readable name of a ministry in addresses. Two ministries can share one: what opens a ministry
 * passes `enderecoDoMinisterio`.
 */
export function getMinisterioSlug({ id, nome }: Ministerio): string {
  const fixo = SLUG_PELO_ID.get(id);
  if (fixo) return fixo;
  for (const [slug, palavras] of PALAVRAS_DO_SLUG) {
    if (nomeTemAlguma(nome, palavras)) return slug;
  }
  return id;
}

export function isSafeMinistrySlug(valor: unknown): valor is string {
  if (typeof valor !== 'string') return false;
  const slug = valor.trim();
  return (
    slug !== '' &&
    slug.length <= 200 &&
    slug !== '.' &&
    !slug.includes('..') &&
    !/[/\\?#]/.test(slug)
  );
}

export function findMinisterioBySlug<M extends Ministerio>(
  ministerios: readonly M[],
  slug: unknown,
): M | undefined {
  if (!isSafeMinistrySlug(slug)) return undefined;
  const idFixo = ID_PELO_SLUG.get(slug);
  const palavras = PALAVRAS_DO_SLUG.get(slug);
  return (
    (idFixo && ministerios.find(({ id }) => id === idFixo)) ||
    ministerios.find(({ id }) => id === slug) ||
    (palavras && ministerios.find(({ nome }) => nomeTemAlguma(nome, palavras)))
  );
}

export const getMinistrySlug = getMinisterioSlug;
export const findMinistryBySlug = findMinisterioBySlug;

/**
 * What to pass as `slug` when opening a ministry: its slug only where that leads back to this very
 * ministry in the member's own list, else its id. Who has left "Louvor" would else come to the next
 * one whose name has a "som" in it.
 */
export function enderecoDoMinisterio(
  ministerio: Ministerio,
  lista: readonly Ministerio[] = [],
): string {
  const { id } = ministerio;
  const slug = getMinisterioSlug(ministerio);
  return findMinisterioBySlug(lista, slug)?.id === id ? slug : id;
}
