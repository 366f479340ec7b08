import { type SoundBuffer, type SoundContext, type SoundSource, whenEnded } from '@/platform/sound';

/** From one key to the next. */
export const CRUZAMENTO_MS = 2000;
export const APAGAR_MS = 3000;
/** From silence. */
export const ACENDER_MS = 1500;

/** Straight lines that stand in for a curve: the phone breaks off where a curve is interrupted. */
const PASSOS = 16;

/** How loud what comes and what goes are, `x` of the way: together they are as loud as one. */
export function curvaDoCruzamento(x: number): { entra: number; sai: number } {
  const angulo = (Math.min(1, Math.max(0, x)) * Math.PI) / 2;
  return { entra: Math.sin(angulo), sai: Math.cos(angulo) };
}

type Voz = {
  readonly tom: number;
  readonly fonte: SoundSource;
  readonly ganho: ReturnType<SoundContext['createGain']>;
  /** How loud it is at a second of the sound's own clock. */
  nivel: (segundo: number) => number;
  /** The second in which it falls silent, once it goes. */
  fim: number;
};

const querida = ({ fim }: Voz) => fim === Number.POSITIVE_INFINITY;

/**
 * The pad's voices: the one in the wanted key, and those that still fade out. Each change is handed to
 * the phone whole, for with the screen off the script stands still.
 */
export function criarVozes(contexto: SoundContext, volume: number, aoCalar: () => void) {
  const saida = contexto.createGain();
  saida.gain.value = volume;
  saida.connect(contexto.destination);
  let vozes: readonly Voz[] = [];

  function agendar({ nivel, ganho: { gain } }: Voz, fim: number) {
    const agora = contexto.currentTime;
    gain.cancelScheduledValues(agora);
    gain.setValueAtTime(nivel(agora), agora);
    for (let passo = 1; passo <= PASSOS; passo += 1) {
      const segundo = agora + ((fim - agora) * passo) / PASSOS;
      gain.linearRampToValueAtTime(nivel(segundo), segundo);
    }
  }

  function soltar(voz: Voz) {
    if (!vozes.includes(voz)) return;
    vozes = vozes.filter((outra) => outra !== voz);
    voz.fonte.stop();
    voz.fonte.disconnect();
    voz.ganho.disconnect();
    if (vozes.length === 0) aoCalar();
  }

  /**
   * All that sounds fades as one, and what was on its way in or out goes on with that meanwhile: so a
   * change of key that interrupts another is as loud as any.
   */
  function apagar(ms: number) {
    const agora = contexto.currentTime;
    for (const voz of vozes) {
      const { nivel } = voz;
      voz.nivel = (segundo) =>
        nivel(segundo) * curvaDoCruzamento(((segundo - agora) * 1000) / ms).sai;
      voz.fim = Math.min(voz.fim, agora + ms / 1000);
      agendar(voz, voz.fim);
      voz.fonte.stop(voz.fim);
    }
  }

  return {
    emSilencio: () => vozes.length === 0,

    /** The key that sounds, and not only fades out. */
    tom: () => vozes.find(querida)?.tom,

    tocar(tom: number, som: SoundBuffer) {
      const ms = vozes.length > 0 ? CRUZAMENTO_MS : ACENDER_MS;
      apagar(CRUZAMENTO_MS);
      const agora = contexto.currentTime;
      const voz: Voz = {
        tom,
        fonte: contexto.createBufferSource(),
        ganho: contexto.createGain(),
        nivel: (segundo) => curvaDoCruzamento(((segundo - agora) * 1000) / ms).entra,
        fim: Number.POSITIVE_INFINITY,
      };
      agendar(voz, agora + ms / 1000);
      voz.ganho.connect(saida);
      voz.fonte.buffer = som;
      voz.fonte.loop = true;
      voz.fonte.connect(voz.ganho);
      whenEnded(voz.fonte, () => soltar(voz));
      voz.fonte.start();
      vozes = [...vozes, voz];
    },

    parar() {
      const atual = vozes.find(querida);
      if (atual) {
        // One that was still coming in gets no louder any more.
        const nivel = atual.nivel(contexto.currentTime);
        atual.nivel = () => nivel;
      }
      apagar(APAGAR_MS);
    },

    ajustarVolume(novo: number) {
      const agora = contexto.currentTime;
      saida.gain.cancelScheduledValues(agora);
      saida.gain.setValueAtTime(saida.gain.value, agora);
      // A jump would crackle under the finger.
      saida.gain.linearRampToValueAtTime(novo, agora + 0.05);
    },
  };
}
