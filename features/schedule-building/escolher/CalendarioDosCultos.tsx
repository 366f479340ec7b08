import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CultoDoMes } from '@/core/data/schedule-months';
import { diaPorExtenso } from '@/core/domain/dias';
import { semanasDoMes } from '@/core/domain/meses';
import { Cartao } from '@/design/kit/Cartao';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import {
  DIAS_EM_MAIUSCULAS,
  type MarcaDosCultos,
  marcasDosCultos,
} from '@/features/schedule-building/escolher/cultos-para-escolher';

const NENHUM: MarcaDosCultos = { comEscala: 0, semEscala: 0 };

type CalendarioDosCultosProps = {
  /** YYYY-MM */
  mes: string;
  hoje: string;
  cultos: readonly CultoDoMes[];
  escolhido: string | undefined;
  aoEscolher: (dia: string) => void;
};

/** A month, with a dot where a service has a schedule and another where one has none. */
export function CalendarioDosCultos({
  mes,
  hoje,
  cultos,
  escolhido,
  aoEscolher,
}: CalendarioDosCultosProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const marcas = marcasDosCultos(cultos);
  return (
    <Cartao style={estilos.cartao}>
      <View aria-hidden style={estilos.semana}>
        {DIAS_EM_MAIUSCULAS.map((dia) => (
          <Text key={dia} maxFontSizeMultiplier={1.3} style={estilos.cabeca}>
            {dia}
          </Text>
        ))}
      </View>
      {semanasDoMes(mes).map((semana) => (
        <View key={semana[0]?.data} style={estilos.semana}>
          {semana.map(({ data, numero, fora }) => (
            <Dia
              key={data}
              data={data}
              numero={numero}
              fora={fora}
              marca={(!fora && marcas.get(data)) || NENHUM}
              hoje={data === hoje}
              escolhido={data === escolhido}
              onPress={() => aoEscolher(data)}
            />
          ))}
        </View>
      ))}
    </Cartao>
  );
}

function emPalavras({ comEscala, semEscala }: MarcaDosCultos): string {
  const partes = [
    ...(comEscala > 0 ? [`${comEscala} com escala`] : []),
    ...(semEscala > 0 ? [`${semEscala} sem escala`] : []),
  ];
  return partes.join(', ') || 'sem culto';
}

type DiaProps = {
  data: string;
  numero: number;
  /** Belongs to the month before or after. */
  fora: boolean;
  marca: MarcaDosCultos;
  hoje: boolean;
  escolhido: boolean;
  onPress: () => void;
};

function Dia({ data, numero, fora, marca, hoje, escolhido, onPress }: DiaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <Pressable
      role="button"
      aria-label={`${diaPorExtenso(data)}: ${emPalavras(marca)}`}
      aria-disabled={fora}
      {...selecionado(escolhido)}
      disabled={fora}
      onPress={onPress}
      style={({ pressed }) => [estilos.dia, pressed && estilos.pressionado]}
    >
      <View style={[estilos.circulo, hoje && estilos.hoje, escolhido && estilos.escolhido]}>
        <Text
          maxFontSizeMultiplier={1.3}
          style={[
            estilos.numero,
            fora && estilos.numeroDeFora,
            escolhido && estilos.numeroDoEscolhido,
          ]}
        >
          {numero}
        </Text>
      </View>
      <View style={estilos.pontos}>
        {marca.comEscala > 0 ? <View style={[estilos.ponto, estilos.comEscala]} /> : null}
        {marca.semEscala > 0 ? <View style={[estilos.ponto, estilos.semEscala]} /> : null}
      </View>
    </Pressable>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: { padding: 10, gap: 2 },
    semana: { flexDirection: 'row' },
    cabeca: {
      flex: 1,
      paddingVertical: 6,
      fontFamily: theme.fonts.mono,
      fontSize: 10.5,
      textAlign: 'center',
      color: cores.textoSecundario,
    },
    dia: { flex: 1, alignItems: 'center', gap: 3, minHeight: 46, paddingVertical: 2 },
    pressionado: { opacity: 0.7 },
    circulo: {
      width: 34,
      height: 34,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 17,
      borderWidth: 1.5,
      borderColor: 'transparent',
    },
    hoje: { borderColor: cores.selecao },
    escolhido: { borderColor: cores.selecao, backgroundColor: cores.selecao },
    numero: {
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      fontVariant: ['tabular-nums'],
      includeFontPadding: false,
      color: cores.texto,
    },
    numeroDeFora: { opacity: 0.5, color: cores.textoSecundario },
    numeroDoEscolhido: { color: cores.sobreSelecao },
    pontos: { flexDirection: 'row', gap: 3, height: 6 },
    ponto: { width: 6, height: 6, borderRadius: 3 },
    comEscala: { backgroundColor: cores.selecao },
    semEscala: { backgroundColor: cores.compromisso },
  }),
);
