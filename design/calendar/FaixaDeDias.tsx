/*
 * Draws days side by side as equally wide buttons, at most one of them highlighted when the dates
 * differ. The choice belongs to the caller: a press only reports the day through aoEscolher, and
 * the highlight moves once escolhido comes back changed. The dates are also the React keys, so
 * none may occur twice in dias.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { DiaDaFaixa } from '@/core/data/agenda';
import { diaPorExtenso } from '@/core/domain/datas';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type FaixaDeDiasProps = {
  /** The first one is today. */
  dias: readonly DiaDaFaixa[];
  /**
   * Undefined, or a day that is not in dias, leaves the whole row without a highlight.
   */
  escolhido: string | undefined;
  /**
   * Also called when the day already chosen is pressed again.
   */
  aoEscolher: (dia: string) => void;
  /** Of the dots; the app's own unless given. */
  cor?: string;
};

/** The days of a week side by side, each with a dot when something happens on it. */
export function FaixaDeDias({ dias, escolhido, aoEscolher, cor }: FaixaDeDiasProps) {
  // The group is announced as seven days whatever the length of dias, so the list should hold
  // seven.
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View role="group" aria-label="Próximos 7 dias" style={estilos.faixa}>
      {dias.map(({ dia, rotulo, numero, temItem }, lugar) => {
        // The choice goes by date, but the word "hoje" goes by position: the first cell gets it
        // without any comparison of dates.
        const ativo = dia === escolhido;
        return (
          <Pressable
            key={dia}
            role="button"
            aria-label={diaPorExtenso(dia)}
            {...selecionado(ativo)}
            onPress={() => aoEscolher(dia)}
            style={({ pressed }) => [
              estilos.dia,
              ativo && estilos.ativo,
              pressed && estilos.pressionado,
            ]}
          >
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={1.2}
              style={[estilos.rotulo, ativo && estilos.textoDoAtivo]}
            >
              {lugar === 0 ? 'hoje' : rotulo}
            </Text>
            <Text
              maxFontSizeMultiplier={1.5}
              style={[estilos.numero, ativo && estilos.textoDoAtivo]}
            >
              {numero}
            </Text>
            <View
              style={[
                estilos.ponto,
                temItem && [estilos.comItem, cor ? { backgroundColor: cor } : null],
                temItem && ativo && estilos.pontoDoAtivo,
              ]}
            />
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * A dot starts without a background, so an empty day keeps its room and the cells stay equally
 * high. With an item, comItem colours it, a given cor replaces that, and on the chosen day
 * pontoDoAtivo wins over both, to stand out from the selecao fill.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    faixa: { flexDirection: 'row', gap: 5 },
    dia: {
      flex: 1,
      alignItems: 'center',
      gap: 3,
      paddingVertical: 9,
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    ativo: { borderColor: cores.selecao, backgroundColor: cores.selecao },
    pressionado: { opacity: 0.75 },
    rotulo: {
      fontFamily: theme.fonts.mono,
      fontSize: 10.5,
      lineHeight: 14,
      textTransform: 'uppercase',
      color: cores.textoSecundario,
    },
    numero: {
      fontFamily: theme.fonts.bold,
      fontSize: 17,
      lineHeight: 22,
      fontVariant: ['tabular-nums'],
      color: cores.texto,
    },
    textoDoAtivo: { color: cores.sobreSelecao },
    ponto: { width: 5, height: 5, borderRadius: 2.5 },
    comItem: { backgroundColor: cores.primaria },
    pontoDoAtivo: { backgroundColor: cores.sobreSelecao },
  }),
);
