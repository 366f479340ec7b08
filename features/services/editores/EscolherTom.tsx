/*
 * Shows the grid of keys with the chosen one picked out and the version's own key marked. Both
 * comparisons go through mesmoTom rather than ===, so two spellings of one key still match. The
 * component keeps no choice of its own: a tap goes to aoMudar and shows once valor comes back
 * changed.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mesmoTom } from '@/core/domain/musical-keys';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { GradeDeTons } from '@/features/repertoire/GradeDeTons';

type EscolherTomProps = {
  valor?: string;
  /**
   * Without it the legend below the grid is left out.
   */
  tomDaVersao?: string;
  aoMudar: (tom: string) => void;
};

/** The key in which a song is played at a service; C# is Db here. */
export function EscolherTom({ valor, tomDaVersao, aoMudar }: EscolherTomProps) {
  const { primaria } = useCores();
  const { ajudaDoCampo } = useTextos();
  return (
    <View style={{ gap: 14 }}>
      <GradeDeTons
        escolhido={(tom) => mesmoTom(tom, valor)}
        marcado={{ eEle: (tom) => mesmoTom(tom, tomDaVersao), rotulo: 'o da versão' }}
        aoEscolher={aoMudar}
      />
      {tomDaVersao ? (
        <View style={estilos.legenda}>
          <View style={[estilos.ponto, { backgroundColor: primaria }]} />
          <Text style={ajudaDoCampo}>O tom da versão ({tomDaVersao})</Text>
        </View>
      ) : null}
    </View>
  );
}

const estilos = StyleSheet.create({
  legenda: { flexDirection: 'row', alignItems: 'center', gap: 7 },
  ponto: { width: 5, height: 5, borderRadius: 2.5 },
});
