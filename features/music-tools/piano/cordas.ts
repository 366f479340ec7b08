import type { SoundBuffer, SoundContext, SoundSource } from '@/platform/sound';

/** A cheap phone crackles when more of them sound at once. */
const VOZES = 8;

/** What sounds on a piano: a note that is struck again begins anew, and the others ring on. */
export function criarCordas() {
  /** The last notes, oldest first; some may have died away. */
  let ultimas: readonly { nota: number; fonte: SoundSource; contexto: SoundContext }[] = [];

  function deixarSo(ficam: typeof ultimas) {
    for (const corda of ultimas) if (!ficam.includes(corda)) corda.fonte.stop();
    ultimas = ficam;
  }
  return {
    bater(contexto: SoundContext, nota: number, som: SoundBuffer) {
      const fonte = contexto.createBufferSource();
      fonte.buffer = som;
      fonte.connect(contexto.destination);
      // Those of a sound that was closed since went with it.
      ultimas = ultimas.filter((corda) => corda.contexto === contexto);
      deixarSo(ultimas.filter((corda) => corda.nota !== nota).slice(1 - VOZES));
      fonte.start();
      ultimas = [...ultimas, { nota, fonte, contexto }];
    },
    calar: () => deixarSo([]),
  };
}
