/*
 * Draws the round button that leads to the schedule filters. A single count of the filters decides
 * the spoken label, the border, the icon's color and the badge, so they change together. The
 * filters belong to the caller, and a press only calls `aoAbrir`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { Funnel } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import {
  contarFiltros,
  type FiltrosDasEscalas,
} from '@/features/schedules/equipe/filtros-das-escalas';

type BotaoDoFunilProps = { filtros: FiltrosDasEscalas; aoAbrir: () => void };

/** Opens the filters and shows how many are on. */
export function BotaoDoFunil({ filtros, aoAbrir }: BotaoDoFunilProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { texto, tintaSelecao } = useCores();
  const n = contarFiltros(filtros);
  // Puts the badge's number into words: with two filters on, the label is "Filtros, 2 ligados".
  const rotulo = n === 0 ? 'Filtrar escalas' : `Filtros, ${contagem(n, 'ligado', 'ligados')}`;
  return (
    <BotaoRedondo
      aparencia="contorno"
      rotulo={rotulo}
      onPress={aoAbrir}
      style={n > 0 && estilos.ligado}
    >
      <Funnel size={19} color={n > 0 ? tintaSelecao : texto} />
      {n > 0 ? (
        <View style={estilos.selo}>
          <Text allowFontScaling={false} style={estilos.numero}>
            {n}
          </Text>
        </View>
      ) : null}
    </BotaoRedondo>
  );
}

/**
 * The badge's 19 points less a border of 2 on both sides leave 15, just the line height of the
 * number. That is why the number doesn't grow with the system's text size.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    ligado: { borderColor: cores.bordaSelecao, backgroundColor: cores.selecaoSuave },
    selo: {
      position: 'absolute',
      // From inside the button's border.
      top: -4,
      right: -4,
      minWidth: 19,
      height: 19,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 2,
      borderColor: cores.fundo,
      borderRadius: 9.5,
      backgroundColor: cores.selecao,
    },
    numero: {
      fontFamily: theme.fonts.bold,
      fontSize: 10.5,
      lineHeight: 15,
      includeFontPadding: false,
      color: cores.sobreSelecao,
    },
  }),
);
