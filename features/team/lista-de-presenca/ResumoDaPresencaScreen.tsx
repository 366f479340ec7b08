/*
 * Shows how a ministry's team attended in a month: three totals, then a block for each person with
 * the rate, a bar and a sentence of counts. It takes its list from the same hook as the screen
 * where marks are corrected, but writes nothing. The month is the only state kept here;
 * resumoDaPresenca works out the figures again at each render, so a new reading or another month
 * redraws them all.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { churchHour } from '@/core/domain/church-time';
import { mesDeHoje, nomeDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { Lida } from '@/design/feedback/Lida';
import { Barra } from '@/design/kit/Barra';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { ESPERA_DA_PRESENCA, useListaDoMes } from '@/features/team/lista-de-presenca/leituras';
import {
  fraseDaPessoa,
  type ListaDePresenca,
  resumoDaPresenca,
  TAXA_BAIXA,
} from '@/features/team/lista-de-presenca/regras';
import { useChurchToday } from '@/session/use-church-today';

/** How often each person of a service ministry came in a month. */
export function ResumoDaPresencaScreen({ ministerioId }: { ministerioId: string }) {
  const [mes, setMes] = useState(mesDeHoje);
  // The reading may be undefined, and then the frame around the screen gets no refresh to call.
  const leitura = useListaDoMes(ministerioId, mes);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Resumo da presença"
      aoAtualizar={leitura?.refetch}
    >
      {() => (
        <>
          <NavegacaoDoMes mes={mes} aoTrocarMes={(passo) => setMes(somarMeses(mes, passo))} />
          <Lida leitura={leitura} {...ESPERA_DA_PRESENCA}>
            {(lista) => <Resumo mes={mes} lista={lista} />}
          </Lida>
        </>
      )}
    </TelaDaGestao>
  );
}

/**
 * No rate isn't the same as a rate of zero: null gives a dash, 0 gives '0%'.
 */
const emPorcento = (taxa: number | null) => (taxa === null ? '—' : `${taxa}%`);

function Resumo({ mes, lista }: { mes: string; lista: ListaDePresenca }) {
  // The figures depend on the present moment as well as on the list. The hour is taken at each
  // render and no timer renews it, so an open screen keeps its figures until something makes it
  // render.
  const { cultos, geral, comRegistro, porPessoa } = resumoDaPresenca(
    lista,
    useChurchToday(),
    churchHour(Date.now()),
  );
  // Three in a row on a small phone, fewer with large letters.
  const { fontScale } = useWindowDimensions();
  // The least width grows with the system's letters: 102 points at a scale of 1, 153 at 1.5.
  const numero = [estilos.numero, { minWidth: 102 * fontScale }];
  return (
    <>
      <GradeDeNumeros style={estilos.numeros}>
        <Cartao style={numero}>
          <Numero valor={cultos} rotulo="Cultos no mês" />
        </Cartao>
        <Cartao style={numero}>
          <Numero valor={emPorcento(geral)} rotulo="Presença geral" />
        </Cartao>
        <Cartao style={numero}>
          <Numero valor={comRegistro} rotulo="Com registro" />
        </Cartao>
      </GradeDeNumeros>
      <Rotulo role="heading">Presença por pessoa</Rotulo>
      {porPessoa.length === 0 ? (
        <Vazio titulo="Ninguém na equipe ainda">
          {`A presença de ${nomeDoMes(mes)} aparece aqui quando houver pessoas no ministério.`}
        </Vazio>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={porPessoa}
            chave={({ pessoaId }) => pessoaId}
            linha={(pessoa) => <PresencaDeAlguem {...pessoa} />}
          />
        </Cartao>
      )}
    </>
  );
}

/**
 * Taken from what resumoDaPresenca returns, so a field changed there reaches this row without a
 * second type to keep in step.
 */
type PresencaDeAlguemProps = ReturnType<typeof resumoDaPresenca>['porPessoa'][number];

/**
 * The rest, quantas, is whatever remains beside name and rate; it goes whole to fraseDaPessoa,
 * which makes the sentence from it.
 */
function PresencaDeAlguem({ nome, taxa, ...quantas }: PresencaDeAlguemProps) {
  const textos = useTextos();
  const { ok, destrutivo } = useCores();
  // The check for null comes first because null compares as 0, and somebody without a record could
  // then be painted as low. A rate equal to TAXA_BAIXA isn't low.
  const baixa = taxa !== null && taxa < TAXA_BAIXA;
  const frase = fraseDaPessoa(quantas);
  // The block is read aloud as a single element, so its label needs words where the screen has a
  // dash: null is spoken as 'sem registro', 75 as '75% de presença'.
  const falada = taxa === null ? 'sem registro' : `${taxa}% de presença`;
  // The bar takes a fraction, so 75 becomes 0.75; without a rate it stays empty, and the line
  // below it says why.
  return (
    <BlocoDeCartao>
      <View accessible aria-label={`${nome}: ${falada}. ${frase}`} style={estilos.pessoa}>
        <View style={estilos.linha}>
          <Text numberOfLines={1} style={[textos.forte, estilos.nome]}>
            {nome}
          </Text>
          <Text style={[textos.forte, baixa && { color: destrutivo }]}>{emPorcento(taxa)}</Text>
        </View>
        <Barra fracao={(taxa ?? 0) / 100} cor={baixa ? destrutivo : ok} />
        <Text style={textos.textoSecundario}>{taxa === null ? 'Sem registro no mês' : frase}</Text>
      </View>
    </BlocoDeCartao>
  );
}

/**
 * A basis of 0 with equal growth gives cards that share a row the same width. In a person's line
 * the name takes the room that the rate leaves, so a long one is cut instead of pushing the rate
 * out.
 */
const estilos = StyleSheet.create({
  numeros: { gap: 8 },
  numero: {
    flexDirection: 'row',
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    paddingVertical: 12,
    paddingHorizontal: 8,
  },
  pessoa: { gap: 6 },
  linha: { flexDirection: 'row', alignItems: 'baseline', gap: 12 },
  nome: { flex: 1 },
});
