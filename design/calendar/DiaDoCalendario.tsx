/*
 * Draws one day of a month as a button whose look combines its mark, today and the choice. The
 * mark's estado decides on fill, outline and hatch, while today's outline and the pressed tint
 * appear only on days without an estado. The choice adds a border over all that, so a chosen day
 * keeps its fill. The dots are hidden from screen readers, which hear the date and the mark's
 * rotulo.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { diaPorExtenso } from '@/core/domain/datas';
import type { MarcaDoDia } from '@/design/calendar/MarcaDoDia';
import { RiscadoDiagonal } from '@/design/calendar/RiscadoDiagonal';
import { corComOpacidade, corSegura, misturarCores, textoSobreCor } from '@/design/colors';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type DiaDoCalendarioProps = {
  /**
   * YYYY-MM-DD; the number drawn is its last two characters, so "2025-03-04" shows 4.
   */
  dia: string;
  marca: MarcaDoDia;
  hoje: boolean;
  escolhido: boolean;
  onPress: () => void;
};

export function DiaDoCalendario({ dia, marca, hoje, escolhido, onPress }: DiaDoCalendarioProps) {
  const { primaria } = useCores();
  const estilos = porTema[useEsquemaDeCor()];
  const { estado, rotulo, pontos = [] } = marca;
  // The number on a "serve" day takes its colour from this same value, so text and fill always
  // match.
  const preenchimento = corSegura(marca.cor, primaria);
  const data = diaPorExtenso(dia);
  // An estado decides alone: only "pede" is outlined, and today loses its outline on a "serve" or
  // "indisponivel" day.
  const contornado = estado ? estado === 'pede' : hoje;
  // Absolute children are placed from inside the border, so the dots subtract it: bottom is 2 on a
  // chosen day, 2.5 on an outlined one and 4 on a plain one, which keeps them 4 from the outer
  // edge.
  const borda = escolhido ? 2 : contornado ? 1.5 : 0;

  // The order of the styles matters: escolhido comes last, so its border colour replaces that of
  // pede or hoje.
  return (
    <Pressable
      role="button"
      aria-label={rotulo ? `${data}: ${rotulo}` : data}
      {...selecionado(escolhido)}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.celula,
        estado === 'serve' && { backgroundColor: preenchimento },
        estado === 'pede' && estilos.pede,
        !estado && hoje && estilos.hoje,
        !estado && pressed && estilos.pressionado,
        borda > 0 && { borderWidth: borda },
        escolhido && estilos.escolhido,
      ]}
    >
      {estado === 'indisponivel' && <RiscadoDiagonal />}
      <Text
        maxFontSizeMultiplier={1.5}
        style={[
          estilos.numero,
          estado === 'serve' && { color: textoSobreCor(preenchimento) },
          estado === 'pede' && estilos.numeroDePede,
          estado === 'indisponivel' && estilos.numeroIndisponivel,
        ]}
      >
        {Number(dia.slice(-2))}
      </Text>
      {pontos.length > 0 && (
        <View aria-hidden style={[estilos.pontos, { bottom: 4 - borda }]}>
          {pontos.slice(0, 3).map((cor, lugar) => (
            <View
              // biome-ignore lint/suspicious/noArrayIndexKey: two dots may have the same colour.
              key={lugar}
              style={[estilos.ponto, { backgroundColor: corSegura(cor, primaria) }]}
            />
          ))}
        </View>
      )}
    </Pressable>
  );
}

/**
 * The hidden overflow cuts the hatch to the rounded corners. The border styles set only colours,
 * since the width comes from borda.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    celula: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 11,
      overflow: 'hidden',
    },
    pede: {
      borderColor: cores.compromisso,
      backgroundColor: corComOpacidade(cores.compromisso, 0.22),
    },
    hoje: { borderColor: cores.texto },
    pressionado: { backgroundColor: cores.superficie2 },
    escolhido: { borderColor: cores.selecao },
    numero: {
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      fontVariant: ['tabular-nums'],
      includeFontPadding: false,
      color: cores.texto,
    },
    numeroDePede: { color: misturarCores(cores.compromisso, 0.8, cores.texto) },
    numeroIndisponivel: {
      color: misturarCores(cores.alerta, 0.8, cores.texto),
      textDecorationLine: 'line-through',
    },
    pontos: { position: 'absolute', flexDirection: 'row', gap: 3, pointerEvents: 'none' },
    ponto: { width: 5, height: 5, borderRadius: 2.5 },
  }),
);
