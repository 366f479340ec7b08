/*
 * Draws a button for each option and marks the one whose value equals `valor`. It keeps no choice
 * of its own: a press hands that option's value to `aoMudar`, and the mark moves once the caller
 * passes the new `valor` back.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import type { EscolhaDeVistaProps } from '@/design/kit/AlternarVista';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/** A row of filters that scrolls sideways. */
export function FiltrosEmPilula<T>({
  valor,
  opcoes,
  aoMudar,
  rotulo,
  style,
}: EscolhaDeVistaProps<T>) {
  const estilos = porTema[useEsquemaDeCor()];
  // `style` stands first, so a caller can add to the row but its own -16 side margin wins.
  return (
    <View role="group" aria-label={rotulo} style={[style, estilos.faixa]}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={estilos.rolagem}
        contentContainerStyle={estilos.pilulas}
      >
        {opcoes.map((opcao) => {
          // Strict equality: where `T` is an object, `valor` must be the very one in `opcoes`, as
          // an equal copy marks nothing.
          const ativa = opcao.valor === valor;
          // The key is the value as text, so the options must differ as text too: 1 and '1' would
          // clash.
          return (
            <Pressable
              key={String(opcao.valor)}
              role="button"
              aria-label={opcao.rotulo}
              {...selecionado(ativa)}
              onPress={() => aoMudar(opcao.valor)}
              style={({ pressed }) => [estilos.area, pressed && estilos.pressionada]}
            >
              <View style={[estilos.pilula, ativa && estilos.ativa]}>
                <Text style={[estilos.texto, ativa && estilos.textoDaAtiva]}>{opcao.rotulo}</Text>
              </View>
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

/**
 * The -4 margins take back the 8 points that the touch area adds, and the row still takes up 36.
 * The chosen pill keeps a border, transparent, so that it doesn't change size.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    // Pages and cards have 16 points of margin; the row runs on to their edge.
    faixa: { flexGrow: 0, flexShrink: 0, marginHorizontal: -16 },
    // 44 points to touch around the 36 that show, without moving what stands around the row.
    rolagem: { flexGrow: 0, marginVertical: -4 },
    area: { paddingVertical: 4, borderRadius: raios.pilula },
    pilulas: { gap: 6, paddingHorizontal: 16 },
    pilula: {
      minHeight: 36,
      justifyContent: 'center',
      paddingHorizontal: 14,
      borderRadius: raios.pilula,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    ativa: { borderColor: 'transparent', backgroundColor: cores.selecao },
    pressionada: { opacity: 0.75 },
    texto: { fontFamily: theme.fonts.semibold, fontSize: 13, color: cores.texto },
    textoDaAtiva: { color: cores.sobreSelecao },
  }),
);
