/** One key of a keyboard that is 1 wide. */
export type Tecla = {
  /** The note, as MIDI counts them: 60 is C4. */
  readonly midi: number;
  readonly preta: boolean;
  readonly x: number;
  readonly largura: number;
};

/** How far down the black keys reach, in a keyboard that is 1 high. */
export const ALTURA_DA_PRETA = 0.6;
/** The width of a black key, in white ones. */
const LARGURA_DA_PRETA = 0.6;

const PRETAS: readonly number[] = [1, 3, 6, 8, 10];

export const ehPreta = (midi: number): boolean => PRETAS.includes(((midi % 12) + 12) % 12);

/** White keys first, so that the black ones come to lie over them. */
export function teclasDoTeclado(inicio: number, oitavas: number): Tecla[] {
  const notas = Array.from({ length: 12 * oitavas + 1 }, (_, i) => inicio + i);
  const brancas = notas.filter((midi) => !ehPreta(midi));
  const largura = 1 / brancas.length;
  const pretas = brancas.flatMap((midi, i) =>
    ehPreta(midi + 1) && notas.includes(midi + 1)
      ? [{ midi: midi + 1, x: (i + 1 - LARGURA_DA_PRETA / 2) * largura }]
      : [],
  );
  return [
    ...brancas.map((midi, i) => ({ midi, preta: false, x: i * largura, largura })),
    ...pretas.map((tecla) => ({ ...tecla, preta: true, largura: LARGURA_DA_PRETA * largura })),
  ];
}

/** The note under a point of a keyboard that is 1 wide and 1 high. */
export function teclaNoPonto(teclas: readonly Tecla[], x: number, y: number): number | undefined {
  if (!(x >= 0 && x <= 1 && y >= 0 && y <= 1)) return undefined;
  const preta =
    y <= ALTURA_DA_PRETA
      ? teclas.find((tecla) => tecla.preta && x >= tecla.x && x <= tecla.x + tecla.largura)
      : undefined;
  // The last white key ends at 1 but for a rounding error, and a finger may stand right there.
  const naBranca = (tecla: Tecla) =>
    !tecla.preta && x >= tecla.x && x < tecla.x + tecla.largura + 1e-9;
  return (preta ?? teclas.find(naBranca))?.midi;
}

/** Moves a keyboard so that all its notes lie between `de` and `ate`. */
export const limitarInicio = (inicio: number, oitavas: number, de: number, ate: number): number =>
  Math.min(ate - 12 * oitavas, Math.max(de, inicio));
