import { useRef } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import type { CultoDaPresenca } from '@/core/data/checkin/presence';
import { diaComFeira, nomeDoMes, semanaEData } from '@/core/domain/datas';
import { PilulaDeCulto } from '@/features/team/lista-de-presenca/PilulaDeCulto';

type FilaDeCultosProps = {
  mes: string;
  hoje: string;
  cultos: readonly CultoDaPresenca[];
  mostrado: string;
  aoEscolher: (id: string) => void;
};

/** The edge of the service before stays in sight: there are more on that side. */
const DO_ANTERIOR = 32;

/** A month's services, in a row that opens at the one that the list is about. */
export function FilaDeCultos({ mes, hoje, cultos, mostrado, aoEscolher }: FilaDeCultosProps) {
  const fila = useRef<ScrollView>(null);
  return (
    <ScrollView
      ref={fila}
      horizontal
      aria-label={`Cultos de ${nomeDoMes(mes)}`}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={estilos.fila}
    >
      {cultos.map(({ id, dia, horaInicio, nome }) => (
        <PilulaDeCulto
          key={id}
          titulo={dia.slice(0, 10) === hoje ? 'Hoje' : semanaEData(dia)}
          detalhe={horaInicio}
          ativo={id === mostrado}
          rotuloAcessivel={[diaComFeira(dia), horaInicio, nome].filter(Boolean).join(', ')}
          aoTocar={() => {
            if (id !== mostrado) aoEscolher(id);
          }}
          aoMedir={(x) => {
            if (id === mostrado) fila.current?.scrollTo({ x: x - DO_ANTERIOR, animated: false });
          }}
        />
      ))}
    </ScrollView>
  );
}

const estilos = StyleSheet.create({ fila: { gap: 8, paddingVertical: 2 } });
