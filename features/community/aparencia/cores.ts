/** What a ministry may choose from, in the order of the grid. */
export const CORES_DO_MINISTERIO = [
  { nome: 'Magenta', valor: '#b0579c' },
  { nome: 'Azul', valor: '#2989c8' },
  { nome: 'Azul-escuro', valor: '#106fb1' },
  { nome: 'Verde', valor: '#15803d' },
  { nome: 'Âmbar', valor: '#b45309' },
  { nome: 'Roxo', valor: '#7c3aed' },
  { nome: 'Vermelho', valor: '#be123c' },
  { nome: 'Turquesa', valor: '#0f766e' },
  { nome: 'Laranja', valor: '#cc7a26' },
  { nome: 'Violeta', valor: '#7a5ccc' },
  { nome: 'Rosa', valor: '#c36fad' },
  { nome: 'Verde-mata', valor: '#2f8a73' },
  { nome: 'Azul-claro', valor: '#3b82c4' },
] as const;

export const mesmaCor = (a: string, b: string): boolean => a.toLowerCase() === b.toLowerCase();

/** "#rrggbb" and nothing else; the church takes no other. */
export const corValida = (cor: string): boolean => /^#[\da-f]{6}$/i.test(cor);

/** What the grid begins with. */
export const corInicial = (cor: string): string =>
  corValida(cor) ? cor : CORES_DO_MINISTERIO[0].valor;

export const nomeDaCor = (cor: string): string | undefined =>
  CORES_DO_MINISTERIO.find(({ valor }) => mesmaCor(valor, cor))?.nome;
