import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { diaPorExtenso } from '@/core/domain/dias';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import type { MarcaDoMes } from '@/features/schedules/escala-do-ministerio';

type DiaComEscalasProps = {
  data: string;
  numero: number;
  /** Belongs to the month before or after. */
  fora: boolean;
  /** Missing on a day without schedules. */
  marca: MarcaDoMes | undefined;
  hoje: boolean;
  escolhido: boolean;
  ministerio: string;
  /** The ministry's. */
  cor: string;
  aoTocar: (data: string) => void;
};

/** A day of the ministry's month: a ring where the member serves, a dot for each kind of schedule. */
export const DiaComEscalas = memo(function DiaComEscalas({
  data,
  numero,
  fora,
  marca,
  hoje,
  escolhido,
  ministerio,
  cor,
  aoTocar,
}: DiaComEscalasProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <Pressable
      role="button"
      aria-label={`${diaPorExtenso(data)}: ${marcaEmPalavras(marca, ministerio)}`}
      {...selecionado(escolhido)}
      onPress={() => aoTocar(data)}
      style={({ pressed }) => [estilos.casa, pressed && estilos.pressionada]}
    >
      <View style={[estilos.circulo, hoje && estilos.hoje, escolhido && estilos.escolhido]}>
        <Text
          maxFontSizeMultiplier={1.4}
          style={[
            estilos.numero,
            fora && estilos.numeroDeFora,
            hoje && estilos.numeroDeHoje,
            escolhido && estilos.numeroDoEscolhido,
          ]}
        >
          {numero}
        </Text>
      </View>
      <View style={estilos.marcas}>
        {marca?.minha ? <View style={[estilos.anel, { borderColor: cor }]} /> : null}
        {marca?.cultos ? <View style={[estilos.ponto, estilos.culto]} /> : null}
        {marca?.soDoMinisterio ? <View style={[estilos.ponto, estilos.soDoMinisterio]} /> : null}
      </View>
    </Pressable>
  );
});

function marcaEmPalavras(marca: MarcaDoMes | undefined, ministerio: string): string {
  if (!marca) return 'sem escala';
  const { cultos, soDoMinisterio, minha } = marca;
  return [
    cultos > 0 && contagem(cultos, 'escala de culto', 'escalas de culto'),
    soDoMinisterio > 0 && `${soDoMinisterio} só do ${ministerio}`,
    minha && 'você está escalado',
  ]
    .filter(Boolean)
    .join(', ');
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    // More room below the marks than above them: they belong to the day over them.
    casa: {
      flex: 1,
      alignItems: 'center',
      gap: 2,
      minHeight: 50,
      paddingTop: 2,
      paddingBottom: 8,
    },
    pressionada: { opacity: 0.7 },
    circulo: {
      width: 34,
      height: 34,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 17,
    },
    hoje: { borderWidth: 1.5, borderColor: cores.selecao },
    escolhido: { backgroundColor: cores.selecao },
    numero: {
      fontFamily: theme.fonts.medium,
      fontSize: 14.5,
      fontVariant: ['tabular-nums'],
      includeFontPadding: false,
      color: cores.texto,
    },
    numeroDeFora: { color: cores.textoSecundario, opacity: 0.5 },
    numeroDeHoje: { fontFamily: theme.fonts.semibold, color: cores.tintaSelecao },
    numeroDoEscolhido: {
      fontFamily: theme.fonts.bold,
      color: cores.sobreSelecao,
      opacity: 1,
    },
    marcas: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 3,
      height: 9,
    },
    anel: { width: 9, height: 9, borderWidth: 2, borderRadius: 4.5 },
    ponto: { width: 6, height: 6, borderRadius: 3 },
    culto: { backgroundColor: cores.selecao },
    soDoMinisterio: { backgroundColor: cores.soDoMinisterio },
  }),
);
