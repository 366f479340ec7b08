/*
 * Two pieces show the metrics: a card with one figure and its change, and a list of alerts that
 * can be pressed. Both only draw what they are given; the figures and alerts are worked out
 * elsewhere, and an alert's own fields decide which route a press opens. Styles are built per
 * colour scheme and picked on render, while colours that depend on the data are set inline.
 */
import { router } from 'expo-router';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { rotaDaGestao, rotaDaMusica, rotaDeEscalar } from '@/core/rotas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { ChevronRight } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { type AlertaDasMetricas, comSinal } from '@/features/schedule-building/metricas/equipe';

type QuadroProps = {
  rotulo: string;
  valor: string | number;
  legenda: string;
  /** By how much it is more or less than before, and whether more is better; null: neither. */
  variacao?: { n: number; bomQuandoSobe: boolean | null };
};

/** A figure of the period beside what it was before. Two stand in a row. */
export function Quadro({ rotulo, valor, legenda, variacao }: QuadroProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { ok, alerta, textoSecundario } = useCores();
  // The least width grows with the reader's font size: at a scale of 1.5 a card asks for 195
  // instead of 130.
  const { fontScale } = useWindowDimensions();
  // Undefined without a variation. For no change it is "0", a text that isn't empty and so still
  // shows.
  const mudou = variacao && comSinal(variacao.n);
  // The comparison n > 0 is made first. With n = -3 and bomQuandoSobe false both sides are false,
  // so a fall counts as good.
  const bom = variacao && variacao.n !== 0 && variacao.bomQuandoSobe === variacao.n > 0;
  // Must be asked before "bom" when choosing the colour: a null bomQuandoSobe equals neither true
  // nor false and would otherwise get the alert colour.
  const neutro = !variacao || variacao.n === 0 || variacao.bomQuandoSobe === null;
  // Read out as one label for the whole card, in place of its separate texts.
  const falado = [`${rotulo.toLowerCase()}: ${valor}`, legenda];
  return (
    <Cartao style={[estilos.quadro, { minWidth: 130 * fontScale }]}>
      <View
        accessible
        aria-label={[...falado, ...(mudou ? [`${mudou} comparado com antes`] : [])].join(', ')}
        style={estilos.textos}
      >
        <Text style={estilos.rotulo}>{rotulo}</Text>
        <Text style={estilos.valor}>{valor}</Text>
        <Text style={estilos.legenda}>
          {legenda}
          {mudou ? ' · ' : null}
          {mudou ? (
            <Text
              style={[estilos.variacao, { color: neutro ? textoSecundario : bom ? ok : alerta }]}
            >
              {mudou}
            </Text>
          ) : null}
        </Text>
      </View>
    </Cartao>
  );
}

type PedeAtencaoProps = {
  ministerioId: string;
  alertas: readonly AlertaDasMetricas[];
  /** Stands there while all is well. */
  nada: string;
};

/** What needs a leader's attention; each row leads to where it is seen to. */
export function PedeAtencao({ ministerioId, alertas, nada }: PedeAtencaoProps) {
  // The hooks stay above the early return, since React needs the same ones called on each render,
  // with or without alerts.
  const textos = useEstilosDaGestao();
  const estilos = porTema[useEsquemaDeCor()];
  const { primaria, selecao, textoSecundario } = useCores();
  if (alertas.length === 0) {
    return (
      <Cartao style={textos.cartao}>
        <Text style={textos.textoSecundario}>{nada}</Text>
      </Cartao>
    );
  }
  // The order of the cases matters. The month builder comes first and takes the alert's month;
  // then a song wins over the section, so an alert with musicaId opens that song whatever its
  // secao says. Anything else opens secao as a section of the management.
  const abrir = ({ secao, mes, musicaId }: AlertaDasMetricas) => {
    if (secao === 'escalar') router.navigate(rotaDeEscalar(ministerioId, { mes }));
    else if (musicaId) {
      router.navigate(rotaDaMusica({ ministerio: ministerioId, musica: musicaId }));
    } else router.navigate(rotaDaGestao(secao, ministerioId));
  };
  // The alert's id is the key, so ids must differ within one list. The separating line is drawn
  // above each row but the first.
  return (
    <Cartao>
      {alertas.map((alerta, lugar) => (
        <Pressable
          key={alerta.id}
          role="button"
          aria-label={`${alerta.titulo}. ${alerta.detalhe}`}
          accessibilityHint={alerta.acao}
          onPress={() => abrir(alerta)}
          style={({ pressed }) => [
            estilos.alerta,
            lugar > 0 && estilos.separada,
            pressed && estilos.pressionada,
          ]}
        >
          <View
            style={[
              estilos.ponto,
              { backgroundColor: alerta.gravidade === 'alta' ? primaria : selecao },
            ]}
          />
          <View style={estilos.resto}>
            <Text style={textos.forte}>{alerta.titulo}</Text>
            <Text style={textos.textoSecundario}>{alerta.detalhe}</Text>
          </View>
          <ChevronRight size={18} color={textoSecundario} />
        </Pressable>
      ))}
    </Cartao>
  );
}

/**
 * Keyed by colour scheme, so the style sheets aren't built anew on each render.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    quadro: { flexGrow: 1, flexShrink: 1, flexBasis: '45%', padding: 14 },
    textos: { gap: 2 },
    rotulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 11.5,
      lineHeight: 16,
      color: cores.textoSecundario,
    },
    valor: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 26,
      lineHeight: 32,
      color: cores.texto,
    },
    legenda: {
      fontFamily: theme.fonts.regular,
      fontSize: 12.5,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
    variacao: { fontFamily: theme.fonts.semibold },
    alerta: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingVertical: 10,
      paddingHorizontal: 16,
    },
    separada: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: cores.linha },
    pressionada: { backgroundColor: cores.superficie2 },
    ponto: { width: 9, height: 9, borderRadius: 4.5 },
    resto: { flex: 1, gap: 1 },
  }),
);
