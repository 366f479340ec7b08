/*
 * Draws a wrapping row of small squares, one for each instalment and coloured by its situation,
 * and ends it with a count such as "2/5". The whole row is one accessible element whose label says
 * that count in words. Only 'paga' adds to it: with one instalment paid, one paid in part and
 * three to come, it reads "1/5".
 */
import { StyleSheet, Text, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { useTextos } from '@/design/textos';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';
import type { Parcela } from '@/features/finance/registros';

/** Somebody's instalments, one mark each. */
export function FaixaDeParcelas({ parcelas }: { parcelas: readonly Parcela[] }) {
  const marcas = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useTextos();
  const pagas = parcelas.filter(({ situacao }) => situacao === 'paga').length;
  return (
    <View
      accessible
      aria-label={`${pagas} de ${parcelas.length} parcelas pagas`}
      style={estilos.faixa}
    >
      {parcelas.map(({ numero, situacao }) => (
        <View key={numero} style={[estilos.marca, marcas[situacao]]} />
      ))}
      <Text style={textoSecundario}>{`${pagas}/${parcelas.length}`}</Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  faixa: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 5 },
  marca: { width: 16, height: 16, borderRadius: 5, borderWidth: 1, borderColor: 'transparent' },
});

/**
 * The keys are the values of situacao, by which each square looks up its style, so a new situation
 * needs an entry here.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    paga: { backgroundColor: cores.ok },
    parcial: { backgroundColor: corComOpacidade(cores.ok, 0.4), borderColor: cores.ok },
    aberta: {
      backgroundColor: corComOpacidade(cores.destrutivo, 0.15),
      borderColor: cores.destrutivo,
    },
    futura: { backgroundColor: cores.superficie2, borderColor: cores.linha },
  }),
);
