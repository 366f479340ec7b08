import { estadoDoPad, mudarEstadoDoPad } from '@/features/music-tools/pad-state';

/** What makes the pad's sound comes with the first of it: the state is read at every start of the app. */
let motor: Promise<typeof import('@/features/music-tools/pad/motor')> | undefined;

/** `seguindo` is the schedule to follow from song to song; without it the pad follows none. */
export function tocarPad(tom: number, { seguindo }: { seguindo?: string } = {}): void {
  mudarEstadoDoPad({ tom, tocando: true, seguindo });
  motor ??= import('@/features/music-tools/pad/motor');
  motor.then(
    ({ tocar }) => tocar(tom),
    () => {
      motor = undefined;
    },
  );
}

export function pararPad(): void {
  mudarEstadoDoPad({ tocando: false, seguindo: undefined });
  motor?.then(
    ({ parar }) => parar(),
    () => {},
  );
}

export function alternarPad(): void {
  const { tocando, tom } = estadoDoPad();
  if (tocando) pararPad();
  else tocarPad(tom);
}

export function escolherTomDoPad(tom: number): void {
  if (estadoDoPad().tocando) tocarPad(tom);
  else mudarEstadoDoPad({ tom, seguindo: undefined });
}

export function mudarVolumeDoPad(volume: number): void {
  mudarEstadoDoPad({ volume: Math.min(1, Math.max(0, volume)) });
  motor?.then(
    ({ ajustarVolume }) => ajustarVolume(),
    () => {},
  );
}
