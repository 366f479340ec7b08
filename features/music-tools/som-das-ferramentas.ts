import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { appActivity, onAppActivity } from '@/platform/app-activity';
import { type LiveSoundContext, openSound } from '@/platform/sound';

/** Nearly every phone's own: at another one it would answer the finger later. */
export const TAXA = 48_000;
/** The longest sound of the metronome and the piano. */
const ATE_O_SILENCIO_MS = 3000;
/** A browser keeps who asks for sound before the first touch waiting until then. */
const PACIENCIA_MS = 500;

let contexto: Promise<LiveSoundContext> | undefined;
/** What it was told last, waking or sleeping, so that both keep their order. */
let ultimaOrdem: Promise<unknown> = Promise.resolve();
const usos = new Set<object>();
let sono: ReturnType<typeof setTimeout> | undefined;

/** The sound of the metronome and the piano once it runs, or nothing where there is none. */
export async function somLigado(): Promise<LiveSoundContext | undefined> {
  contexto ??= openSound(TAXA);
  const aberto = await contexto.catch(() => {
    contexto = undefined;
    return undefined;
  });
  if (!aberto) return undefined;
  await ultimaOrdem;
  if (aberto.state !== 'running') {
    const ligou = aberto.resume().catch(() => {});
    await Promise.race([ligou, new Promise((passou) => setTimeout(passou, PACIENCIA_MS))]);
  }
  return aberto.state === 'running' ? aberto : undefined;
}

async function dormir() {
  const aberto = await contexto;
  if (usos.size === 0) ultimaOrdem = aberto?.suspend().catch(() => {}) ?? ultimaOrdem;
}

/** Keeps the sound running, so that the next touch is heard at once, until what it returns is called. */
export function segurarSom(): () => void {
  const uso = {};
  usos.add(uso);
  clearTimeout(sono);
  somLigado();
  return () => {
    if (!usos.delete(uso) || usos.size > 0) return;
    // In the background the phone's timers stand still.
    if (appActivity() === 'background') dormir().catch(() => {});
    else sono = setTimeout(() => dormir().catch(() => {}), ATE_O_SILENCIO_MS);
  };
}

/** Keeps it running while the caller's screen is in front of the member. */
export function useSomAcordado(): void {
  useFocusEffect(
    useCallback(() => {
      let soltar = appActivity() === 'active' ? segurarSom() : () => {};
      const deixarDeOuvir = onAppActivity((estado) => {
        soltar();
        if (estado === 'active') soltar = segurarSom();
      });
      return () => {
        deixarDeOuvir();
        soltar();
      };
    }, []),
  );
}
