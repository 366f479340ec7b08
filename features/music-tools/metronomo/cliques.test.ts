/*
 * Runs the metronome against rendered sound and checks on which sample each click falls. ouvir
 * renders some seconds, calls the given steps at their times and returns the samples that aren't
 * silent, as pairs of position and height. The tests work out the same pairs by arithmetic from
 * the first click heard, so a drift of a single sample in five minutes fails them.
 */
import {
  type Cliques,
  iniciarCliques,
  type Marcacao,
  type SomDosCliques,
} from '@/features/music-tools/metronomo/cliques';
import { COMPASSOS, type Compasso } from '@/features/music-tools/metronomo/compasso';
import { renderSound } from '@/platform/test-sound';

/** 6000 samples a second: at the tempos below every click falls on one of them. */
const TAXA = 6000;

const compasso = (id: string) => COMPASSOS.find((um) => um.id === id) as Compasso;
const marca = (id: string, bpm: number, acentos = [0]): Marcacao => ({
  compasso: compasso(id),
  bpm,
  acentos,
});

/** Where something is heard, in samples; an accented click is the only one as high as 1. */
async function ouvir(
  segundos: number,
  passos: readonly (readonly [number, (cliques: Cliques) => void])[],
  inicial: Marcacao,
) {
  let cliques: Cliques | undefined;
  // One sample of sound and then silence, so that each click leaves a single pair. With 300
  // samples a buffer is shorter than the least interval here, which is 400.
  const som = (contexto: SomDosCliques['contexto'], altura: number) => {
    const um = contexto.createBuffer(1, 0.05 * TAXA, TAXA);
    um.copyToChannel(new Float32Array([altura]), 0);
    return um;
  };
  const ouvido = await renderSound(segundos, TAXA, [
    [
      0,
      (contexto) => {
        const sons = { clique: som(contexto, 0.5), acento: som(contexto, 1) };
        cliques = iniciarCliques({ contexto, ...sons }, inicial);
      },
    ],
    ...passos.map(([segundo, passo]) => [segundo, () => passo(cliques as Cliques)] as const),
  ]);
  return [...ouvido.entries()].filter(([, valor]) => valor !== 0);
}

test('five minutes end on the sample where they should', async () => {
  const ouvidos = await ouvir(300, [], marca('6/8', 300));
  const [inicio = 0] = ouvidos[0] ?? [];
  expect(inicio / TAXA).toBeLessThan(0.06);
  // 300 bpm in 6/8 are 900 clicks a minute or 15 a second: 6000 / 15 = 400 samples apart, and 4500
  // in five minutes.
  expect(ouvidos).toEqual(
    Array.from({ length: 4500 }, (_, n) => [inicio + 400 * n, n % 6 === 0 ? 1 : 0.5]),
  );
});

test('each change begins with the next click, which keeps its time and its count', async () => {
  const ouvidos = await ouvir(
    300,
    [
      // Three at once: only the last is heard.
      [1.2, (cliques) => cliques.mudar(marca('4/4', 30))],
      [1.2, (cliques) => cliques.mudar(marca('4/4', 300, [1]))],
      [1.2, (cliques) => cliques.mudar(marca('4/4', 60, [0, 3]))],
      [5.2, (cliques) => cliques.mudar(marca('3/4', 100, []))],
      [10, (cliques) => cliques.mudar(marca('6/8', 100))],
      [299, (cliques) => cliques.parar()],
    ],
    marca('4/4', 120),
  );
  const [inicio = 0] = ouvidos[0] ?? [];
  const esperados: [number, number][] = [];
  let quadro = inicio;
  // Adds what one stretch should sound like. The length of esperados serves as the running count,
  // which a change of bar doesn't set back to 0.
  const trecho = (cliques: number, intervalo: number, tempos: number, acentos: number[]) => {
    for (let n = 0; n < cliques; n += 1) {
      esperados.push([quadro, acentos.includes(esperados.length % tempos) ? 1 : 0.5]);
      quadro += intervalo;
    }
  };
  // With the first click near 0.03 s, the third falls at 1.03 s. The change at 1.2 s holds from
  // 1.53 s, at count 3, which [0, 3] accents.
  trecho(3, 3000, 4, [0]);
  trecho(4, 6000, 4, [0, 3]);
  trecho(8, 3600, 3, []);
  // Clicks 0.2 s apart from about 10.33 s on: the 1444th falls at 298.93 s, and the stop at 299 s
  // lets no other begin.
  trecho(1444, 1200, 6, [0]);
  expect(ouvidos).toEqual(esperados);
});
