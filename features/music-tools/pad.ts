import { estadoDoPad, mudarEstadoDoPad } from '@/features/music-tools/pad-state';

const carregar = () => import('@/features/music-tools/pad/motor');
type Motor = ReturnType<typeof carregar>;

/** Comes with the first sound: the pad's state is read at every start of the app. */
let motor: Motor | undefined;

/** The state goes on as if the phone had done it; nobody is told that a sound failed. */
function mandar(ordem: (motor: Awaited<Motor>) => void): void {
  motor?.then(ordem).catch(() => {});
}

/** `seguindo` is the schedule to follow from song to song; without it the pad follows none. */
export function tocarPad(tom: number, { seguindo }: { seguindo?: string } = {}): void {
  mudarEstadoDoPad({ tom, tocando: true, seguindo });
  motor ??= carregar();
  motor.catch(() => {
    motor = undefined;
  });
  mandar(({ tocar }) => tocar(tom));
}

export function pararPad(): void {
  mudarEstadoDoPad({ tocando: false, seguindo: undefined });
  mandar(({ parar }) => parar());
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
  mandar(({ ajustarVolume }) => ajustarVolume());
}
