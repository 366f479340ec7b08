/** Heights of the rows that differ from the usual one, by the row's key. */
type Alturas = { comum: number; outras: ReadonlyMap<string, number> };

/** Before anything has been measured: about a row with two lines of text. */
export const SEM_MEDIDAS: Alturas = { comum: 0, outras: new Map() };
const PALPITE = 64;

/** The same row may come out a little different at another place, by rounding to whole pixels. */
const TOLERANCIA = 0.75;
export const diferem = (a: number, b: number) => Math.abs(a - b) > TOLERANCIA;

/**
 * Takes in the heights of the rows that are drawn; gives `antes` itself when they hold nothing new.
 * The usual height is settled by the first rows and stays: rows that have flown past unseen count
 * with it, and would push about what shows each time it changed.
 */
export function juntarAlturas(antes: Alturas, medidas: ReadonlyMap<string, number>): Alturas {
  if (medidas.size === 0) return antes;
  const comum = antes.comum || mediana([...medidas.values()]);
  const outras = new Map(antes.outras);
  let mudou = comum !== antes.comum;
  for (const [chave, altura] of medidas) {
    const sabida = outras.get(chave) ?? comum;
    if (!diferem(altura, sabida)) continue;
    mudou = true;
    if (diferem(altura, comum)) outras.set(chave, altura);
    else outras.delete(chave);
  }
  return mudou ? { comum, outras } : antes;
}

const mediana = (valores: number[]) =>
  valores.sort((a, b) => a - b)[Math.floor(valores.length / 2)] ?? 0;

/** Where each row begins, and at the end where one more would. */
export function calcularTopos(
  chaves: readonly string[],
  { comum, outras }: Alturas,
  intervalo: number,
): readonly number[] {
  const topos = [0];
  let topo = 0;
  for (const chave of chaves) {
    topo += (outras.get(chave) ?? (comum || PALPITE)) + intervalo;
    topos.push(topo);
  }
  return topos;
}

/** The row that covers `y`; the first or the last one when `y` lies outside. */
export function linhaEm(topos: readonly number[], y: number): number {
  let de = 0;
  let ate = Math.max(0, topos.length - 2);
  while (de < ate) {
    const meio = Math.ceil((de + ate) / 2);
    if ((topos[meio] ?? 0) <= y) de = meio;
    else ate = meio - 1;
  }
  return de;
}

/**
 * Which row each place shows, now that those from `de` to `ate` are wanted: a row that comes into
 * reach takes over the place of one that has left. Places never change their order, which would
 * cost more than what they show; when there are more than rows wanted, the rows that follow fill them.
 */
export function ocuparLugares(
  lugares: readonly number[],
  { de, ate, total }: { de: number; ate: number; total: number },
): readonly number[] {
  const quantos = Math.min(total, Math.max(lugares.length, ate - de + 1));
  const primeira = Math.max(0, Math.min(de, total - quantos));
  const faltam = new Set(Array.from({ length: quantos }, (_, i) => primeira + i));
  const mantidas = new Set(lugares.filter((linha) => faltam.delete(linha)));
  if (faltam.size === 0 && lugares.length === quantos) return lugares;

  const novas = [...faltam];
  const ocupados = lugares.flatMap((linha) => (mantidas.has(linha) ? linha : novas.splice(0, 1)));
  return [...ocupados, ...novas];
}
