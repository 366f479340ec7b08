import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  type DiaDaAgenda,
  escalaNoEvento,
  type ItemDaAgenda,
  rotuloDoDia,
} from '@/core/data/agenda';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { diaPorExtenso } from '@/core/domain/dias';
import { EventCard } from '@/design/cards/EventCard';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';

type DoCartao = {
  baseUrl: string;
  deviceZone: string;
  /** Opens the event with that id. */
  abrir: (id: string) => void;
};

type DiasDaAgendaProps = DoCartao & {
  dias: readonly DiaDaAgenda[];
  hoje: string;
  escalas: readonly EscalaDoInicio[];
};

/** The events under the name of their day. */
export function DiasDaAgenda({ dias, ...resto }: DiasDaAgendaProps) {
  return (
    <ListaLonga
      semEstado
      itens={dias}
      chave={({ dia }) => dia}
      intervalo={20}
      linha={(dia) => <Dia dia={dia} {...resto} />}
    />
  );
}

type DiaProps = Omit<DiasDaAgendaProps, 'dias'> & { dia: DiaDaAgenda };

const Dia = memo(function Dia({ dia: { dia, itens }, hoje, escalas, ...doCartao }: DiaProps) {
  const { subtituloFolha, textoSecundario } = useTextos();
  const extenso = diaPorExtenso(dia);
  return (
    <View role="group" aria-label={extenso} style={estilos.dia}>
      <View style={estilos.cabecalho}>
        <Text role="heading" style={subtituloFolha}>
          {rotuloDoDia(dia, hoje)}
        </Text>
        <Text style={textoSecundario}>{extenso.split(', ')[1]}</Text>
      </View>
      {itens.map((item) => (
        <AgendaEventRow
          key={item.id}
          item={item}
          serving={item.cancelado ? undefined : escalaNoEvento(item, escalas)}
          {...doCartao}
        />
      ))}
    </View>
  );
});

type AgendaEventRowProps = DoCartao & { item: ItemDaAgenda; serving: EscalaDoInicio | undefined };

const AgendaEventRow = memo(function AgendaEventRow({
  item,
  abrir,
  ...doCartao
}: AgendaEventRowProps) {
  return <EventCard event={item} open={() => abrir(item.id)} {...doCartao} />;
});

const estilos = StyleSheet.create({
  dia: { gap: 10 },
  cabecalho: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
});
