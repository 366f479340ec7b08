export const BPM_MINIMO = 30;
export const BPM_MAXIMO = 300;
export const BPM_PADRAO = 120;

/** A tempo that the metronome can keep; the usual one for what is no number. */
export const limitarBpm = (bpm: number): number =>
  Number.isFinite(bpm) ? Math.min(BPM_MAXIMO, Math.max(BPM_MINIMO, Math.round(bpm))) : BPM_PADRAO;

const ANDAMENTOS: readonly [abaixoDe: number, nome: string][] = [
  [60, 'Lento'],
  [76, 'Adagio'],
  [108, 'Andante'],
  [120, 'Moderato'],
  [156, 'Allegro'],
  [176, 'Vivace'],
];

export function nomeDoAndamento(bpm: number): string {
  const limitado = limitarBpm(bpm);
  return ANDAMENTOS.find(([abaixoDe]) => limitado < abaixoDe)?.[1] ?? 'Presto';
}

const TOQUES_CONSIDERADOS = 6;
/** After a longer silence somebody taps another song. */
const TOQUE_ESQUECIDO_MS = 2000;

/** Milliseconds of the latest taps, oldest first. */
export type Toques = readonly number[];

export function registrarToque(toques: Toques, agora: number): Toques {
  const ultimo = toques.at(-1);
  const continua = ultimo !== undefined && agora - ultimo <= TOQUE_ESQUECIDO_MS;
  return [...(continua ? toques : []), agora].slice(-TOQUES_CONSIDERADOS);
}

/** Nothing until there are two taps. */
export function bpmDosToques(toques: Toques): number | undefined {
  const duracao = (toques.at(-1) ?? 0) - (toques[0] ?? 0);
  return duracao > 0 ? limitarBpm((60_000 * (toques.length - 1)) / duracao) : undefined;
}
