import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { rotuloDoMes } from '@/core/domain/datas';
import { useTravado } from '@/design/form/travado';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

/** Months, four to a row; fewer where large letters need the room. */
export const GradeDeMeses = ({ children }: { children: ReactNode }) => (
  <View style={estilos.grade}>{children}</View>
);

type LugarDaGradeProps = { de: string; ate: string; children: ReactNode };

/** Keeps the room of those months until they are read: what stands below must not slip from under the finger. */
export function LugarDaGrade({ de, ate, children }: LugarDaGradeProps) {
  const colunas = useColunas();
  const linhas = Math.ceil((desdeSempre(ate) - desdeSempre(de) + 1) / colunas);
  return <View style={{ minHeight: linhas * ALTURA - 2 * FOLGA }}>{children}</View>;
}

/** The months up to that one. */
const desdeSempre = (mes: string) => 12 * Number(mes.slice(0, 4)) + Number(mes.slice(5));

/** Of a month with a word of one line. */
const ALTURA = 58;
const FOLGA = 3;

function useColunas() {
  const { fontScale } = useWindowDimensions();
  return fontScale < 1.25 ? 4 : fontScale < 1.7 ? 3 : 2;
}

type CasaDoMesProps = {
  mes: string;
  /** Where another year's month of that name stands beside it. */
  comAno?: boolean;
  /** How the month stands. */
  detalhe: string;
  cor: { fundo?: string; borda?: string; tracejada?: boolean; texto: string };
  /** Of two points. */
  bordaGrossa?: boolean;
  /** For a month that is ticked or not; without it the month leads on to something. */
  marcada?: boolean;
  rotuloAcessivel: string;
  /** Missing where the month can't be pressed. */
  onPress?: () => void;
};

export function CasaDoMes({
  mes,
  comAno = false,
  detalhe,
  cor,
  bordaGrossa = false,
  marcada,
  rotuloAcessivel,
  onPress,
}: CasaDoMesProps) {
  const doTema = porTema[useEsquemaDeCor()];
  const colunas = useColunas();
  const parada = useTravado() || !onPress;
  const papel =
    marcada === undefined
      ? { role: 'button' as const }
      : {
          role: 'checkbox' as const,
          'aria-checked': marcada,
          ...(parada ? undefined : comEspaco(onPress)),
        };
  return (
    <View style={[estilos.lugar, { width: `${100 / colunas}%` }]}>
      <Pressable
        {...papel}
        aria-label={rotuloAcessivel}
        aria-disabled={parada}
        disabled={parada}
        onPress={onPress}
        style={({ pressed }) => [
          estilos.casa,
          {
            backgroundColor: cor.fundo,
            borderColor: cor.borda ?? 'transparent',
            borderStyle: cor.tracejada ? 'dashed' : 'solid',
            borderWidth: bordaGrossa ? 2 : 1,
            // A thicker border must not move the words.
            padding: bordaGrossa ? 4 : 5,
          },
          pressed && estilos.pressionada,
        ]}
      >
        <Text style={[doTema.mes, !onPress && doTema.parada]}>
          {rotuloDoMes(mes, true).replace(/^./, (letra) => letra.toUpperCase())}
          {comAno ? `/${mes.slice(2, 4)}` : ''}
        </Text>
        <Text style={[doTema.detalhe, { color: cor.texto }]}>{detalhe}</Text>
      </Pressable>
    </View>
  );
}

const estilos = StyleSheet.create({
  grade: { flexDirection: 'row', flexWrap: 'wrap', margin: -FOLGA },
  lugar: { padding: FOLGA },
  casa: {
    flexGrow: 1,
    minHeight: ALTURA - 2 * FOLGA,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: raios.controle,
  },
  pressionada: { opacity: 0.72 },
});

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    mes: { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 19, color: cores.texto },
    parada: { color: cores.textoSecundario },
    detalhe: {
      fontFamily: theme.fonts.medium,
      fontSize: 11.5,
      lineHeight: 15,
      textAlign: 'center',
    },
  }),
);
