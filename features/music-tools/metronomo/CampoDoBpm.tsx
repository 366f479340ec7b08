import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextInput as TextInputType,
  type TextStyle,
  useWindowDimensions,
} from 'react-native';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';
import { BPM_MAXIMO, BPM_MINIMO, limitarBpm } from '@/features/music-tools/metronomo/andamento';
import { TextInput } from '@/platform/text-input';

/** The figure is large enough for most eyes, and leaves little room beside it. */
export const LIMITE_DA_LETRA = 1.3;

type CampoDoBpmProps = {
  bpm: number;
  aoMudar: (bpm: number) => void;
  /** Somebody begins to type, or has done so. */
  aoEditar: (editando: boolean) => void;
  style?: StyleProp<TextStyle>;
  testID?: string;
  /** Takes over what is still being typed, and says which tempo holds then. */
  ref?: Ref<{ concluir: () => number }>;
};

export function CampoDoBpm({ bpm, aoMudar, aoEditar, style, testID, ref }: CampoDoBpmProps) {
  const estilos = porTema[useEsquemaDeCor()];
  /** Nothing while nobody types. */
  const [digitado, setDigitado] = useState<string | null>(null);
  const campo = useRef<TextInputType>(null);
  // A browser's field is as wide as a word, whatever stands in it.
  const { fontScale } = useWindowDimensions();

  function concluir(): number {
    const lido = Number(digitado);
    setDigitado(null);
    aoEditar(false);
    if (!(lido > 0)) return bpm;
    const novo = limitarBpm(lido);
    aoMudar(novo);
    return novo;
  }
  useImperativeHandle(ref, () => ({
    concluir() {
      const novo = concluir();
      campo.current?.blur();
      return novo;
    },
  }));

  return (
    <TextInput
      ref={campo}
      testID={testID}
      aria-label="Batidas por minuto"
      accessibilityHint={`Toque para digitar o andamento, de ${BPM_MINIMO} a ${BPM_MAXIMO}`}
      value={digitado ?? String(bpm)}
      onFocus={() => {
        setDigitado(String(bpm));
        aoEditar(true);
      }}
      onChangeText={(texto) => setDigitado(texto.replace(/\D/g, '').slice(0, 3))}
      onBlur={concluir}
      selectTextOnFocus
      maxFontSizeMultiplier={LIMITE_DA_LETRA}
      keyboardType="number-pad"
      returnKeyType="done"
      style={[
        estilos.campo,
        { width: 84 * Math.min(fontScale, LIMITE_DA_LETRA) },
        digitado !== null && estilos.emEdicao,
        style,
      ]}
    />
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    campo: {
      minHeight: 44,
      padding: 0,
      borderBottomWidth: 2,
      borderBottomColor: cores.linha,
      color: cores.texto,
    },
    emEdicao: { borderBottomColor: cores.selecao },
  }),
);
