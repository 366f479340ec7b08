export type PadState = { tom: number; tocando: boolean; volume: number; seguindo?: boolean };

// No screen can start a pad yet, so the state never changes.
const PARADO: PadState = { tom: 0, tocando: false, volume: 1 };

export function usePad(): PadState {
  return PARADO;
}

/** The room that the pad bar takes above the tab bar: its 60 points and a gap of 8. */
export function espacoDaBarraDoPad(tocando: boolean): number {
  return tocando ? 68 : 0;
}
