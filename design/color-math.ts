const HEXADECIMAL = /^#(?:[0-9a-f]{3}|[0-9a-f]{6})$/;

export const limitar = (valor: number, maximo: number) => Math.min(Math.max(valor, 0), maximo);

/** "#rgb" or "#rrggbb" as "#rrggbb" in lower case; null for anything else. */
export function corCanonica(cor: string | null | undefined): string | null {
  const texto = (cor ?? '').trim().toLowerCase();
  if (!HEXADECIMAL.test(texto)) return null;
  return texto.length === 4 ? texto.replace(/[^#]/g, '$&$&') : texto;
}

/** Red, green and blue of a "#rrggbb", each 0 to 255. */
export function canaisDe(cor: string): [number, number, number] {
  const valor = Number.parseInt(cor.slice(1), 16);
  return [(valor >> 16) & 255, (valor >> 8) & 255, valor & 255];
}

/** `peso` parts of `a` over the rest of `b`, both "#rrggbb". */
export function misturar(a: string, peso: number, b: string): string {
  const p = limitar(peso, 1);
  const [r, g, azul] = canaisDe(a);
  const [r2, g2, azul2] = canaisDe(b);
  const canais = [r * p + r2 * (1 - p), g * p + g2 * (1 - p), azul * p + azul2 * (1 - p)];
  return `#${canais.map((c) => Math.round(c).toString(16).padStart(2, '0')).join('')}`;
}
