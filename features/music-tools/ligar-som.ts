import { type LiveSoundContext, openSound } from '@/platform/sound';

/**
 * A sound of its own that is opened when first needed, and rests in between. A browser keeps who asks
 * for it before the first touch waiting until then: nobody waits longer than `paciencia` milliseconds.
 */
export function criarSom(taxa: number, paciencia = 500) {
  let contexto: Promise<LiveSoundContext> | undefined;
  /** Resting and waking keep their order: on the phone the later one could be done first. */
  let descanso: Promise<unknown> = Promise.resolve();

  return {
    /** What sounds are made with, or nothing where none can be heard. */
    async ligar(): Promise<LiveSoundContext | undefined> {
      contexto ??= openSound(taxa);
      const aberto = await contexto.catch(() => {
        contexto = undefined;
        return undefined;
      });
      if (!aberto) return undefined;
      await descanso;
      if (aberto.state !== 'running') {
        const ligou = aberto.resume().catch(() => {});
        await Promise.race([ligou, new Promise((passou) => setTimeout(passou, paciencia))]);
      }
      return aberto.state === 'running' ? aberto : undefined;
    },
    /** Stands still where it is, and goes on from there. */
    async descansar(): Promise<void> {
      const aberto = await contexto?.catch(() => undefined);
      descanso = aberto?.suspend().catch(() => {}) ?? descanso;
      await descanso;
    },
  };
}
