/*
 * Shows a card for the day chosen in the calendar, with its services and the people who can't
 * serve. Both come from the month already read, so choosing a day reads nothing more.
 */
import { Text } from 'react-native';
import { diaPorExtenso } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Cartao } from '@/design/kit/Cartao';
import { AVista } from '@/design/list/a-vista';
import type { MesDeIndisponibilidades } from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import { indisponiveisNoDia } from '@/features/schedule-building/indisponibilidades/quem-nao-pode';

type DiaEscolhidoProps = { dados: MesDeIndisponibilidades; dia: string };

/** What the calendar's marks of one day stand for. */
export function DiaEscolhido({ dados, dia }: DiaEscolhidoProps) {
  const estilos = useEstilosDaGestao();
  // Cancelled services are left out, as they are from the calendar's marks, so that card and mark
  // agree. With none left the line disappears, but the people away are still named.
  const cultos = dados.cultos.filter(({ data, cancelado }) => data === dia && !cancelado);
  const quem = indisponiveisNoDia(dados, dia);
  return (
    <AVista novidade={dia}>
      <Cartao style={estilos.cartao}>
        <Text role="heading" style={estilos.forte}>
          {diaPorExtenso(dia)}
        </Text>
        {cultos.length > 0 ? (
          <Text style={estilos.textoSecundario}>
            {cultos.map(({ nome, hora }) => `${nome} às ${hora}`).join(' · ')}
          </Text>
        ) : null}
        <Text style={estilos.texto}>
          {quem.length > 0 ? `Indisponível: ${quem.join(', ')}.` : 'Todos disponíveis.'}
        </Text>
      </Cartao>
    </AVista>
  );
}
