/*
 * Draws the key to the marks: a filled dot with its letter for each status, then an empty, dashed
 * dot for the marks that were set automatically. Statuses, letters, names and colours come from
 * the same tables as the buttons in each person's row, so the key follows when those change.
 */
import { StyleSheet, Text, View } from 'react-native';
import { textoSobreCor } from '@/design/colors';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';
import { corDoStatus } from '@/features/team/lista-de-presenca/cores';
import {
  LETRA,
  NOME_DO_STATUS,
  STATUS_DA_PRESENCA,
} from '@/features/team/lista-de-presenca/regras';

/** What letters and dashes mean; each mark says it in words to who doesn't see them. */
export function Legenda() {
  const cores = useCores();
  const { textoSecundario } = useTextos();
  return (
    <View aria-hidden style={estilos.legenda}>
      {STATUS_DA_PRESENCA.map((status) => {
        // The letter's colour is worked out from the dot's own, so a change of palette carries the
        // letter with it.
        const cor = corDoStatus(cores)[status];
        return (
          <View key={status} style={estilos.item}>
            <View style={[estilos.ponto, { backgroundColor: cor }]}>
              <Text
                maxFontSizeMultiplier={1}
                style={[estilos.letra, { color: textoSobreCor(cor) }]}
              >
                {LETRA[status]}
              </Text>
            </View>
            <Text style={textoSecundario}>{NOME_DO_STATUS[status].toLowerCase()}</Text>
          </View>
        );
      })}
      <View style={estilos.item}>
        <View style={[estilos.ponto, estilos.tracejado, { borderColor: cores.textoSecundario }]} />
        <Text style={textoSecundario}>automática</Text>
      </View>
    </View>
  );
}

/**
 * A radius of 10 on a side of 20 makes ponto a circle. Its size is fixed, which is why the letter
 * inside has a font multiplier of 1: larger system letters would not fit.
 */
const estilos = StyleSheet.create({
  legenda: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 6 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  ponto: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
  },
  letra: { fontFamily: theme.fonts.bold, fontSize: 11, lineHeight: 15 },
  tracejado: { borderWidth: 1.5, borderStyle: 'dashed' },
});
