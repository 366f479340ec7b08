/*
 * Shows one person's standing in an action: the figures, the instalments, the payments and, for a
 * participant of an enrolment, the plan. The sheet reads the record by the person's id, and once
 * it is there Lida hands it to Ficha, which lays out the parts. Booking a payment is left to the
 * caller, who gets the person's id through aoPagar. Opening a receipt and changing the plan share
 * one acao, whose notice appears above the payments.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { isoToBrDate, rotuloDoMes } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { Rotulo } from '@/design/kit/Rotulo';
import { useCores } from '@/design/theme';
import { FaixaDeParcelas } from '@/features/finance/acoes/FaixaDeParcelas';
import { PlanoDaPessoa } from '@/features/finance/acoes/PlanoDaPessoa';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { fichaNaAcaoOptions } from '@/features/finance/dados/leituras';
import { verComprovante } from '@/features/finance/lancamentos/gestos';
import type {
  DetalheDaAcao,
  FichaNaAcao,
  PagamentoNaAcao,
  SituacaoDaParcela,
} from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { detalheDoPagamento } from '@/features/finance/regras/lancamentos';
import { useLeitura } from '@/session/leitura';
import type { MemberResources } from '@/session/member-watcher';

type FolhaDaFichaProps = {
  /** Opened with the person's id. */
  folha: Abertura<string>;
  resources: MemberResources;
  ministerioId: string;
  acaoDoMinisterio: DetalheDaAcao;
  acao: Acao;
  aoPagar: (pessoaId: string) => void;
  aoTerminarDeFechar: () => void;
};

/** What one person owes in an action, and has paid. */
export function FolhaDaFicha({ folha, aoTerminarDeFechar, ...conteudo }: FolhaDaFichaProps) {
  const { ministerioId, acaoDoMinisterio } = conteudo;
  const estilos = useEstilosDaGestao();
  // The id counts only while the sheet is on the screen. Otherwise it is undefined, and useLeitura
  // gets false in place of a query. The condition sits in the argument because a hook must be
  // called on every render.
  const pessoaId = folha.naTela ? folha.com : undefined;
  const leitura = useLeitura(
    pessoaId !== undefined &&
      (({ api, scope }) =>
        fichaNaAcaoOptions(api, scope, ministerioId, acaoDoMinisterio.id, pessoaId)),
  );
  const { listaDeParticipantes, contribuintes, nome } = acaoDoMinisterio;
  // Gives the title a name before the record has been read. Both lists are searched, participants
  // first, because somebody may have contributed without being a participant. The name from the
  // record wins as soon as it is there, and without either the title is empty.
  const conhecida = [...listaDeParticipantes, ...contribuintes].find(
    (pessoa) => pessoa.pessoaId === pessoaId,
  );
  return (
    <Folha
      aberta={folha.aberta}
      aoMudar={folha.fechar}
      aoTerminarDeFechar={aoTerminarDeFechar}
      titulo={leitura?.data?.nome ?? conhecida?.nome ?? ''}
      subtitulo={nome}
    >
      <View style={estilos.folha}>
        <Lida leitura={leitura} antiga="avisar" falha={falhaDaLeitura}>
          {(ficha) => <Ficha {...conteudo} key={folha.numero} ficha={ficha} />}
        </Lida>
      </View>
    </Folha>
  );
}

type FichaProps = Omit<FolhaDaFichaProps, 'folha' | 'aoTerminarDeFechar'> & {
  ficha: FichaNaAcao;
};

function Ficha({ ficha, resources, ministerioId, acaoDoMinisterio, acao, aoPagar }: FichaProps) {
  const estilos = useEstilosDaGestao();
  // The empty default serves only the strip and the list of months, which then stay away. Numeros
  // gets the record itself, because there missing instalments change both the figure and its
  // label.
  const { pessoaId, participa, pagamentos, parcelas = [] } = ficha;
  const inscricao = acaoDoMinisterio.modo === 'inscricao';
  // Keeps the notice that was already there when this record was first shown; the setter is left
  // out, so it never changes. Comparing it with the current one tells an old notice from one that
  // came while the sheet was open, and only the latter gets deFolha. The key taken from the
  // opening's number makes this start over each time.
  const [avisoDeAntes] = useState(acao.aviso);
  // A payment can be booked while the action isn't closed. An enrolment takes it only from
  // somebody who takes part, since a contributor may be listed who no longer does or never did; a
  // collection takes it from anybody. The plan needs both an enrolment and a participant, but
  // stays visible after closing.
  return (
    <View style={estilos.folha}>
      <Numeros ficha={ficha} />
      {parcelas.length > 0 ? (
        <>
          <FaixaDeParcelas parcelas={parcelas} />
          <Text style={estilos.textoSecundario}>
            {parcelas
              .map(
                ({ numero, mes, situacao }) =>
                  `${numero}ª ${rotuloDoMes(mes)} ${COMO_ESTA[situacao]}`,
              )
              .join(' · ')}
          </Text>
        </>
      ) : null}
      {!acaoDoMinisterio.encerrada && (!inscricao || participa) ? (
        <BotaoLargo onPress={() => aoPagar(pessoaId)}>Registrar pagamento</BotaoLargo>
      ) : null}
      <Rotulo>Pagamentos</Rotulo>
      {/* What is pressed below, such as the plan's button, may be out of its sight. */}
      <CaixaDeAviso deFolha={acao.aviso !== avisoDeAntes} acao={acao} />
      {pagamentos.length === 0 ? (
        <Text style={estilos.textoSecundario}>Nenhum pagamento ainda.</Text>
      ) : (
        <Cartao>
          {pagamentos.map((pagamento, indice) => (
            <Pagamento
              key={pagamento.id}
              pagamento={pagamento}
              primeira={indice === 0}
              aoVer={(caminho) => verComprovante({ resources, ministerioId, acao }, caminho)}
            />
          ))}
        </Cartao>
      )}
      <Text style={estilos.textoSecundario}>
        Para estornar, use os lançamentos da ação, logo abaixo dos participantes.
      </Text>
      {inscricao && participa ? (
        <PlanoDaPessoa
          // Anew once it has been saved, by whomever.
          key={JSON.stringify([
            pessoaId,
            ficha.valorProprioCentavos,
            ficha.parcelaPropriaCentavos,
            ficha.primeiraParcelaPropria,
          ])}
          ficha={ficha}
          resources={resources}
          ministerioId={ministerioId}
          acaoDoMinisterio={acaoDoMinisterio}
          acao={acao}
        />
      ) : null}
    </View>
  );
}

/**
 * Completes the line of each instalment, after its number and month. The Record type makes the
 * compiler ask for words for every situation.
 */
const COMO_ESTA: Readonly<Record<SituacaoDaParcela, string>> = {
  paga: 'paga',
  parcial: 'paga em parte',
  aberta: 'em aberto',
  futura: 'a vencer',
};

function Numeros({ ficha }: { ficha: FichaNaAcao }) {
  const { ok, destrutivo } = useCores();
  const { deveCentavos, pagoCentavos, participa, parcelas } = ficha;
  // With instalments the figure is what is already due, without them all that is missing. Somebody
  // who still owes 200 reais, 50 of them past due, sees 50 under "Vencido" in the first case and
  // 200 under "Falta" in the second. It turns to the warning colour only above zero. "Deve" is
  // left out when there is no amount at all, while an amount of zero is still shown.
  const falta = parcelas ? ficha.emAbertoCentavos : ficha.faltaCentavos;
  return (
    <GradeDeNumeros>
      {deveCentavos === undefined ? null : (
        <Numero cartao rotulo="Deve" valor={formatarReais(deveCentavos)} />
      )}
      <Numero cartao rotulo="Pagou" valor={formatarReais(pagoCentavos)} cor={ok} />
      {participa ? (
        <Numero
          cartao
          rotulo={parcelas ? 'Vencido' : 'Falta'}
          valor={formatarReais(falta)}
          cor={falta > 0 ? destrutivo : undefined}
        />
      ) : null}
    </GradeDeNumeros>
  );
}

type PagamentoProps = {
  pagamento: PagamentoNaAcao;
  primeira: boolean;
  /**
   * Gets the receipt's path, and is called only for a payment that has one.
   */
  aoVer: (comprovante: string) => void;
};

function Pagamento({ pagamento, primeira, aoVer }: PagamentoProps) {
  const { forte } = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  const { valorCentavos, data, comprovante, estornado, parcelas } = pagamento;
  // The instalments a payment went to, as text: [2, 3] gives "2ª, 3ª" and ends up as "parcelas 2ª,
  // 3ª", while [2] gives "parcela 2ª". A payment tied to none adds no such words to the detail.
  const numeros = parcelas.map((numero) => `${numero}ª`).join(', ');
  const valor = formatarReais(valorCentavos);
  // A reversed payment stays in the list, greyed and struck through, and its receipt can still be
  // opened.
  return (
    <Linha
      primeira={primeira}
      titulo={
        <Text
          style={[
            forte,
            estornado && { color: textoSecundario, textDecorationLine: 'line-through' },
          ]}
        >
          {valor}
        </Text>
      }
      subtitulo={detalheDoPagamento(
        pagamento,
        numeros && `${parcelas.length === 1 ? 'parcela' : 'parcelas'} ${numeros}`,
      )}
      fim={
        comprovante ? (
          <BotaoPequeno
            label="Comprovante"
            rotuloAcessivel={`Comprovante de ${valor}, ${isoToBrDate(data)}`}
            onPress={() => aoVer(comprovante)}
          />
        ) : undefined
      }
    />
  );
}
