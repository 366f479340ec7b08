import { estadoDoPad, mudarEstadoDoPad, PARADO } from '@/features/music-tools/pad-state';

/**
 * `seguindo` is the schedule to follow from song to song; without it the pad follows none. Nobody is told that a
 * sound failed.
 */
export function tocarPad(tom: number, { seguindo }: { seguindo?: string } = {}): void {
  mudarEstadoDoPad({ tom, tocando: true, pausado: undefined, seguindo });
  // Comes with the first sound, and does what the state says from then on.
  import('@/features/music-tools/pad/motor').catch(() => {});
}

export const pararPad = (): void => mudarEstadoDoPad(PARADO);

export function alternarPad(): void {
  const { tocando, tom } = estadoDoPad();
  if (tocando) pararPad();
  else tocarPad(tom);
}

export function escolherTomDoPad(tom: number): void {
  if (estadoDoPad().tocando) tocarPad(tom);
  else mudarEstadoDoPad({ tom, seguindo: undefined });
}

export const mudarVolumeDoPad = (volume: number): void =>
  mudarEstadoDoPad({ volume: Math.min(1, Math.max(0, volume)) });
