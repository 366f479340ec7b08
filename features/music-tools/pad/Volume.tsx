/*
 * Draws a slider between two icons and turns the finger's place on it into a fraction of the
 * track. It keeps no value of its own: the number comes in through `valor`, touches and steps go
 * out through `aoMudar`, and bar and knob move once the owner hands the new value back.
 */
import { useRef } from 'react';
import { type NativeTouchEvent, StyleSheet, View } from 'react-native';
import { Volume1, Volume2 } from '@/design/icons';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';
import { useUmDedo } from '@/features/music-tools/um-dedo';
import { adjustable } from '@/platform/adjustable';
import { placeOf } from '@/platform/place-of';
import { TouchSurface } from '@/platform/touch-surface';

type VolumeProps = {
  /** 0 to 1 */
  valor: number;
  /** Dragged past an end, the slider names a value beyond it. */
  aoMudar: (valor: number) => void;
};

export function Volume({ valor, aoMudar }: VolumeProps) {
  const { estilos, tinta } = porTema[useEsquemaDeCor()];
  const trilho = useRef<View>(null);
  // Whole percent, shared by the spoken value, the bar and the knob: 0.456 shows as 46%.
  const agora = Math.round(valor * 100);

  // The track is measured anew at each touch. If it starts at 40 and is 200 wide, a finger at 140
  // gives 0.5 and one at 260 gives 1.1, which goes out as it is.
  function seguir({ pageX }: NativeTouchEvent) {
    if (!trilho.current) return;
    const { x, width } = placeOf(trilho.current);
    // Before it has a width, the division would give no usable number.
    if (width > 0) aoMudar((pageX - x) / width);
  }
  const toques = useUmDedo({ aoEncostar: seguir, aoMover: seguir });
  return (
    <View style={estilos.fila}>
      <Volume1 size={20} color={tinta} />
      <TouchSurface
        role="slider"
        aria-label="Volume do pad"
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={agora}
        aria-valuetext={`${agora}%`}
        {...adjustable({
          more: 'Aumentar',
          less: 'Diminuir',
          // Like a drag, a step may pass the end: from 0.95, one step up asks for 1.05.
          onStep: (sentido) => aoMudar(valor + sentido / 10),
        })}
        {...toques}
        style={estilos.toque}
      >
        <View ref={trilho} style={estilos.trilho}>
          <View style={[estilos.cheio, { width: `${agora}%` }]} />
          <View style={[estilos.botao, { left: `${agora}%` }]} />
        </View>
      </TouchSurface>
      <Volume2 size={20} color={tinta} />
    </View>
  );
}

/**
 * The knob is 22 high on a track of 6: `top` -8 brings both middles to 3, and `marginLeft` -11
 * sets its centre on the percentage.
 */
const porTema = porEsquema(({ cores }) => ({
  tinta: cores.textoSecundario,
  estilos: StyleSheet.create({
    fila: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
    toque: { flex: 1, height: 44, justifyContent: 'center' },
    trilho: { height: 6, borderRadius: 3, backgroundColor: cores.linha },
    cheio: { height: 6, borderRadius: 3, backgroundColor: cores.selecao },
    botao: {
      position: 'absolute',
      top: -8,
      width: 22,
      height: 22,
      marginLeft: -11,
      borderRadius: 11,
      borderWidth: 2,
      borderColor: cores.superficie,
      backgroundColor: cores.texto,
    },
  }),
}));
