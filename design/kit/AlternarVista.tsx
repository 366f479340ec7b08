/*
 * Draws a row of options in a rounded track, with the current one raised. It holds no state:
 * `valor` comes from the caller, a press reports the option's value through `aoMudar`, and the
 * highlight moves once the caller passes the new value back.
 */
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { coresDoSegmento } from '@/design/colors';
import type { OpcaoDeEscolha } from '@/design/kit/OpcaoDeEscolha';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/**
 * Values are compared with `===` and turned into text for keys, so objects must keep their
 * identity and no two options may read the same as text.
 */
export type EscolhaDeVistaProps<T> = {
  valor: T;
  opcoes: readonly OpcaoDeEscolha<T>[];
  /** Also for the option that is already chosen. */
  aoMudar: (valor: T) => void;
  /** Spoken name of the whole group. */
  rotulo: string;
  /**
   * Applied after the track's own style, so it wins where both set the same thing.
   */
  style?: StyleProp<ViewStyle>;
};

/** A small switch of how a screen shows its content, such as list or month. For tabs: `Segmentos`. */
export function AlternarVista<T>({
  valor,
  opcoes,
  aoMudar,
  rotulo,
  style,
}: EscolhaDeVistaProps<T>) {
  // `porTema` is declared further down, which works because it is read at render, after the module
  // has loaded.
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View role="group" aria-label={rotulo} style={[estilos.trilho, style]}>
      {opcoes.map((opcao) => {
        // A `valor` that matches no option leaves none highlighted.
        const ativa = opcao.valor === valor;
        return (
          <Pressable
            key={String(opcao.valor)}
            role="button"
            aria-label={opcao.rotulo}
            {...selecionado(ativa)}
            onPress={() => aoMudar(opcao.valor)}
            style={({ pressed }) => [estilos.area, pressed && estilos.pressionada]}
          >
            <View style={[estilos.opcao, ativa && estilos.ativa]}>
              {opcao.icone}
              <Text
                numberOfLines={1}
                maxFontSizeMultiplier={1.4}
                style={[estilos.texto, ativa && estilos.textoDaAtiva]}
              >
                {opcao.rotulo}
              </Text>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The styles are built once per colour scheme and not on each render.
 */
const porTema = porEsquema(({ cores }) => {
  const segmento = coresDoSegmento(cores);
  // The area's padding of 5 above and below turns 34 into 44, and its margin of -5 takes the same
  // amount back from the layout. The track therefore measures 40, 34 plus its padding of 3 on both
  // sides, until larger text makes an option grow.
  return StyleSheet.create({
    trilho: {
      flexDirection: 'row',
      alignSelf: 'flex-start',
      maxWidth: '100%',
      padding: 3,
      borderRadius: 11,
      backgroundColor: segmento.trilho,
    },
    // 44 points to touch around the 34 that show.
    area: { flexShrink: 1, marginVertical: -5, paddingVertical: 5, borderRadius: 11 },
    opcao: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      minHeight: 34,
      paddingHorizontal: 12,
      borderRadius: raios.pequeno,
    },
    ativa: {
      backgroundColor: segmento.ativo,
      ...segmento.sombra,
      shadowRadius: 8,
      shadowOffset: { width: 0, height: 2 },
      elevation: 2,
    },
    pressionada: { opacity: 0.75 },
    texto: {
      flexShrink: 1,
      fontFamily: theme.fonts.semibold,
      fontSize: 12.5,
      color: cores.textoSecundario,
    },
    textoDaAtiva: { color: cores.texto },
  });
});
