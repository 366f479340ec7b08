import { type LiveSoundContext, openSound } from '@/platform/sound';

const esperar = (ms: number) => new Promise<void>((passou) => setTimeout(passou, ms));

/**
 * A sound of its own, open only while it is needed. It isn't put to sleep in between: a phone whose way out
 * changes meanwhile, as by a cable or a call, never wakes that one again, or wakes it by itself.
 */
export function criarSom(taxa: number, paciencia = 500) {
  let aberto: Promise<LiveSoundContext> | undefined;
  /** A phone has few good ways out, and the old one must leave its own before another opens. */
  let fechado: Promise<unknown> = Promise.resolve();

  function fechar(): Promise<unknown> {
    const este = aberto;
    aberto = undefined;
    if (este) fechado = este.then((contexto) => contexto.close()).catch(() => {});
    return fechado;
  }

  /**
   * What sounds are made with, or nothing where none can be heard. A browser keeps who asks for it before the
   * first touch waiting until then: nobody waits longer than `paciencia` milliseconds.
   */
  async function ligar(outraVez = true): Promise<LiveSoundContext | undefined> {
    aberto ??= fechado.then(() => openSound(taxa));
    const este = aberto;
    const contexto = await este.catch(() => undefined);
    if (contexto?.state === 'running') return contexto;
    const recusou = contexto?.resume().then(
      () => false,
      () => true,
    );
    const falhou = !contexto || (await Promise.race([recusou, esperar(paciencia)]));
    if (contexto?.state === 'running') return contexto;
    if (!falhou) return undefined;
    // Somebody else who was refused may have opened another one already.
    if (aberto === este) fechar();
    return outraVez ? ligar(false) : undefined;
  }

  return { ligar: () => ligar(), fechar };
}
