import { type LiveSoundContext, openSound } from '@/platform/sound';

/** Between two of its own ticks a clock stands still for some milliseconds. */
const PARADO_MS = 500;

const NOVO = { visto: 0, segundo: -1 };

const esperar = (ms: number) => new Promise<void>((passou) => setTimeout(passou, ms));

/**
 * A sound of its own, open only while it is needed. It isn't put to sleep in between: a phone whose way out
 * changes meanwhile, as by a cable or a call, never wakes that one again, or wakes it by itself.
 */
export function criarSom(taxa: number, paciencia = 500) {
  let aberto: Promise<LiveSoundContext> | undefined;
  /** When its own clock was last seen to have moved on, and where it stood then. */
  let relogio = NOVO;
  /** A phone has few good ways out, and the old one must leave its own before another opens. */
  let fechado: Promise<unknown> = Promise.resolve();

  /** One whose way out has broken off still says that it runs. */
  function corre({ state, currentTime }: LiveSoundContext): boolean {
    if (state !== 'running') return false;
    if (currentTime !== relogio.segundo) relogio = { visto: Date.now(), segundo: currentTime };
    return Date.now() - relogio.visto < PARADO_MS;
  }

  function fechar(): Promise<unknown> {
    const este = aberto;
    aberto = undefined;
    relogio = NOVO;
    if (este) {
      const fechou = este.then((contexto) => contexto.close()).catch(() => {});
      fechado = Promise.race([fechou, esperar(paciencia)]);
    }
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
    if (contexto && corre(contexto)) return contexto;
    if (contexto && contexto.state !== 'running') {
      const recusou = contexto.resume().then(
        () => false,
        () => true,
      );
      if (!(await Promise.race([recusou, esperar(paciencia)]))) {
        return contexto.state === 'running' ? contexto : undefined;
      }
    }
    // Somebody else who was refused may have opened another one already.
    if (aberto === este) fechar();
    return outraVez ? ligar(false) : undefined;
  }

  return { ligar: () => ligar(), fechar };
}
