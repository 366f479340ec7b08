import { StyleSheet, Text, View } from 'react-native';
import { CHURCH_TIME_LABEL } from '@/core/domain/church-time';
import { Calendar, List } from '@/design/icons';
import { AlternarVista } from '@/design/kit/AlternarVista';
import { Rotulo } from '@/design/kit/Rotulo';
import { Title } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';

export type VistaDaAgenda = 'lista' | 'mes';

type CabecaDaAgendaProps = {
  titulo: string;
  /** Which months show below. */
  meses: string;
  vista: VistaDaAgenda;
  /** Also for the view that is already chosen. */
  aoMudar: (vista: VistaDaAgenda) => void;
  /** Spoken name of the switch. */
  rotulo: string;
};

/** Stands above events that show as a list of days or as a whole month. */
export function CabecaDaAgenda({ titulo, meses, vista, aoMudar, rotulo }: CabecaDaAgendaProps) {
  const { texto, textoSecundario } = useCores();
  const textos = useTextos();
  const corDe = (valor: VistaDaAgenda) => (valor === vista ? texto : textoSecundario);
  return (
    <View style={estilos.cabecalho}>
      <View style={estilos.titulo}>
        <Rotulo>{meses}</Rotulo>
        <Title>{titulo}</Title>
        <Text
          style={[textos.textoSecundario, estilos.fuso]}
        >{`Datas no ${CHURCH_TIME_LABEL}`}</Text>
      </View>
      <AlternarVista
        rotulo={rotulo}
        valor={vista}
        aoMudar={aoMudar}
        opcoes={[
          { valor: 'lista', rotulo: 'Lista', icone: <List size={15} color={corDe('lista')} /> },
          { valor: 'mes', rotulo: 'Mês', icone: <Calendar size={15} color={corDe('mes')} /> },
        ]}
      />
    </View>
  );
}

const estilos = StyleSheet.create({
  cabecalho: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
  },
  // Beside the switch, also on a narrow phone; in large letters that moves under the title.
  titulo: { flexGrow: 1, flexShrink: 1, flexBasis: 160, gap: 2 },
  fuso: { fontSize: 13, lineHeight: 18 },
});
