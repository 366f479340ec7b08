/*
 * Books one payment that a person makes to an action. The people offered are the participants of
 * an enrolment or the members of the ministry for a collection; with nobody to offer, a message
 * replaces the form. Choosing a person fills in a suggested value, and the shortcuts for
 * instalments write into that same text. The button's label, the coverage and the notice of paying
 * too much are all worked out from it. Saving checks the fields, writes, and closes the sheet only
 * if the write succeeded.
 */
import { Text, View } from 'react-native';
import type { EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { churchToday } from '@/core/domain/church-time';
import { mesDeHoje } from '@/core/domain/datas';
import { type Acao, escrever } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { LeituraAntiga } from '@/design/feedback/Lida';
import { CampoDePessoa } from '@/design/form/CampoDePessoa';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Folha } from '@/design/kit/Folha';
import { Vazio } from '@/design/kit/Vazio';
import { FaixaDeParcelas } from '@/features/finance/acoes/FaixaDeParcelas';
import { CampoDeValor } from '@/features/finance/controles/CampoDeValor';
import { CamposDoPagamento } from '@/features/finance/controles/CamposDoPagamento';
import { useComprovante } from '@/features/finance/controles/comprovante';
import { escritaDaContribuicao } from '@/features/finance/dados/gravar-lancamento';
import type {
  DetalheDaAcao,
  FormaDePagamento,
  MembroDaAcao,
  PagamentoNaAcao,
  Parcela,
  ParticipanteDaAcao,
} from '@/features/finance/registros';
import { valorSugeridoNaAcao } from '@/features/finance/regras/acoes';
import { erroDoValor, formatarReais, lerReais, reaisDe } from '@/features/finance/regras/dinheiro';
import { atalhosDeParcelas, fraseDaCobertura, pendentes } from '@/features/finance/regras/parcelas';
import type { Leitura } from '@/session/leitura';
import type { MemberResources } from '@/session/member-watcher';

/** Who pays, where that is known when the sheet opens. */
export type PedidoDeContribuicao = {
  /**
   * Without it the form opens with nobody chosen, and the person has to be picked before anything
   * can be booked.
   */
  pessoaId?: string;
  /**
   * Comes with the request, not from the form, so a second try within the same opening hands over
   * the same object as the first.
   */
  envios: EnviosDoFormulario<PagamentoNaAcao>;
};

type FolhaDeContribuicaoProps = {
  folha: Abertura<PedidoDeContribuicao>;
  resources: MemberResources;
  ministerioId: string;
  acaoDoMinisterio: DetalheDaAcao;
  leitura: Leitura<DetalheDaAcao> | undefined;
  acao: Acao;
};

/** Books what one person gives to an action. */
export function FolhaDeContribuicao({ folha, ...formulario }: FolhaDeContribuicaoProps) {
  const { acaoDoMinisterio } = formulario;
  const inscricao = acaoDoMinisterio.modo === 'inscricao';
  const pessoas = inscricao ? acaoDoMinisterio.listaDeParticipantes : acaoDoMinisterio.membros;
  // The form needs the request, so nothing is drawn inside the sheet without one. This is asked
  // before looking at the people, or an empty sheet could show the message meant for an action
  // without participants.
  return (
    <Folha
      aberta={folha.aberta}
      aoMudar={folha.fechar}
      aoTerminarDeFechar={folha.saiu}
      titulo="Registrar contribuição"
      subtitulo={explicar(acaoDoMinisterio)}
    >
      {!folha.com ? null : pessoas.length > 0 ? (
        <FormularioDaContribuicao
          {...formulario}
          key={folha.numero}
          pedido={folha.com}
          aoTerminar={folha.fechar}
        />
      ) : inscricao ? (
        <Vazio titulo="Ninguém inscrito ainda">Escolha os participantes antes.</Vazio>
      ) : (
        <Vazio titulo="Ninguém no ministério ainda" />
      )}
    </Folha>
  );
}

/**
 * A collection is dealt with first, so the number of instalments matters only for an enrolment.
 */
function explicar({ nome, modo, parcelas }: DetalheDaAcao): string {
  if (modo === 'arrecadacao') return `Uma contribuição para ${nome}.`;
  return parcelas
    ? `Um pagamento das parcelas do ${nome}. Pode ser uma, várias de uma vez para antecipar, ou parte de uma.`
    : `Um pagamento da inscrição no ${nome}. Pode ser uma parcela.`;
}

/**
 * The value stays as typed text; cents are read from it on each render and are not stored beside
 * it.
 */
type Digitado = { pessoaId: string; valor: string; data: string; forma: FormaDePagamento };

type FormularioDaContribuicaoProps = Omit<FolhaDeContribuicaoProps, 'folha'> & {
  pedido: PedidoDeContribuicao;
  aoTerminar: () => void;
};

function FormularioDaContribuicao({
  pedido,
  resources,
  ministerioId,
  acaoDoMinisterio,
  leitura,
  acao,
  aoTerminar,
}: FormularioDaContribuicaoProps) {
  const estilos = useEstilosDaGestao();
  const { modo, listaDeParticipantes, membros } = acaoDoMinisterio;
  const inscricao = modo === 'inscricao';
  // Gives undefined for every person in a collection. What hangs on a participant, such as the
  // instalments and the notice of paying too much, therefore stays away there without asking for
  // the mode again.
  const participanteDe = (pessoaId: string | undefined) =>
    inscricao ? listaDeParticipantes.find((um) => um.pessoaId === pessoaId) : undefined;
  const sugerido = (pessoaId: string | undefined) =>
    reaisDe(valorSugeridoNaAcao(participanteDe(pessoaId)));

  // The suggestion is made for the person named in the request, if any. The date starts as today
  // by the church's clock, not by the phone's.
  const campos = useCampos<Digitado>(
    () => ({
      pessoaId: pedido.pessoaId ?? '',
      valor: sugerido(pedido.pessoaId),
      data: churchToday(),
      forma: 'pix',
    }),
    acao.largar,
  );
  const comprovante = useComprovante(resources.api);
  const { valores, erros, mudar, deTexto, em, conferir } = campos;
  const { valor, data, forma } = valores;
  // Undefined when the text can't be read as an amount; the button then goes without one.
  const centavos = lerReais(valor);
  const participante = participanteDe(valores.pessoaId);
  // Who has left since isn't offered, and shows as nobody: so nothing may be booked on him or her.
  const pessoa: MembroDaAcao | undefined = inscricao
    ? participante
    : membros.find(({ pessoaId }) => pessoaId === valores.pessoaId);
  const quem = {
    ...em('pessoaId'),
    // Person and value change together, so an amount suggested for one person is not left standing
    // for the next. It also replaces a value typed by hand, which is why it must come after the
    // spread and take the place of the plain handler.
    aoMudar: (pessoaId: string) => mudar({ pessoaId, valor: sugerido(pessoaId) }),
  };

  const registrar = async () => {
    const certo = conferir({
      pessoaId: pessoa ? undefined : 'Escolha a pessoa.',
      valor: erroDoValor(valor),
    });
    // conferir answers only yes or no, which doesn't tell the compiler that the person and the
    // cents exist. The two further tests do, and nothing is written without either of them.
    if (!certo || !pessoa || centavos === undefined) return;
    // The id comes from the person found in the current list, not straight from the form. A
    // receipt without a path is left undefined.
    const nova = {
      pessoaId: pessoa.pessoaId,
      valorCentavos: centavos,
      data,
      forma,
      comprovante: comprovante.caminho || undefined,
    };
    const registrou = await escrever(
      acao,
      escritaDaContribuicao(resources, ministerioId, acaoDoMinisterio.id, nova, pedido.envios),
      () => `Contribuição de ${formatarReais(centavos)} registrada.`,
    );
    // After a failure the form stays open with its values, ready for another try.
    if (registrou) aoTerminar();
  };

  // The button rests while a receipt is being sent, as its path would otherwise be missing from
  // the payment. Paying more than is missing brings a notice but doesn't stop the booking. The
  // shortcuts appear only while some instalment is still pending.
  return (
    <Formulario
      acao={acao}
      rotulo={centavos ? `Registrar ${formatarReais(centavos)}` : 'Registrar'}
      salvando="Registrando…"
      disabled={comprovante.enviando}
      aoSalvar={registrar}
    >
      <LeituraAntiga leitura={leitura} />
      {inscricao ? (
        <CampoDePessoa
          {...quem}
          rotulo="Participante"
          pessoas={listaDeParticipantes}
          detalhe={comoEsta}
        />
      ) : (
        <CampoDePessoa {...quem} rotulo="Quem" pessoas={membros} />
      )}
      <CampoDeValor {...deTexto('valor')} erro={erros.valor ?? erroDoValor(valor, false)} />
      {participante?.parcelas && pendentes(participante.parcelas).length > 0 ? (
        <Parcelas
          parcelas={participante.parcelas}
          centavos={centavos}
          aoEscolher={(quanto) => mudar({ valor: reaisDe(quanto) })}
        />
      ) : null}
      {participante && centavos && centavos > participante.faltaCentavos ? (
        <Text style={estilos.textoDoAviso}>
          {`${aMais(centavos, participante.faltaCentavos)} Se estiver certo, o valor entra inteiro na ação e fica como pago a mais.`}
        </Text>
      ) : null}
      <CamposDoPagamento campos={campos} comprovante={comprovante} />
    </Formulario>
  );
}

/**
 * The order matters. Nothing missing is "quitado", with or without instalments. After that,
 * somebody with instalments is judged only by what is past due: 200 reais missing and none of it
 * due reads "em dia", while without instalments it reads "falta" and the amount.
 */
function comoEsta({ faltaCentavos, parcelas, emAbertoCentavos }: ParticipanteDaAcao): string {
  if (faltaCentavos === 0) return 'quitado';
  if (!parcelas) return `falta ${formatarReais(faltaCentavos)}`;
  return emAbertoCentavos > 0 ? `${formatarReais(emAbertoCentavos)} vencido` : 'em dia';
}

/**
 * Called only when the value is above what is missing, so the difference is positive: 150 reais
 * against 100 missing says it passes by 50. With nothing missing, the difference would be the
 * whole value, so another sentence is used.
 */
const aMais = (centavos: number, falta: number) =>
  falta === 0
    ? 'Esta pessoa já quitou a inscrição.'
    : `O valor passa ${formatarReais(centavos - falta)} do que falta (${formatarReais(falta)}).`;

type ParcelasProps = {
  parcelas: readonly Parcela[];
  /** What is typed. */
  centavos: number | undefined;
  aoEscolher: (centavos: number) => void;
};

/** Which instalments the payment will cover. */
function Parcelas({ parcelas, centavos, aoEscolher }: ParcelasProps) {
  const estilos = useEstilosDaGestao();
  // Read once for both the coverage and the shortcuts, so that they judge by the same month.
  const mes = mesDeHoje();
  // Follows the typed amount, not the shortcut pressed. A shortcut is highlighted by comparing
  // cents, so typing its amount by hand lights it too. The sentence sits in a live region, so that
  // screen readers hear it change.
  const cobertura = fraseDaCobertura(parcelas, centavos, mes);
  return (
    <>
      <FaixaDeParcelas parcelas={parcelas} />
      <View style={estilos.acoes}>
        {atalhosDeParcelas(parcelas, mes).map((atalho) => (
          <BotaoPequeno
            key={atalho.rotulo}
            label={`${atalho.rotulo} · ${formatarReais(atalho.centavos)}`}
            destaque={centavos === atalho.centavos}
            onPress={() => aoEscolher(atalho.centavos)}
          />
        ))}
      </View>
      {cobertura ? (
        <View accessible role="status" aria-live="polite">
          <Text style={estilos.textoDoAviso}>{cobertura}</Text>
        </View>
      ) : null}
    </>
  );
}
