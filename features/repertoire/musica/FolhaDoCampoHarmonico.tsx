/*
 * Turns a key into its chords and shows them in a sheet whose open state belongs to the caller.
 * The key goes through `campoHarmonico` once per drawing, and the result feeds the title, the
 * subtitle and the content alike. The content holds the only state here, the choice between triads
 * and tetrads, and draws one row per chord with a legend below. Rows and legend draw the same
 * badge, so a function has one colour in both places.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  type AcordeDoCampo,
  type CampoHarmonico,
  campoHarmonico,
  type FuncaoHarmonica,
} from '@/core/domain/musical-keys';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { Folha } from '@/design/kit/Folha';
import { Segmentos } from '@/design/kit/Segmentos';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/**
 * The order here is the order of the legend, and the rows look up their spoken names in the same
 * list. `as const` keeps each `funcao` a literal type, which the badge needs to accept it.
 */
const FUNCOES = [
  { funcao: 'T', nome: 'Tônica' },
  { funcao: 'SD', nome: 'Subdominante' },
  { funcao: 'D', nome: 'Dominante' },
] as const;

/**
 * A function without an entry in FUNCOES gives undefined, and a row's label would then speak that
 * word. A new function needs its entry there too.
 */
const nomeDaFuncao = (funcao: FuncaoHarmonica) =>
  FUNCOES.find((outra) => outra.funcao === funcao)?.nome;

type FolhaDoCampoHarmonicoProps = {
  /** Keys that can't be read have no chords, and the sheet stays closed. */
  tom?: string;
  aberta: boolean;
  aoMudar: (aberta: boolean) => void;
};

/** The chords of a key. */
export function FolhaDoCampoHarmonico({ tom, aberta, aoMudar }: FolhaDoCampoHarmonicoProps) {
  // Null when the key gives no chords. The sheet is still rendered then, only closed, so title,
  // subtitle and content each have their own fallback for null.
  const campo = campoHarmonico(tom);
  return (
    <Folha
      aberta={aberta && campo !== null}
      aoMudar={aoMudar}
      titulo={campo ? `Campo harmônico de ${campo.tom}` : 'Campo harmônico'}
      subtitulo={campo ? `${campo.nome} · relativa ${campo.relativa}` : undefined}
      testID="folha-campo-harmonico"
    >
      {campo ? <Conteudo campo={campo} /> : null}
    </Folha>
  );
}

/**
 * Mounted only while there are chords to show, so a key without any also drops the choice made
 * here.
 */
function Conteudo({ campo }: { campo: CampoHarmonico }) {
  const { textoSecundario } = useTextos();
  // Both values are also property names of `campo`, so `campo[lista]` picks the list without a
  // branch. Renaming one means renaming the other.
  const [lista, setLista] = useState<'triades' | 'tetrades'>('triades');
  return (
    <View style={estilos.conteudo}>
      <Segmentos<'triades' | 'tetrades'>
        rotulo="Acordes"
        valor={lista}
        aoMudar={setLista}
        opcoes={[
          { valor: 'triades', rotulo: 'Tríades' },
          { valor: 'tetrades', rotulo: 'Tétrades' },
        ]}
      />
      <View>
        {campo[lista].map((acorde, indice) => (
          <LinhaDoAcorde key={acorde.grau} {...acorde} primeira={indice === 0} />
        ))}
      </View>
      <View style={estilos.legenda}>
        {FUNCOES.map(({ funcao, nome }) => (
          <View key={funcao} style={estilos.funcao}>
            <SeloDaFuncao funcao={funcao} />
            <Text style={textoSecundario}>{nome}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * The chord's fields are spread into the row. Its `grau` also serves as the React key, so it must
 * be unique within one list.
 */
type LinhaDoAcordeProps = AcordeDoCampo & { primeira: boolean };

/**
 * The whole row is read as one element. With grau "V", acorde "G", funcao "D" and the notes G, B
 * and D, the label is "V: G, Dominante, notas G, B, D".
 */
function LinhaDoAcorde({ grau, acorde, notas, funcao, primeira }: LinhaDoAcordeProps) {
  const linha = porTema[useEsquemaDeCor()];
  return (
    <View
      accessible
      role="img"
      aria-label={`${grau}: ${acorde}, ${nomeDaFuncao(funcao)}, notas ${notas.join(', ')}`}
      style={[linha.linha, !primeira && linha.separada]}
    >
      <Text style={linha.grau}>{grau}</Text>
      <View style={estilos.acorde}>
        <Text style={linha.acorde}>{acorde}</Text>
        <Text style={linha.notas}>{notas.join(' · ')}</Text>
      </View>
      <SeloDaFuncao funcao={funcao} />
    </View>
  );
}

function SeloDaFuncao({ funcao }: { funcao: FuncaoHarmonica }) {
  // Picked by colour scheme first and by function second.
  const selo = selos[useEsquemaDeCor()][funcao];
  return (
    <View style={[estilos.selo, selo.fundo]}>
      <Text style={[estilos.textoDoSelo, selo.texto]}>{funcao}</Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  conteudo: { gap: 14 },
  acorde: { flex: 1 },
  legenda: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 8 },
  funcao: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  selo: {
    alignItems: 'center',
    minWidth: 36,
    paddingVertical: 4,
    paddingHorizontal: 9,
    borderRadius: raios.pilula,
  },
  textoDoSelo: { fontFamily: theme.fonts.bold, fontSize: 13, lineHeight: 18 },
});

/**
 * Plain style pairs, one per function. The badge indexes them by `funcao`, so the keys have to
 * match that type.
 */
const selos = porEsquema(({ cores }) => {
  // Background and letters come from one colour: the first is that colour at 0.14 opacity, the
  // second is mixed with the theme's text colour.
  const selo = (cor: string) => ({
    fundo: { backgroundColor: corComOpacidade(cor, 0.14) },
    texto: { color: misturarCores(cor, 0.85, cores.texto) },
  });
  return { T: selo(cores.agora), SD: selo(cores.dado), D: selo(cores.compromisso) };
});

/**
 * `separada` draws its line above a row and the first row goes without it, so five rows have four
 * lines.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 8 },
    separada: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: cores.linha },
    grau: {
      minWidth: 40,
      fontFamily: theme.fonts.medium,
      fontSize: 16,
      lineHeight: 22,
      color: cores.textoSecundario,
    },
    acorde: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 26,
      lineHeight: 33,
      color: cores.texto,
    },
    notas: {
      fontFamily: theme.fonts.regular,
      fontSize: 15,
      lineHeight: 21,
      color: cores.textoSecundario,
    },
  }),
);
