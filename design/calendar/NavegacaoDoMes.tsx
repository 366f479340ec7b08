import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { tituloDoMes } from '@/core/domain/meses';
import { ChevronLeft, ChevronRight } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type NavegacaoDoMesProps = {
  /** YYYY-MM */
  mes: string;
  aoTrocarMes: (passo: -1 | 1) => void;
  style?: StyleProp<ViewStyle>;
};

export function NavegacaoDoMes({ mes, aoTrocarMes, style }: NavegacaoDoMesProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={[estilos.barra, style]}>
      <Seta rotulo="Mês anterior" onPress={() => aoTrocarMes(-1)} />
      <View accessible aria-live="polite" style={estilos.centro}>
        <Text style={estilos.nome}>{tituloDoMes(mes)}</Text>
      </View>
      <Seta rotulo="Próximo mês" onPress={() => aoTrocarMes(1)} />
    </View>
  );
}

function Seta({
  rotulo,
  onPress,
}: {
  rotulo: 'Mês anterior' | 'Próximo mês';
  onPress: () => void;
}) {
  const { texto } = useCores();
  const Icone = rotulo === 'Mês anterior' ? ChevronLeft : ChevronRight;
  return (
    <BotaoRedondo aparencia="suave" tamanho={38} hitSlop={3} rotulo={rotulo} onPress={onPress}>
      <Icone size={16} color={texto} />
    </BotaoRedondo>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    barra: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 8,
    },
    centro: { flexShrink: 1 },
    nome: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 16.5,
      lineHeight: 22,
      textAlign: 'center',
      color: cores.texto,
    },
  }),
);
