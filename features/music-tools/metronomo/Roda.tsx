/*
 * Turns a sideways drag into tempos. The touch down notes its place and the tempo, each move works
 * out a tempo from the whole way gone since, and aoMudar hears of it only when it differs from the
 * last. The new bpm comes back as a prop and renumbers the ticks, while desvio shifts them by less
 * than one beat.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { triggerSelectionHaptic } from '@/design/haptic';
import { porEsquema, raios, useEsquemaDeCor } from '@/design/theme';
import { limitarBpm } from '@/features/music-tools/metronomo/andamento';
import { useUmDedo } from '@/features/music-tools/um-dedo';
import { TouchSurface } from '@/platform/touch-surface';

/** How far a finger goes for one beat a minute. */
const PONTOS_POR_BPM = 7;
const RISCOS = 25;
/**
 * 12 for 25 ticks: at 120 they run from 108 to 132, with the tempo in the middle. RISCOS has to
 * stay odd for that.
 */
const MEIO = (RISCOS - 1) / 2;

type RodaProps = { bpm: number; aoMudar: (bpm: number) => void };

/** A dial to drag sideways. Who can't see it has the buttons beside it, and the figure above. */
export function Roda({ bpm, aoMudar }: RodaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const [desvio, setDesvio] = useState(0);
  /** Where the finger came down, with which tempo, and the tempo that it has come to. */
  const arrasto = useRef({ x: 0, de: bpm, ate: bpm });

  const toques = useUmDedo({
    aoEncostar: ({ pageX }) => {
      arrasto.current = { x: pageX, de: bpm, ate: bpm };
    },
    aoMover: ({ pageX }) => {
      const { x, de, ate } = arrasto.current;
      const percurso = pageX - x;
      // The remainder keeps its sign: -10 points shift the ticks by -3.
      setDesvio(percurso % PONTOS_POR_BPM);
      // Counted from de and not from ate, so that rounding doesn't add up: 24 points from 120 are
      // round(3.43) = 3 beats, thus 123.
      const novo = limitarBpm(de + Math.round(percurso / PONTOS_POR_BPM));
      // Holds at the limits too: at 300 a longer drag to the right brings neither haptic nor call.
      if (novo === ate) return;
      // Kept in the ref, since another move may come before the new bpm is rendered.
      arrasto.current.ate = novo;
      triggerSelectionHaptic();
      aoMudar(novo);
    },
    // Only the shift goes back; the tempo stays as last reported.
    aoSoltar: () => setDesvio(0),
  });
  return (
    <TouchSurface aria-hidden testID="metronomo-roda" style={estilos.roda} {...toques}>
      <View style={[estilos.riscos, { transform: [{ translateX: desvio }] }]}>
        {Array.from({ length: RISCOS }, (_, i) => bpm - MEIO + i).map((valor, i) => (
          <View
            key={valor}
            style={[
              estilos.risco,
              { left: `${(100 * i) / (RISCOS - 1)}%` },
              valor % 10 === 0 && estilos.dezena,
            ]}
          />
        ))}
      </View>
      <View style={estilos.agulha} />
    </TouchSurface>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    roda: {
      flex: 1,
      height: 56,
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie2,
    },
    riscos: { ...StyleSheet.absoluteFill, flexDirection: 'row', alignItems: 'center' },
    risco: {
      position: 'absolute',
      width: 1.5,
      height: 14,
      marginLeft: -0.5,
      backgroundColor: cores.textoSecundario,
      opacity: 0.5,
    },
    dezena: { height: 26, backgroundColor: cores.texto, opacity: 1 },
    agulha: { width: 3, height: 40, borderRadius: 1.5, backgroundColor: cores.primaria },
  }),
);
