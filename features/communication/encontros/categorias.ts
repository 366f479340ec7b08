export const CATEGORIAS_DO_ENCONTRO = [
  { valor: 'culto', rotulo: 'Culto' },
  { valor: 'cafe', rotulo: 'Café' },
  { valor: 'retiro', rotulo: 'Retiro' },
  { valor: 'celula', rotulo: 'Célula' },
  { valor: 'curso', rotulo: 'Curso' },
] as const;

/** What a category is called; one that this version doesn't know stays as it was written. */
export function rotuloDaCategoria(categoria: string): string {
  const escrita = categoria.trim();
  const conhecida = escrita.toLowerCase();
  return CATEGORIAS_DO_ENCONTRO.find(({ valor }) => valor === conhecida)?.rotulo ?? escrita;
}
