/*
 * Shows one person's months as a grid and, below, the payments, each of which can be reversed
 * after a reason is given. The months come with the person from the year's reading, while the
 * payments are read here on their own. Tapping a payable month or the button hands over to
 * aoPagar, so nothing is booked here; a reversal is written here and reported through the shared
 * acao. The outer component deals with opening and closing, the inner one holds the state of a
 * single opening.
 */
import { useState } from 'react';
import { Text, useWindowDimensions, View } from 'react-native';
import { rotuloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { type Acao, escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { LeituraAntiga, Lida } from '@/design/feedback/Lida';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { NoRodape } from '@/design/kit/NoRodape';
import { Rotulo } from '@/design/kit/Rotulo';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { escritaDoEstorno } from '@/features/finance/dados/gravar-lancamento';
import { mensalidadeDaPessoaOptions } from '@/features/finance/dados/leituras';
import { FALTA_O_MOTIVO } from '@/features/finance/lancamentos/PerguntaDoEstorno';
import { aparenciaDoMes } from '@/features/finance/mensalidades/aparencia-do-mes';
import { CasaDoMes, GradeDeMeses } from '@/features/finance/mensalidades/GradeDeMeses';
import {
  type EstornoAberto,
  LinhaDoPagamento,
} from '@/features/finance/mensalidades/LinhaDoPagamento';
import type {
  MensalidadesDoAno,
  PagamentoDaMensalidade,
  PessoaNaMensalidade,
} from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import {
  pagavel,
  ROTULO_DO_MES,
  situacaoNaMensalidade,
} from '@/features/finance/regras/mensalidades';
import { type Leitura, useLeitura } from '@/session/leitura';
import type { MemberResources } from '@/session/member-watcher';

type FolhaDaPessoaProps = {
  folha: Abertura<string>;
  /** Missing once he or she has left the ministry. */
  pessoa: PessoaNaMensalidade | undefined;
  /** Of the year that the months are from. */
  ano: Leitura<MensalidadesDoAno> | undefined;
  /**
   * Framed in the grid, and also the last month of the range for which the payments are read.
   */
  mesAtual: string;
  resources: MemberResources;
  ministerioId: string;
  acao: Acao;
  /** Asks for the payment of a month, or of any. */
  aoPagar: (mes?: string) => void;
  aoTerminarDeFechar: () => void;
};

/** One person's months and payments. */
export function FolhaDaPessoa({
  folha,
  pessoa,
  aoTerminarDeFechar,
  ...conteudo
}: FolhaDaPessoaProps) {
  // When the person disappears from the data, the sheet closes even though folha still says open.
  // The key mounts the content anew for another numero, so a half-typed reason is not carried over
  // to the next person.
  return (
    <Folha
      aberta={folha.aberta && pessoa !== undefined}
      aoMudar={folha.fechar}
      aoTerminarDeFechar={aoTerminarDeFechar}
      titulo={pessoa?.nome ?? ''}
      subtitulo={pessoa && situacaoNaMensalidade(pessoa).texto}
    >
      {pessoa ? <Conteudo key={folha.numero} {...conteudo} pessoa={pessoa} /> : null}
    </Folha>
  );
}

/**
 * Here the person is certain: the content is mounted only when there is one, so its hooks need not
 * deal with a missing one.
 */
type ConteudoProps = Omit<FolhaDaPessoaProps, 'folha' | 'pessoa' | 'aoTerminarDeFechar'> & {
  pessoa: PessoaNaMensalidade;
};

function Conteudo({
  pessoa,
  ano,
  mesAtual,
  resources,
  ministerioId,
  acao,
  aoPagar,
}: ConteudoProps) {
  const estilos = useEstilosDaGestao();
  const { selecao } = useCores();
  const { height } = useWindowDimensions();
  const aparencias = aparenciaDoMes[useEsquemaDeCor()];
  const { pessoaId, meses } = pessoa;
  // Asks for a range from the month before the current one up to the current one, but takes only
  // the payments from the answer. The months in the grid are those of pessoa.
  const leitura = useLeitura(({ api, scope }) =>
    mensalidadeDaPessoaOptions(
      api,
      scope,
      ministerioId,
      pessoaId,
      somarMeses(mesAtual, -1),
      mesAtual,
    ),
  );
  /** Here and not in its row, which is gone while it is scrolled away. */
  const [estorno, setEstorno] = useState<EstornoAberto>();

  // The reason is taken from the one open question, which belongs to the row that is confirming.
  // An empty one, or one of spaces, puts the question back with its error and sends nothing.
  const estornar = async (pagamento: PagamentoDaMensalidade) => {
    const motivo = estorno?.motivo.trim();
    if (!motivo) {
      setEstorno({ id: pagamento.id, motivo: '', erro: FALTA_O_MOTIVO });
      return;
    }
    const estornou = await escrever(
      acao,
      escritaDoEstorno(resources, ministerioId, pagamento, motivo),
      () => 'Pagamento estornado. Os meses dele voltaram a ficar em aberto.',
    );
    // Closes the question only if it is still this payment's. One that was opened for another
    // payment during the wait keeps its text. After a failure nothing is closed, and the reason
    // can be sent again.
    if (estornou) setEstorno((agora) => (agora?.id === pagamento.id ? undefined : agora));
  };

  return (
    <View style={estilos.folha}>
      <LeituraAntiga leitura={ano?.isError ? ano : leitura} />
      <Rotulo>{`Meses de ${meses[0]?.mes.slice(0, 4) ?? ''}`}</Rotulo>
      <GradeDeMeses>
        {meses.map((mes) => {
          // The current month changes only the border colour, on a copy: the appearance is shared
          // by all months of that situation.
          const cor = aparencias[mes.situacao];
          const atual = mes.mes === mesAtual;
          // A partly paid month tells what is still missing, as the bare word would not say how
          // much.
          const detalhe =
            mes.situacao === 'parcial'
              ? `falta ${formatarReais(mes.faltaCentavos)}`
              : ROTULO_DO_MES[mes.situacao];
          // Decides two things that must agree: whether a tap does anything, and whether the
          // spoken label offers a payment.
          const paga = pagavel(mes);
          return (
            <CasaDoMes
              key={mes.mes}
              mes={mes.mes}
              detalhe={detalhe}
              cor={atual ? { ...cor, borda: selecao } : cor}
              bordaGrossa={atual}
              rotuloAcessivel={`${rotuloDoMes(mes.mes)}: ${detalhe}${paga ? '. Registrar pagamento' : ''}`}
              onPress={paga ? () => aoPagar(mes.mes) : undefined}
            />
          );
        })}
      </GradeDeMeses>
      <Text style={estilos.textoSecundario}>
        Toque num mês em aberto para registrar o pagamento.
      </Text>
      <NoRodape>
        <BotaoLargo onPress={() => aoPagar()}>Registrar pagamento</BotaoLargo>
      </NoRodape>
      <Rotulo>Pagamentos</Rotulo>
      <CaixaDeAviso acao={acao} />
      {/* The sheet is as high from the start as its payments make it: no month slips from under the finger. */}
      <View style={{ minHeight: 0.36 * height }}>
        <Lida leitura={leitura} falha={falhaDaLeitura}>
          {({ pagamentos }) =>
            pagamentos.length === 0 ? (
              <Text style={estilos.textoSecundario}>Nenhum pagamento registrado ainda.</Text>
            ) : (
              <Cartao>
                <ListaLonga
                  itens={pagamentos}
                  chave={({ id }) => id}
                  linha={(pagamento, indice) => (
                    <LinhaDoPagamento
                      pagamento={pagamento}
                      primeira={indice === 0}
                      estorno={estorno?.id === pagamento.id ? estorno : undefined}
                      ocupado={acao.ocupado}
                      aoMudar={(novo) => {
                        acao.largar();
                        // The row sends the whole question or nothing, so opening, typing and
                        // cancelling all come through here.
                        setEstorno(novo);
                      }}
                      aoEstornar={() => estornar(pagamento)}
                    />
                  )}
                />
              </Cartao>
            )
          }
        </Lida>
      </View>
    </View>
  );
}
