/*
 * Puts together what a member sees of their contributions to a ministry: a year's dues, the
 * actions, the payments and whom to ask. Two readings feed it, one with no year given and one for
 * the year chosen, and `selectContributionSnapshot` picks what to show from these and the last
 * good reading. The year buttons only set state, which in turn changes the second reading. Nothing
 * is drawn until there is a snapshot.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { diaEMes } from '@/core/domain/datas';
import { corSegura } from '@/design/colors';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { CabecalhoDeCartao, Cartao } from '@/design/kit/Cartao';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { theme, useCores } from '@/design/theme';
import { Acao } from '@/features/finance/contribuicoes/Acao';
import {
  adjacentContributionYear,
  selectContributionSnapshot,
} from '@/features/finance/contribuicoes/dados';
import { useContributionQuery } from '@/features/finance/contribuicoes/leitura';
import { Mensalidade } from '@/features/finance/contribuicoes/Mensalidade';
import type { MeuPagamento, MinhasContribuicoes } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';

type ContributionsPanelProps = {
  ministryId: string;
  personId: string | null;
  ministryColor: string;
};

export function ContributionsPanel({
  ministryId,
  personId,
  ministryColor,
}: ContributionsPanelProps) {
  const { primaria } = useCores();
  const { textoSecundario } = useEstilosDaGestao();
  // Undefined until a year button is pressed; until then the year shown is the one the default
  // reading brings.
  const [escolhido, setEscolhido] = useState<string>();
  // The last reading from `doAno` that had something in it, offered to the selection while another
  // year is on its way.
  const [ultima, setUltima] = useState<MinhasContribuicoes>();
  const padrao = useContributionQuery(ministryId, personId, undefined);
  // Only the dues have years to go through.
  const emUso = padrao?.data?.mensalidade && escolhido;
  const doAno = useContributionQuery(ministryId, personId, emUso);
  // This sets state during render, so React renders again at once. The comparison is what ends it:
  // on the next pass `ultima` is the same object and the condition is false. A reading without
  // `temAlgo` does not replace the one kept.
  if (doAno?.data?.temAlgo && doAno.data !== ultima) setUltima(doAno.data);
  // The kept reading is offered only while a year is in use, so it cannot stand in for the default
  // one.
  const mostrada = selectContributionSnapshot(
    padrao?.data,
    doAno?.data,
    emUso ? ultima : undefined,
  );
  // Has to stay below the hooks, which must run in the same order on every render, whether or not
  // there is something to show.
  if (!mostrada) return null;

  const { mensalidade, acoes, pagamentos, aQuemPagar } = mostrada;
  // The year asked for goes before the year shown, so the buttons move on without waiting for a
  // reading. Going back twice from 2027 asks for 2026 and then 2025, even if the dues on screen
  // are still those of 2027.
  const ano = emUso ?? mensalidade?.ano;
  const cor = corSegura(ministryColor, primaria);
  // The loading line appears only when the chosen year has no data yet; refreshing a year already
  // read is silent. An error does not remove the snapshot, which stays below it, and the button
  // repeats the `doAno` reading alone.
  return (
    <>
      {ano ? <Anos ano={ano} aoMudar={setEscolhido} /> : null}
      {emUso && doAno?.isFetching && !doAno.data ? (
        <View accessible role="status" aria-live="polite">
          <Text style={textoSecundario}>{`Carregando mensalidade de ${emUso}…`}</Text>
        </View>
      ) : null}
      {doAno?.isError ? (
        <View style={estilos.erro}>
          <TextoDeErro texto="Não foi possível atualizar suas contribuições." />
          <BotaoDeTexto rotulo="Tentar novamente" onPress={() => void doAno.refetch()} />
        </View>
      ) : null}
      {mensalidade ? <Mensalidade dues={mensalidade} accentColor={cor} /> : null}
      {acoes.map((acao) => (
        <Acao key={acao.id} action={acao} accentColor={cor} />
      ))}
      {pagamentos.length > 0 ? <Pagamentos pagamentos={pagamentos} /> : null}
      {aQuemPagar.length > 0 ? (
        <Text style={textoSecundario}>
          {`Para pagar ou tirar uma dúvida, fale com ${aQuemPagar.join(', ')}.`}
        </Text>
      ) : null}
    </>
  );
}

type AnosProps = { ano: string; aoMudar: (ano: string) => void };

function Anos({ ano, aoMudar }: AnosProps) {
  const { forte } = useEstilosDaGestao();
  // Builds the props of one year button. A null from `adjacentContributionYear` means there is no
  // year to go to that way, so the button is disabled; the handler tests it again, which also
  // narrows the type for `aoMudar`.
  const ir = (passo: 1 | -1) => {
    const outro = adjacentContributionYear(ano, passo);
    return { disabled: outro === null, onPress: () => outro !== null && aoMudar(outro) };
  };
  return (
    <View style={estilos.anos}>
      <BotaoDeTexto {...ir(-1)} rotulo="‹ Ano anterior" rotuloAcessivel="Ano anterior" />
      <View accessible aria-live="polite">
        <Text style={forte}>{`Ano ${ano}`}</Text>
      </View>
      <BotaoDeTexto {...ir(1)} rotulo="Próximo ano ›" rotuloAcessivel="Próximo ano" />
    </View>
  );
}

function Pagamentos({ pagamentos }: { pagamentos: readonly MeuPagamento[] }) {
  const textos = useEstilosDaGestao();
  const { linha, texto, textoSecundario } = useCores();
  // The description's base width grows with the letters, 110 points at scale 1 and 220 at scale 2,
  // so that large text wraps the row instead of squeezing the words.
  const { fontScale } = useWindowDimensions();
  return (
    <Cartao>
      <CabecalhoDeCartao titulo="Seus pagamentos" />
      {pagamentos.map(({ data, valorCentavos, descricao, estornado }, indice) => {
        // A reversed payment stays in the list, muted and struck through. The word “(estornado)”
        // sits outside the struck text, so it stays readable and the state does not rest on looks
        // alone. For other payments `risco` is falsy, which a style array ignores.
        const cor = { color: estornado ? textoSecundario : texto };
        const risco = estornado && estilos.riscado;
        return (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: they have no ids, and nothing of their own.
            key={indice}
            accessible
            style={[estilos.pagamento, indice > 0 && { borderTopWidth: 1, borderTopColor: linha }]}
          >
            <Text style={[estilos.figuras, { color: textoSecundario }]}>{diaEMes(data)}</Text>
            <Text style={[textos.texto, estilos.descricao, { flexBasis: 110 * fontScale }]}>
              <Text style={[cor, risco]}>{descricao}</Text>
              {estornado ? <Text style={textos.ajudaDoCampo}> (estornado)</Text> : null}
            </Text>
            <Text style={[estilos.figuras, estilos.valor, cor, risco]}>
              {formatarReais(valorCentavos)}
            </Text>
          </View>
        );
      })}
    </Cartao>
  );
}

const estilos = StyleSheet.create({
  // In several lines with large letters.
  anos: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  erro: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  pagamento: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: 12,
    minHeight: 48,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  descricao: { flexGrow: 1, flexShrink: 1 },
  valor: { marginLeft: 'auto' },
  // The text font's figures have no common width.
  figuras: { fontFamily: theme.fonts.mono, fontSize: 13, lineHeight: 20 },
  riscado: { textDecorationLine: 'line-through' },
});
