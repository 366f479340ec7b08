/*
 * The form that books a payment of the monthly fee. The person decides which window of months is
 * read; the ticked months, the credit and the typed amount then go through contaDoPagamento, which
 * yields what is suggested and what is left over. Almost everything on the screen is derived from
 * that on each draw, and state holds just what was entered. On sending, the window is kept as it
 * was shown until the outcome is certain, so a payment in doubt can be sent again unchanged.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { isAmbiguousWriteError } from '@/core/api/errors';
import { novosEnvios, verAntesDeEnviar } from '@/core/data/criar-conferindo';
import type { Escrita } from '@/core/data/escrita';
import { churchToday } from '@/core/domain/church-time';
import { contagem } from '@/core/domain/contagem';
import { rotuloDoMes } from '@/core/domain/datas';
import { corComOpacidade } from '@/design/colors';
import { type Acao, escrever } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { LeituraAntiga, Lida } from '@/design/feedback/Lida';
import { CampoDePessoa } from '@/design/form/CampoDePessoa';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Folha } from '@/design/kit/Folha';
import { raios, useCores } from '@/design/theme';
import { CampoDeValor } from '@/features/finance/controles/CampoDeValor';
import { CamposDoPagamento } from '@/features/finance/controles/CamposDoPagamento';
import { useComprovante } from '@/features/finance/controles/comprovante';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { escritaDaMensalidade } from '@/features/finance/dados/gravar-lancamento';
import { mensalidadeDaPessoaOptions } from '@/features/finance/dados/leituras';
import { LugarDaGrade } from '@/features/finance/mensalidades/GradeDeMeses';
import { MesesDoPagamento } from '@/features/finance/mensalidades/MesesDoPagamento';
import type {
  DestinoDoExcedente,
  FormaDePagamento,
  MensalidadeDaPessoa,
  PagamentoDaMensalidade,
  PessoaNaMensalidade,
} from '@/features/finance/registros';
import { erroDoValor, formatarReais, lerReais, reaisDe } from '@/features/finance/regras/dinheiro';
import {
  anoDoCredito,
  contaDoPagamento,
  fraseDosMeses,
  janelaDoPagamento,
  mesesDoAtalho,
  pagavel,
} from '@/features/finance/regras/mensalidades';
import { useLeitura } from '@/session/leitura';
import type { MemberResources } from '@/session/member-watcher';

/** Who pays, and which month: as far as that is known when the sheet opens. */
export type PedidoDePagamento = { pessoaId?: string; mes?: string };

type FolhaDePagamentoProps = {
  folha: Abertura<PedidoDePagamento>;
  resources: MemberResources;
  ministerioId: string;
  pessoas: readonly PessoaNaMensalidade[];
  mesAtual: string;
  acao: Acao;
};

/** Books what somebody has paid, for the months that it covers. */
export const FolhaDePagamento = ({ folha, ...formulario }: FolhaDePagamentoProps) => (
  <Folha
    aberta={folha.aberta}
    aoMudar={folha.fechar}
    titulo="Registrar pagamento"
    subtitulo="Entra no caixa como mensalidade, com os meses que o pagamento cobre."
  >
    <FormularioDoPagamento
      {...formulario}
      key={folha.numero}
      pedido={folha.com ?? {}}
      aoTerminar={folha.fechar}
    />
  </Folha>
);

type Digitado = {
  pessoaId: string;
  /**
   * The marks as they were made. Some may no longer be payable after a new reading, so the sums
   * use marcados instead.
   */
  meses: readonly string[];
  /** Until something is typed, the amount follows the months. */
  valor: string | undefined;
  /** What is to become of a surplus, and of which: after a read it may be another one. */
  excedente: { sobra: number; destino: DestinoDoExcedente } | undefined;
  data: string;
  forma: FormaDePagamento;
};

type FormularioDoPagamentoProps = Omit<FolhaDePagamentoProps, 'folha'> & {
  pedido: PedidoDePagamento;
  aoTerminar: () => void;
};

function FormularioDoPagamento({
  pedido,
  resources,
  ministerioId,
  pessoas,
  mesAtual,
  acao,
  aoTerminar,
}: FormularioDoPagamentoProps) {
  const estilos = useEstilosDaGestao();
  const cores = useCores();
  // A month from the request is ticked at once, but counts only when the window has been read and
  // shows it as payable.
  const campos = useCampos<Digitado>(
    () => ({
      pessoaId: pedido.pessoaId ?? '',
      meses: pedido.mes ? [pedido.mes] : [],
      valor: undefined,
      excedente: undefined,
      data: churchToday(),
      forma: 'pix',
    }),
    acao.largar,
  );
  const comprovante = useComprovante(resources.api);
  // One for the life of the form: a second try must meet the same object that the first one was
  // sent with.
  const [envios] = useState(() => novosEnvios<PagamentoDaMensalidade>());
  /** What the form showed when it was sent. */
  const [enviada, setEnviada] = useState<{ pessoaId: string; janela: MensalidadeDaPessoa }>();

  const { valores, erros, mudar, conferido, em, lugar, conferir } = campos;
  const { data, forma } = valores;
  const pessoa = pessoas.find(({ pessoaId }) => pessoaId === valores.pessoaId);
  // Besides the current month, the person's first overdue month and the requested one go into the
  // window, so it changes with the person.
  const { de, ate } = janelaDoPagamento(mesAtual, pessoa?.mesesEmAtraso[0], pedido.mes);
  // With no person chosen there is nothing to read, and the months are not shown either.
  const leitura = useLeitura(
    pessoa &&
      (({ api, scope }) =>
        mensalidadeDaPessoaOptions(api, scope, ministerioId, pessoa.pessoaId, de, ate)),
  );
  // While nobody knows whether it has arrived, it may be what covers its months: they must stay ticked, so
  // that the same payment can be sent again, or another one in its place.
  const janela = enviada && enviada.pessoaId === pessoa?.pessoaId ? enviada.janela : leitura?.data;
  // Empty until the window is there, and then nothing can be ticked or owed.
  const meses = janela?.meses ?? [];
  // A month that somebody else has booked meanwhile is none of them any more.
  const marcados = valores.meses.filter((marcado) =>
    meses.some((mes) => mes.mes === marcado && pagavel(mes)),
  );
  // An untouched amount is passed as undefined, which is different from a typed one that cannot be
  // read only in what is shown, not here. A sobra above zero is a surplus and one below zero is
  // what is missing: -1500 is shown as 15 reais short.
  const { devido, creditoUsado, sugerido, sobra, ordenados, proximo } = contaDoPagamento(
    meses,
    marcados,
    janela?.creditos ?? [],
    valores.valor === undefined ? undefined : lerReais(valores.valor),
  );
  // The year named in the choice to keep a surplus as credit. Without one, that choice is not
  // offered.
  const credito = anoDoCredito(meses, ordenados);
  // An emptied field is an empty text and not undefined, so it stays empty and the suggestion does
  // not jump back in under the cursor.
  const valor = valores.valor ?? reaisDe(sugerido);
  const centavos = lerReais(valor);
  // An answer holds only for the surplus it was given for. If 2000 was to become credit and a new
  // reading leaves 1500, the question is open again.
  const destino = valores.excedente?.sobra === sobra ? valores.excedente.destino : undefined;

  // With other months it is asked anew what is to become of a surplus.
  const marcar = (marcas: readonly string[]) => mudar({ meses: marcas, excedente: undefined });

  // The special message needs three things: no amount, something owed, and nothing suggested. That
  // is the case when 5000 is owed and credit covers all of it. Any other amount gets the usual
  // check, which is told whether a missing one counts as an error.
  const erroNoValor = (obrigatorio: boolean) =>
    obrigatorio && !valor.trim() && devido > 0 && sugerido === 0
      ? SO_COM_PAGAMENTO
      : erroDoValor(valor, obrigatorio);

  // Checks, keeps the window, sends, and then acts on one of three outcomes. The values used are
  // those of the draw in which the button was pressed.
  const registrar = async () => {
    // Missing months are reported only once there is a person, because without one they cannot be
    // seen. A surplus without a destination stops the sending too.
    const certo = conferir({
      pessoaId: pessoa ? undefined : 'Escolha quem pagou.',
      meses:
        pessoa && ordenados.length === 0 ? 'Marque os meses que este pagamento cobre.' : undefined,
      valor: erroNoValor(true),
      excedente: sobra > 0 && !destino ? 'Escolha o que fazer com o excedente.' : undefined,
    });
    if (!certo || !pessoa || !janela || centavos === undefined) return;
    // Hands over the payments known from the shown window, before the write that uses the same
    // envios is built.
    verAntesDeEnviar(envios, janela.pagamentos);
    // Set before the write starts, because a new reading could arrive during it and untick the
    // very months being paid. It is tied to the person, so choosing somebody else goes back to the
    // reading.
    setEnviada({ pessoaId: pessoa.pessoaId, janela });
    // Sends the months as the sum has ordered them. An empty receipt path is left out, and so is a
    // destination when nothing is left over.
    const escrita = escritaDaMensalidade(
      resources,
      ministerioId,
      {
        pessoaId: pessoa.pessoaId,
        meses: ordenados,
        valorCentavos: centavos,
        data,
        forma,
        comprovante: comprovante.caminho || undefined,
        excedente: sobra > 0 ? destino : undefined,
      },
      envios,
    );
    const resultado = await pagar(acao, escrita, centavos);
    // Only a certain success closes the sheet.
    if (resultado === 'pago') aoTerminar();
    // After a refusal nothing was booked, so the form may go by the current reading again. In
    // doubt neither line applies, and the kept window stays with its ticks.
    if (resultado === 'recusado') setEnviada(undefined);
  };

  // The button names the amount only if it can be read and is not zero. Choosing a person or a
  // shortcut drops a typed amount, so it follows the new months again; typing an amount drops only
  // the answer about the surplus.
  return (
    <Formulario
      acao={acao}
      rotulo={centavos ? `Registrar ${formatarReais(centavos)}` : 'Registrar'}
      salvando="Registrando…"
      // Before its months are known, nobody can say what the payment covers.
      disabled={comprovante.enviando || (pessoa !== undefined && !janela)}
      aoSalvar={registrar}
    >
      <CampoDePessoa
        rotulo="Quem pagou"
        pessoas={pessoas}
        {...em('pessoaId')}
        aoMudar={(pessoaId) =>
          mudar({ pessoaId, meses: [], valor: undefined, excedente: undefined })
        }
        detalhe={emAtraso}
      />
      {pessoa ? (
        <CampoRotulado rotulo="Meses que este pagamento cobre" {...conferido('meses')}>
          <View style={estilos.acoes}>
            {ATALHOS.map(({ rotulo, atalho }) => (
              <BotaoPequeno
                key={rotulo}
                label={rotulo}
                disabled={!janela}
                onPress={() =>
                  mudar({
                    meses: mesesDoAtalho(meses, atalho, mesAtual),
                    valor: undefined,
                    excedente: undefined,
                  })
                }
              />
            ))}
          </View>
          <LeituraAntiga leitura={leitura} />
          {janela ? (
            <MesesDoPagamento meses={meses} marcados={marcados} aoMarcar={marcar} />
          ) : (
            <LugarDaGrade de={de} ate={ate}>
              <Lida leitura={leitura} falha={falhaDaLeitura}>
                {() => null}
              </Lida>
            </LugarDaGrade>
          )}
        </CampoRotulado>
      ) : null}
      {creditoUsado > 0 ? (
        <Text style={estilos.textoSecundario}>
          {`Crédito de ${formatarReais(creditoUsado)} desta pessoa abatido neste pagamento.`}
        </Text>
      ) : null}
      <CampoDeValor
        {...conferido('valor')}
        rotulo="Valor recebido (R$)"
        value={valor}
        onChangeText={(texto) => mudar({ valor: texto, excedente: undefined })}
        // A missing amount shows after a try, and goes when the months suggest one.
        erro={erroNoValor(Boolean(erros.valor))}
        ajuda={
          devido > 0
            ? `Devido: ${formatarReais(sugerido)} (${contagem(ordenados.length, 'mês', 'meses')}${creditoUsado > 0 ? ', já com o crédito' : ''})`
            : undefined
        }
      />
      {sobra > 0 ? (
        <View
          ref={lugar('excedente')}
          style={[daFolha.nota, { borderWidth: 1, borderColor: cores.compromisso }]}
        >
          <Text style={estilos.textoDoAviso}>
            {`O valor é ${formatarReais(sobra)} maior que o devido`}
          </Text>
          <Opcoes
            botoes
            rotulo="O que fazer com o excedente?"
            opcoes={[
              {
                valor: 'proximo_mes',
                rotulo: proximo ? `Abater em ${rotuloDoMes(proximo)}` : 'Abater na próxima',
              },
              ...(credito
                ? [{ valor: 'credito_ano', rotulo: `Crédito para ${credito}` } as const]
                : []),
            ]}
            valor={destino}
            aoMudar={(novo: DestinoDoExcedente) => mudar({ excedente: { sobra, destino: novo } })}
            erro={erros.excedente ?? undefined}
          />
        </View>
      ) : null}
      {sobra < 0 && centavos ? (
        <Text style={estilos.textoSecundario}>
          {`Pagamento parcial: faltam ${formatarReais(-sobra)}. O último mês fica parcial até completar.`}
        </Text>
      ) : null}
      <CamposDoPagamento campos={campos} comprovante={comprovante} />
      {ordenados.length > 0 ? (
        <View style={[daFolha.nota, { backgroundColor: corComOpacidade(cores.ok, 0.12) }]}>
          <Text style={estilos.textoDoAviso}>{fraseDosMeses(ordenados)}</Text>
        </View>
      ) : null}
    </Formulario>
  );
}

/** The church books no payment of nothing, and uses credit with a payment alone. */
const SO_COM_PAGAMENTO =
  'O crédito cobre estes meses, mas só é usado junto com um pagamento. Marque mais um mês ou informe um valor.';

/**
 * A shortcut is either the word for the overdue months or a number of months, and replaces the
 * ticks instead of adding to them.
 */
const ATALHOS = [
  { rotulo: 'Só os atrasados', atalho: 'atrasados' },
  { rotulo: '1 mês', atalho: 1 },
  { rotulo: 'Semestre', atalho: 6 },
  { rotulo: 'Ano', atalho: 12 },
] as const;

/**
 * The detail beside a name in the list of people. Nobody gets a line saying zero: one overdue
 * month is named, several are counted.
 */
function emAtraso({ mesesEmAtraso }: PessoaNaMensalidade) {
  const [primeiro] = mesesEmAtraso;
  if (!primeiro) return undefined;
  return mesesEmAtraso.length === 1
    ? `1 mês em atraso: ${rotuloDoMes(primeiro)}`
    : `${mesesEmAtraso.length} meses em atraso`;
}

/**
 * Tells a refusal from a doubt, which the result of escrever alone does not: it only says whether
 * the write succeeded. The write is therefore wrapped so that its error can be looked at on the
 * way.
 */
async function pagar(acao: Acao, escrita: Escrita<unknown>, centavos: number) {
  // Stays false unless an error proves a refusal, so whatever is unclear counts as doubt.
  let recusado = false;
  const gravar = () =>
    escrita.gravar().catch((erro) => {
      // The error is thrown on, because escrever must still see the failure.
      recusado = !isAmbiguousWriteError(erro);
      throw erro;
    });
  const pago = await escrever(
    acao,
    { ...escrita, gravar },
    () => `Pagamento de ${formatarReais(centavos)} registrado.`,
  );
  if (pago) return 'pago';
  // In doubt the payment may have arrived, and the caller must not treat it as refused.
  return recusado ? 'recusado' : 'em dúvida';
}

const daFolha = StyleSheet.create({
  nota: { gap: 12, padding: 14, borderRadius: raios.cartao },
});
