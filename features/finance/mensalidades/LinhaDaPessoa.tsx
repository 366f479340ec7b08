/*
 * Draws one pressable row for a person: the name with any exception on the left, the standing with
 * any credit on the right, and the strip of months beneath. The row keeps no state of its own. The
 * rules turn the person into words and a tone, and that tone is used as the key of a text style. A
 * press hands the person's id back to the caller.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { superficieDeChip } from '@/design/colors';
import { textos } from '@/design/textos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import { FaixaDeMeses } from '@/features/finance/mensalidades/FaixaDeMeses';
import type { PessoaNaMensalidade } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { descreverExcecao, situacaoNaMensalidade } from '@/features/finance/regras/mensalidades';

type LinhaDaPessoaProps = {
  pessoa: PessoaNaMensalidade;
  mesAtual: string;
  primeira: boolean;
  /**
   * Takes the id, so the caller can pass one function to all the rows; a fresh closure for each
   * row would make memo redraw them every time.
   */
  aoAbrir: (pessoaId: string) => void;
};

/** How somebody stands with the dues, month by month. */
export const LinhaDaPessoa = memo(function LinhaDaPessoa({
  pessoa,
  mesAtual,
  primeira,
  aoAbrir,
}: LinhaDaPessoaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // The name's column keeps 120 points at normal letters and 180 at a scale of 1.5, so with large
  // letters the standing wraps below it instead of squeezing the name.
  const { fontScale } = useWindowDimensions();
  const { pessoaId, nome, excecao, creditoCentavos, meses } = pessoa;
  // The tone indexes the style sheet below, so each tone the rule can return needs a style of that
  // name there.
  const { texto, tom } = situacaoNaMensalidade(pessoa);
  // Without an exception this stays falsy, which drops both the second line and its part of the
  // spoken label.
  const outraRegra = excecao && descreverExcecao(excecao);
  return (
    <Pressable
      role="button"
      aria-label={`${nome}: ${texto}${outraRegra ? `, ${outraRegra}` : ''}. Abrir`}
      onPress={() => aoAbrir(pessoaId)}
      style={({ pressed }) => [
        estilos.linha,
        !primeira && estilos.separada,
        pressed && estilos.pressionada,
      ]}
    >
      <View style={estilos.textos}>
        <View style={[estilos.quem, { minWidth: 120 * fontScale }]}>
          <Text numberOfLines={1} style={estilos.nome}>
            {nome}
          </Text>
          {outraRegra ? <Text style={estilos.detalhe}>{outraRegra}</Text> : null}
        </View>
        <View style={estilos.situacao}>
          <Text style={[estilos.tom, estilos[tom]]}>{texto}</Text>
          {creditoCentavos > 0 ? (
            <Text style={estilos.detalhe}>{`crédito de ${formatarReais(creditoCentavos)}`}</Text>
          ) : null}
        </View>
      </View>
      <FaixaDeMeses meses={meses} mesAtual={mesAtual} />
    </Pressable>
  );
});

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    linha: { gap: 8, paddingVertical: 12, paddingHorizontal: 14 },
    separada: { borderTopWidth: 1, borderTopColor: cores.linha },
    pressionada: { backgroundColor: cores.superficie2 },
    textos: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10 },
    quem: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
    nome: { fontFamily: theme.fonts.semibold, fontSize: 15, lineHeight: 20, color: cores.texto },
    detalhe: textos[esquema].ajudaDoCampo,
    situacao: { alignItems: 'flex-end', maxWidth: '100%' },
    tom: { fontFamily: theme.fonts.medium, fontSize: 13, lineHeight: 20 },
    atraso: { color: superficieDeChip('aguardando', cores).texto },
    ok: { color: superficieDeChip('confirmada', cores).texto },
    neutro: { color: cores.textoSecundario },
  }),
);
