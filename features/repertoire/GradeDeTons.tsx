/*
 * Draws the major and the minor keys as two groups of radio buttons. It keeps no choice of its
 * own: for each key it asks the caller whether it is chosen and whether it is marked, and reports
 * a press through `aoEscolher`. The new choice shows once the caller renders it again with a
 * changed answer.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { TONS_MAIORES, TONS_MENORES } from '@/core/domain/musical-keys';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

const GRUPOS = [
  { titulo: 'Maiores', tons: TONS_MAIORES },
  { titulo: 'Menores', tons: TONS_MENORES },
];

type GradeDeTonsProps = {
  /**
   * Asked of every key in both groups, so having a single key chosen overall depends on the
   * caller's answer.
   */
  escolhido: (tom: string) => boolean;
  /** Keys that carry a dot, and what is said of them. */
  marcado?: { eEle: (tom: string) => boolean; rotulo: string };
  aoEscolher: (tom: string) => void;
};

/** All keys to choose one from. */
export function GradeDeTons({ escolhido, marcado, aoEscolher }: GradeDeTonsProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return GRUPOS.map(({ titulo, tons }) => (
    <View key={titulo} role="radiogroup" aria-label={titulo} style={estilos.grupo}>
      <Text style={estilos.titulo}>{titulo}</Text>
      <View style={estilos.tons}>
        {tons.map((tom) => {
          // Serves both ear and eye: with the label "original", G is spoken as "Tom G, original",
          // and any text here also draws the dot. The comma keeps it from being empty even if the
          // label is.
          const marca = marcado?.eEle(tom) ? `, ${marcado.rotulo}` : '';
          const ativo = escolhido(tom);
          // One function for the press and for `comEspaco`, so that both choose the same key.
          const escolher = () => aoEscolher(tom);
          return (
            <Pressable
              key={tom}
              role="radio"
              aria-label={`Tom ${tom}${marca}`}
              aria-checked={ativo}
              onPress={escolher}
              {...comEspaco(escolher)}
              style={({ pressed }) => [
                estilos.tom,
                ativo && estilos.ativo,
                pressed && estilos.pressionado,
              ]}
            >
              <Text
                maxFontSizeMultiplier={1.3}
                style={[estilos.texto, ativo && estilos.sobreAtivo]}
              >
                {tom}
              </Text>
              {marca !== '' && <View style={[estilos.ponto, ativo && estilos.pontoDoAtivo]} />}
            </Pressable>
          );
        })}
      </View>
    </View>
  ));
}

/**
 * Built through `porEsquema` and looked up by the current colour scheme on each render. The dot is
 * placed absolutely, so a marked key keeps its size and its name stays centred. Text and dot
 * change colour on a chosen key, whose background is filled with the selection colour.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    grupo: { gap: 8 },
    titulo: {
      fontFamily: theme.fonts.medium,
      fontSize: 13,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
    tons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
    tom: {
      minWidth: 48,
      minHeight: 44,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.controle,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    ativo: { borderColor: cores.selecao, backgroundColor: cores.selecao },
    pressionado: { opacity: 0.75 },
    texto: { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 19, color: cores.texto },
    sobreAtivo: { color: cores.sobreSelecao },
    ponto: {
      position: 'absolute',
      bottom: 5,
      width: 5,
      height: 5,
      borderRadius: 2.5,
      backgroundColor: cores.primaria,
    },
    pontoDoAtivo: { backgroundColor: cores.sobreSelecao },
  }),
);
