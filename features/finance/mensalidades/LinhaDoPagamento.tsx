/*
 * Shows one payment with its amount, the months it covered and any credit left, and lets it be
 * reversed. Whether the question stands open is the caller's state: the button and the question
 * report through aoMudar, and the answer comes back in as estorno. The row itself remembers only
 * whether its button was pressed since it was mounted.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { rotuloDoMes } from '@/core/domain/datas';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { textos } from '@/design/textos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import { PerguntaDoEstorno } from '@/features/finance/lancamentos/PerguntaDoEstorno';
import type { PagamentoDaMensalidade } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { detalheDoPagamento } from '@/features/finance/regras/lancamentos';

/** The payment that is being reversed, and why. */
export type EstornoAberto = { id: string; motivo: string; erro?: string };

/**
 * The caller holds the open reversal, so it outlives a row that a long list unmounts.
 */
type LinhaDoPagamentoProps = {
  pagamento: PagamentoDaMensalidade;
  primeira: boolean;
  /** While this payment is being reversed. */
  estorno: EstornoAberto | undefined;
  /**
   * Handed on to the question, so it has no effect while the question is closed.
   */
  ocupado: boolean;
  /**
   * Gets the whole reversal each time, or undefined when it is called off. Typing sends only id
   * and motivo, so an earlier erro is gone with the first change.
   */
  aoMudar: (estorno: EstornoAberto | undefined) => void;
  /**
   * Carries neither id nor reason: the caller has both from the last aoMudar.
   */
  aoEstornar: () => void;
};

/** What a payment of dues was for, and its way back. */
export function LinhaDoPagamento({
  pagamento,
  primeira,
  estorno,
  ocupado,
  aoMudar,
  aoEstornar,
}: LinhaDoPagamentoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  /** Pressed since the row stands here: one that scrolls back into view must not pull the page along. */
  const [tocada, setTocada] = useState(false);
  const { id, descricao, estornado, creditoRestanteCentavos } = pagamento;
  // The second argument pairs each month with what was paid towards it, so a payment over two
  // months gives two pairs with a comma between. The third is false once no credit remains, and
  // names the year of the credit otherwise.
  const detalhe = detalheDoPagamento(
    pagamento,
    pagamento.meses
      .map(({ mes, pagoCentavos }) => `${rotuloDoMes(mes)} ${formatarReais(pagoCentavos)}`)
      .join(', '),
    creditoRestanteCentavos > 0 &&
      `crédito de ${formatarReais(creditoRestanteCentavos)} para ${pagamento.creditoAno}`,
  );
  // An open reversal comes first, then the reversed state: a reversed payment gets no button, and
  // any other gets one that opens the question.
  return (
    <View style={[estilos.linha, !primeira && estilos.separada]}>
      <View style={estilos.cabeca}>
        <Text
          style={[estilos.descricao, estornado && estilos.apagado, estornado && estilos.riscado]}
        >
          {descricao}
        </Text>
        <Text style={[estilos.valor, estornado && estilos.apagado]}>
          {formatarReais(pagamento.valorCentavos)}
        </Text>
      </View>
      <Text style={estilos.detalhe}>{detalhe}</Text>
      {estorno ? (
        <PerguntaDoEstorno
          motivo={estorno.motivo}
          erro={estorno.erro}
          exemplo="Ex.: registrado na pessoa errada"
          pergunta="Os meses deste pagamento voltam ao “em aberto”. O pagamento e o estorno ficam no Caixa, com o motivo."
          ocupado={ocupado}
          deVolta={!tocada}
          aoMudar={(motivo) => aoMudar({ id, motivo })}
          aoConfirmar={aoEstornar}
          aoCancelar={() => aoMudar(undefined)}
        />
      ) : estornado ? null : (
        <BotaoPequeno
          perigo
          label="Estornar"
          rotuloAcessivel={`Estornar ${descricao}`}
          onPress={() => {
            // Both calls belong to one press, so the question first appears with deVolta false. A
            // row mounted while its reversal is already open starts with tocada false and passes
            // deVolta true.
            setTocada(true);
            aoMudar({ id, motivo: '' });
          }}
          style={estilos.botao}
        />
      )}
    </View>
  );
}

/**
 * In the arrays above, apagado comes after descricao and valor because the later style wins; the
 * other way round, a reversed payment would keep its full colour.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    linha: { gap: 6, padding: 14 },
    separada: { borderTopWidth: 1, borderTopColor: cores.linha },
    cabeca: { flexDirection: 'row', alignItems: 'baseline', gap: 10 },
    descricao: {
      flex: 1,
      fontFamily: theme.fonts.semibold,
      fontSize: 14.5,
      lineHeight: 20,
      color: cores.texto,
    },
    valor: { fontFamily: theme.fonts.mono, fontSize: 13, lineHeight: 20, color: cores.texto },
    apagado: { color: cores.textoSecundario },
    riscado: { textDecorationLine: 'line-through' },
    detalhe: textos[esquema].ajudaDoCampo,
    botao: { alignSelf: 'flex-start', marginTop: 2 },
  }),
);
