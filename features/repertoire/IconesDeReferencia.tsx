import Svg, { Path } from 'react-native-svg';
import type { Versao } from '@/core/data/repertoire';
import { referenciasPresentes } from '@/core/domain/song-links';
import { useCores } from '@/design/theme';
import { TIPOS_DE_REFERENCIA, type TipoDeReferencia } from '@/features/repertoire/filtros';

/**
 * A sheet of text, a guitar, headphones and a camera side by side, each 24 wide with 13 between.
 * As icons of their own they would cost a row of the song list more than all the rest of it.
 */
const TRACOS: Readonly<Record<TipoDeReferencia, string>> = {
  letra:
    'M6 22a2 2 0 0 1 -2 -2V4a2 2 0 0 1 2 -2h8a2.4 2.4 0 0 1 1.7 .71l3.59 3.59A2.4 2.4 0 0 1 20 8v12a2 2 0 0 1 -2 2zM14 2v5a1 1 0 0 0 1 1h5M10 9H8M16 13H8M16 17H8',
  cifra:
    'M48.9 12.1l4.51 -4.51M57.1 2.3a1 1 0 0 0 -1.4 0l-1.11 1.11A2 2 0 0 0 54 4.83v1.34a2 2 0 0 1 -.59 1.41A2 2 0 0 1 54.83 7h1.34a2 2 0 0 0 1.41 -.59L58.7 5.3a1 1 0 0 0 0 -1.4zM43 16l2 2M45.23 9.85A3 3 0 0 1 48 8a5 5 0 0 1 5 5a3 3 0 0 1 -1.85 2.77l-.92 .38A2 2 0 0 0 49 18a4 4 0 0 1 -4 4a6 6 0 0 1 -6 -6a4 4 0 0 1 4 -4a2 2 0 0 0 1.85 -1.23z',
  audio:
    'M77 14h3a2 2 0 0 1 2 2v3a2 2 0 0 1 -2 2H79a2 2 0 0 1 -2 -2v-7a9 9 0 0 1 18 0v7a2 2 0 0 1 -2 2h-1a2 2 0 0 1 -2 -2v-3a2 2 0 0 1 2 -2h3',
  video:
    'M127 13l5.22 3.48a.5 .5 0 0 0 .78 -.42V7.87a.5 .5 0 0 0 -.75 -.43L127 10.5M115 6h10a2 2 0 0 1 2 2v8a2 2 0 0 1 -2 2h-10a2 2 0 0 1 -2 -2v-8a2 2 0 0 1 2 -2z',
};

const LARGURA = 135;
const ALTURA = 24;
const TAMANHO = 13;

const semEncolher = { flexShrink: 0 };

/** Which links a version has; those that it lacks are paler. The row says it in words. */
export function IconesDeReferencia({ versao }: { versao?: Versao }) {
  const { textoSecundario } = useCores();
  const presentes = referenciasPresentes(versao);
  const tracos = (presente: boolean) =>
    TIPOS_DE_REFERENCIA.filter(({ id }) => presentes[id] === presente)
      .map(({ id }) => TRACOS[id])
      .join('');
  return (
    <Svg
      aria-hidden
      width={(LARGURA * TAMANHO) / ALTURA}
      height={TAMANHO}
      viewBox={`0 0 ${LARGURA} ${ALTURA}`}
      fill="none"
      stroke={textoSecundario}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      style={semEncolher}
    >
      <Path d={tracos(true)} />
      <Path d={tracos(false)} strokeOpacity={0.25} />
    </Svg>
  );
}
