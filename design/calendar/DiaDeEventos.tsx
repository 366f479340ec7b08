/*
 * Puts a day's events, passed as children, under a heading that pairs the name from rotuloDoDia
 * with the date, in a group labelled with the full date.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { rotuloDoDia } from '@/core/data/agenda';
import { diaPorExtenso } from '@/core/domain/datas';
import { useTextos } from '@/design/textos';

type DiaDeEventosProps = { dia: string; hoje: string; children: ReactNode };

/** The events of a day under its name. */
export function DiaDeEventos({ dia, hoje, children }: DiaDeEventosProps) {
  const { subtituloFolha, textoSecundario } = useTextos();
  // Serves twice: "Terça, 4 de março" labels the group whole, and the part after the comma, "4 de
  // março", stands beside the heading.
  const extenso = diaPorExtenso(dia);
  return (
    <View role="group" aria-label={extenso} style={estilos.dia}>
      <View style={estilos.cabecalho}>
        <Text role="heading" style={subtituloFolha}>
          {rotuloDoDia(dia, hoje)}
        </Text>
        <Text style={textoSecundario}>{extenso.split(', ')[1]}</Text>
      </View>
      {children}
    </View>
  );
}

const estilos = StyleSheet.create({
  dia: { gap: 10 },
  cabecalho: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
});
