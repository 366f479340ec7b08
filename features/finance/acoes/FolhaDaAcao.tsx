/*
 * Shows the sheet that creates an action or edits one. What is typed lives in a single form state,
 * which the nested field groups share through campos. Where one choice can touch several fields, a
 * helper from the rules takes the current values and the new choice, and its result goes to mudar.
 * Saving checks the fields, turns the typed text into data, hands it to aoSalvar and closes the
 * sheet only if that resolves to true.
 */
import { Text } from 'react-native';
import { mesDeHoje } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { type Campos, useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import type { Abertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { CampoDeValor } from '@/features/finance/controles/CampoDeValor';
import { SeletorDeMes } from '@/features/finance/controles/SeletorDeMes';
import type { DadosDaAcao, ModoDaAcao } from '@/features/finance/registros';
import { erroDoValor } from '@/features/finance/regras/dinheiro';
import {
  type AcaoDigitada,
  acaoDigitada,
  type ComoPaga,
  comTantasParcelas,
  dadosDigitados,
  descreverParcelas,
  lerParcelas,
  noModo,
  pagandoAssim,
  podeFicarSemValor,
  terminaDepoisDoEvento,
} from '@/features/finance/regras/formulario-da-acao';

type FolhaDaAcaoProps = {
  /**
   * The number becomes the form's key: a new one mounts a fresh form, so nothing typed at an
   * earlier opening lingers.
   */
  folha: Pick<Abertura, 'aberta' | 'numero' | 'fechar'>;
  aoTerminarDeFechar: () => void;
  /** As it was when the sheet was opened; a new action without it. */
  editando?: DadosDaAcao;
  acao: Acao;
  /** Whether it was saved. Then the sheet closes. */
  aoSalvar: (dados: DadosDaAcao) => Promise<boolean>;
};

/** What an action is called, and how money comes in for it. */
export const FolhaDaAcao = ({ folha, aoTerminarDeFechar, ...formulario }: FolhaDaAcaoProps) => (
  <Folha
    aberta={folha.aberta}
    aoMudar={folha.fechar}
    aoTerminarDeFechar={aoTerminarDeFechar}
    titulo={formulario.editando ? 'Editar ação' : 'Nova ação'}
    subtitulo="Um acampamento, um evento, uma campanha — com o dinheiro que entra para ela e o que ela gasta."
  >
    <FormularioDaAcao {...formulario} key={folha.numero} aoTerminar={folha.fechar} />
  </Folha>
);

const MODOS: readonly { valor: ModoDaAcao; rotulo: string }[] = [
  { valor: 'inscricao', rotulo: 'Inscrição' },
  { valor: 'arrecadacao', rotulo: 'Arrecadação' },
];

const COMO_PAGAM: readonly { valor: ComoPaga; rotulo: string }[] = [
  { valor: 'livre', rotulo: 'No tempo de cada um' },
  { valor: 'parcelas', rotulo: 'Em parcelas mensais' },
];

/**
 * Shared by the check on saving and the one made while typing, so that both say the same.
 */
const SEM_PARCELAS = 'Escolha de 2 a 36 parcelas.';

type FormularioDaAcaoProps = Pick<FolhaDaAcaoProps, 'editando' | 'acao' | 'aoSalvar'> & {
  aoTerminar: () => void;
};

function FormularioDaAcao({ editando, acao, aoSalvar, aoTerminar }: FormularioDaAcaoProps) {
  const estilos = useEstilosDaGestao();
  const campos = useCampos<AcaoDigitada>(() => acaoDigitada(editando, mesDeHoje()), acao.largar);
  const { valores, mudar, deTexto, em, conferir } = campos;
  const { modo, como } = valores;
  const inscricao = modo === 'inscricao';
  // Both conditions count, as como is a field of its own beside modo. With modo 'arrecadacao' this
  // is false whatever como says, so the goal is asked for and the number of instalments is not
  // checked.
  const emParcelas = inscricao && como === 'parcelas';
  const semValor = podeFicarSemValor(editando);

  const salvar = async () => {
    // Each field gets a message or undefined, which means it is fine. A name of nothing but spaces
    // is trimmed to nothing and refused. The instalments are checked only while their field is on
    // the screen; otherwise a bad number left there could block the saving with no field to show
    // why. The value may be missing only where podeFicarSemValor allows it for the action being
    // edited.
    const certo = conferir({
      nome: valores.nome.trim() ? undefined : 'Dê um nome à ação.',
      parcelas: emParcelas && !lerParcelas(valores.parcelas) ? SEM_PARCELAS : undefined,
      valor: erroDoValor(valores.valor, !semValor),
    });
    if (!certo) return;
    // Whether the action is closed is not asked in the form, so it is carried over from the one
    // being edited: passing plain false would save a closed action as open. A new action starts
    // open. If aoSalvar resolves to false, the sheet stays with everything typed.
    if (await aoSalvar(dadosDigitados(valores, editando?.encerrada ?? false))) aoTerminar();
  };

  // One typed valor serves three cases: the goal of a collection, the value per participant of an
  // enrolment paid freely, and the value of each instalment. Only the label and the fields around
  // it change. The mode can be chosen only while creating; when editing, a sentence stands in its
  // place.
  return (
    <Formulario acao={acao} rotulo={editando ? 'Salvar' : 'Criar ação'} aoSalvar={salvar}>
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('nome')}
        placeholder="Ex.: Acampamento 2026"
        maxLength={80}
      />
      {editando ? (
        <Text style={estilos.textoSecundario}>
          {`${inscricao ? 'Inscrição' : 'Arrecadação'} — o modo não muda depois de criada a ação.`}
        </Text>
      ) : (
        <Opcoes
          botoes
          rotulo="Como o dinheiro entra"
          opcoes={MODOS}
          valor={modo}
          aoMudar={(novo) => mudar(noModo(valores, novo))}
          ajuda={
            inscricao
              ? 'Cada participante deve um valor.'
              : 'Uma meta, e quem puder oferta quanto puder.'
          }
        />
      )}
      {inscricao ? (
        <Opcoes
          botoes
          rotulo="Como cada um paga"
          opcoes={COMO_PAGAM}
          valor={como}
          aoMudar={(novo) => mudar(pagandoAssim(valores, novo))}
        />
      ) : null}
      {emParcelas ? (
        <Parcelamento campos={campos} />
      ) : (
        <Valor campos={campos} rotulo={inscricao ? 'Valor por participante (R$)' : 'Meta (R$)'} />
      )}
      <CampoDeDataOuHora
        rotulo="Data do evento (opcional)"
        vazio="Escolher data"
        vazioFalado="Sem data"
        modo="date"
        opcional
        {...em('data')}
      />
      <CampoDeTexto
        rotulo="Descrição (opcional)"
        {...deTexto('descricao')}
        placeholder="Ex.: No Sítio Boa Vista, de sexta a domingo."
        multiline
        maxLength={400}
      />
    </Formulario>
  );
}

/**
 * The whole form state is passed down, not single values, so that a nested field can change
 * several of its fields at once.
 */
type ComCampos = { campos: Campos<AcaoDigitada> };

function Valor({ campos, rotulo }: ComCampos & { rotulo: string }) {
  // Typing a value also clears repartido, in the same change, so the two cannot drift apart. The
  // handler comes after the spread of deTexto in order to win over one from there. The error found
  // on saving goes first; without it the text is checked as it is typed, but not for being empty.
  const { valores, erros, mudar, deTexto } = campos;
  return (
    <CampoDeValor
      {...deTexto('valor')}
      rotulo={rotulo}
      onChangeText={(valor) => mudar({ valor, repartido: undefined })}
      erro={erros.valor ?? erroDoValor(valores.valor, false)}
    />
  );
}

function Parcelamento({ campos }: ComCampos) {
  const estilos = useEstilosDaGestao();
  // A new number of instalments goes through comTantasParcelas together with the current values,
  // instead of being set alone, since other fields may have to follow it. The text is read by the
  // same lerParcelas that salvar uses, so a number accepted here is accepted there. The sentence
  // about ending after the event is only a notice: salvar does not look at it.
  const { valores, mudar, deTexto, em } = campos;
  const descricao = descreverParcelas(valores);
  return (
    <>
      <CampoDeTexto
        rotulo="Parcelas"
        {...deTexto('parcelas')}
        onChangeText={(parcelas) => mudar(comTantasParcelas(valores, parcelas))}
        erro={lerParcelas(valores.parcelas) ? undefined : SEM_PARCELAS}
        keyboardType="number-pad"
        maxLength={2}
      />
      <Valor campos={campos} rotulo="Valor de cada parcela (R$)" />
      <SeletorDeMes rotulo="Primeira parcela" {...em('primeiraParcela')} />
      {descricao ? <Text style={estilos.textoSecundario}>{descricao}</Text> : null}
      {terminaDepoisDoEvento(valores) ? (
        <Text style={estilos.textoSecundario}>
          A última parcela cai depois do evento. Se for isso mesmo, pode seguir.
        </Text>
      ) : null}
    </>
  );
}
