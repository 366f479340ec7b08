/*
 * Draws one month of a ministry's schedules as a grid, with buttons for the month before and
 * after, and under it a compact card for each schedule of the chosen day. It keeps no state: the
 * month and the day come in as props, and each change goes out through the callbacks for the
 * parent to hand back. The grid asks for its cells one by one, and each gets its mark from a map
 * by date. Month and day are separate, so turning the month leaves the chosen day and its cards in
 * place.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ResumoDaEscala } from '@/core/data/services';
import { contagem } from '@/core/domain/contagem';
import { diaPorExtenso, tituloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { MesEmSemanas } from '@/design/calendar/MesEmSemanas';
import { corSegura } from '@/design/colors';
import { ChevronLeft, ChevronRight } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Vazio } from '@/design/kit/Vazio';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { CartaoCompacto } from '@/features/schedules/equipe/CartaoCompacto';
import { DiaComEscalas } from '@/features/schedules/equipe/DiaComEscalas';
import { ResumoDoMes } from '@/features/schedules/equipe/ResumoDoMes';
import { type EscalaDoMinisterio, marcasDoMes } from '@/features/schedules/escala-do-ministerio';
import type { EstadoNaEscala } from '@/features/schedules/linha-da-escala';

type CalendarioDasEscalasProps = {
  /** In order of time, of every date. */
  escalas: readonly EscalaDoMinisterio[];
  /** YYYY-MM */
  mes: string;
  /**
   * Gets YYYY-MM, both from the two arrows and from a tap on a day outside the month shown.
   */
  aoTrocarMes: (mes: string) => void;
  /** YYYY-MM-DD; it may lie in another month than the one shown. */
  selecionado: string;
  /**
   * Gets the tapped date as YYYY-MM-DD, also when the tap turns the month as well.
   */
  aoEscolher: (dia: string) => void;
  /**
   * YYYY-MM-DD, compared as a string with each cell's date.
   */
  hoje: string;
  ministerioId: string;
  ministerio: string;
  corDoMinisterio?: string;
  /** Shows how the month's posts are filled. */
  lideranca: boolean;
  comRepertorio: boolean;
  porEscala: ReadonlyMap<string, ResumoDaEscala>;
  /**
   * Keyed by escalaId, like the summaries above; a schedule without an entry gives its card
   * undefined.
   */
  optimisticByScale: Readonly<Record<string, EstadoNaEscala | undefined>>;
  onAbrir: (escalaId: string) => void;
};

/** The ministry's month, and under it the schedules of the chosen day. */
export function CalendarioDasEscalas({
  escalas,
  mes,
  aoTrocarMes,
  selecionado,
  aoEscolher,
  hoje,
  ministerioId,
  ministerio,
  corDoMinisterio,
  lideranca,
  comRepertorio,
  porEscala,
  optimisticByScale,
  onAbrir,
}: CalendarioDasEscalasProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { texto, primaria } = useCores();
  // A date that the map lacks gives its cell undefined, which the cell reads as a day without
  // schedules.
  const marcas = marcasDoMes(escalas, mes);
  // Searches all the dates, not just those of the month shown. With 2024-05-31 chosen and the
  // month turned to 2024-06, the cards of 31 May are still listed.
  const doDia = escalas.filter(({ data }) => data === selecionado);

  // Serves every cell of the grid; the day is reported first and the month only if it has to
  // follow.
  const tocar = (dia: string) => {
    aoEscolher(dia);
    // A date starts with its own month, so the prefix tells whether the day lies in the one shown.
    // With mes 2024-05, a tap on 2024-06-01 turns to 2024-06, while one on 2024-05-20 leaves the
    // month alone.
    if (!dia.startsWith(mes)) aoTrocarMes(dia.slice(0, 7));
  };
  return (
    <View style={estilos.coluna}>
      <View style={estilos.navegacao}>
        <BotaoRedondo
          aparencia="contorno"
          rotulo="Mês anterior"
          onPress={() => aoTrocarMes(somarMeses(mes, -1))}
        >
          <ChevronLeft size={19} color={texto} />
        </BotaoRedondo>
        <View accessible role="heading" aria-live="polite" style={estilos.centro}>
          <Text style={estilos.mes}>{tituloDoMes(mes)}</Text>
        </View>
        <BotaoRedondo
          aparencia="contorno"
          rotulo="Próximo mês"
          onPress={() => aoTrocarMes(somarMeses(mes, 1))}
        >
          <ChevronRight size={19} color={texto} />
        </BotaoRedondo>
      </View>

      <MesEmSemanas
        mes={mes}
        dia={(casa) => (
          <DiaComEscalas
            key={casa.data}
            {...casa}
            marca={marcas.get(casa.data)}
            hoje={casa.data === hoje}
            escolhido={casa.data === selecionado}
            ministerio={ministerio}
            cor={corSegura(corDoMinisterio, primaria)}
            aoTocar={tocar}
          />
        )}
      />

      {lideranca ? <ResumoDoMes ministerioId={ministerioId} mes={mes} hoje={hoje} /> : null}

      <View style={estilos.cabecalho}>
        <Text role="heading" style={estilos.dia}>
          {diaPorExtenso(selecionado) || selecionado}
        </Text>
        {doDia.length > 0 ? (
          <Text style={estilos.quantas}>{contagem(doDia.length, 'escala', 'escalas')}</Text>
        ) : null}
      </View>
      {doDia.length === 0 ? <Vazio titulo="Nenhuma escala neste dia." /> : null}
      {doDia.map((escala) => (
        <CartaoCompacto
          key={escala.escalaId}
          escala={escala}
          resumo={porEscala.get(escala.escalaId)}
          ministerio={ministerio}
          corDoMinisterio={corDoMinisterio}
          comRepertorio={comRepertorio}
          estadoOtimista={optimisticByScale[escala.escalaId]}
          onAbrir={onAbrir}
        />
      ))}
    </View>
  );
}

/**
 * Styles for each colour scheme, picked by the value of useEsquemaDeCor while drawing.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    coluna: { gap: 12 },
    navegacao: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 8,
    },
    centro: { flexShrink: 1 },
    mes: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 18,
      lineHeight: 24,
      textAlign: 'center',
      color: cores.texto,
    },
    cabecalho: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'baseline',
      justifyContent: 'space-between',
      columnGap: 12,
      marginTop: 4,
    },
    dia: {
      flexShrink: 1,
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 16.5,
      lineHeight: 22,
      color: cores.texto,
    },
    quantas: {
      fontFamily: theme.fonts.regular,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.textoSecundario,
    },
  }),
);
