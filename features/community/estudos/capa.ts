import { corSegura } from '@/design/colors';

type Ponto = { x: number; y: number };

type Capa =
  | {
      tipo: 'degrade';
      degrade: { colors: [string, string, ...string[]]; start: Ponto; end: Ponto };
    }
  | { tipo: 'cor'; cor: string }
  | { tipo: 'imagem'; caminho: string };

const DEGRADE = /^linear-gradient\(\s*(?:(-?\d+)deg)?/i;
const COR = /#(?:[\da-f]{6}|[\da-f]{3})\b/gi;
const SO_UMA_COR = /^#(?:[\da-f]{6}|[\da-f]{3})$/i;
const ANGULO = 135;

/** What the text that the church keeps for a cover stands for. */
export function lerCapa(capa: string): Capa {
  const texto = capa.trim();
  const inicio = DEGRADE.exec(texto);
  const [primeira, segunda, ...outras] = inicio ? (texto.match(COR) ?? []) : [];
  if (inicio && primeira && segunda) {
    // As the web counts: 90 runs from left to right, 180 downwards.
    const theta = ((Number(inicio[1] ?? ANGULO) - 90) * Math.PI) / 180;
    const [x, y] = [Math.cos(theta) / 2, Math.sin(theta) / 2];
    return {
      tipo: 'degrade',
      degrade: {
        colors: [corSegura(primeira), corSegura(segunda), ...outras.map((cor) => corSegura(cor))],
        start: { x: 0.5 - x, y: 0.5 - y },
        end: { x: 0.5 + x, y: 0.5 + y },
      },
    };
  }
  return SO_UMA_COR.test(texto) ? { tipo: 'cor', cor: texto } : { tipo: 'imagem', caminho: texto };
}
