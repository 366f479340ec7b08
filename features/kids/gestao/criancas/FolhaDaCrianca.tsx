/*
 * Draws the sheet that serves both a new child and the editing of one, told apart by whether a
 * record came with the opening. The form works on its own values: formularioDaCrianca makes them
 * from the record, validarCrianca checks them, and fichaDoFormulario turns them back into a record
 * for aoSalvar. It writes nothing itself; the caller does that and closes the sheet on success.
 * The form is keyed by the number of the opening, so a new number starts it afresh instead of
 * showing what was typed before.
 */
import { StyleSheet, Text, View } from 'react-native';
import { idadeEmAnos } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { Chave } from '@/design/form/Chave';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { Opcoes } from '@/design/form/Opcoes';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Escolha } from '@/design/kit/Escolha';
import { Folha } from '@/design/kit/Folha';
import { Rosto } from '@/design/kit/Rosto';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import { CorDaTurma } from '@/features/kids/gestao/CorDaTurma';
import type { edicaoDaFicha, NovaFicha } from '@/features/kids/gestao/criancas/gravar-ficha';
import {
  faixaDaTurma,
  fichaDoFormulario,
  formularioDaCrianca,
  textoDaIdade,
  turmasDaIdade,
  validarCrianca,
} from '@/features/kids/gestao/criancas/regras';
import { useFoto } from '@/features/kids/gestao/criancas/use-foto';
import { GrupoDeOpcoes } from '@/features/kids/gestao/GrupoDeOpcoes';
import type { Crianca, Turma } from '@/features/kids/gestao/registros';
import { useChurchToday } from '@/session/use-church-today';

/**
 * Comes in two shapes: crianca with mudar for an edit, or nova alone for a registration. The type
 * doesn't enforce this, which is why both screens check for their part before they write.
 */
export type FichaAberta = {
  /**
   * Its presence also picks the title of the sheet and the label of the button, "Salvar" or
   * "Cadastrar".
   */
  crianca?: Crianca;
  /** For that child. */
  mudar?: ReturnType<typeof edicaoDaFicha>;
  /** Without one: for a new child. */
  nova?: NovaFicha;
};

type FormularioProps = {
  /** Missing while they haven't been read. */
  turmas: readonly Turma[] | undefined;
  baseUrl: string;
  /**
   * Belongs to the caller, who runs the write with it; the form shows its state and message.
   */
  acao: Acao;
  /**
   * Gets a complete record, already checked. The promise tells when the attempt is over but not
   * whether it succeeded, so closing the sheet is left to the caller.
   */
  aoSalvar: (ficha: Crianca) => Promise<void>;
};

/**
 * The sheet keeps folha and the closing step for itself and spreads the rest into the form, so a
 * new property of the form needs adding only to FormularioProps.
 */
type FolhaDaCriancaProps = FormularioProps & {
  folha: Abertura<FichaAberta>;
  /**
   * The list of children uses it to move on to the new record after the sheet is gone. The
   * record's own screen has nowhere to go and leaves it out.
   */
  aoTerminarDeFechar?: () => void;
};

/** The sheet in which the kids' team registers a child or edits its record. */
export const FolhaDaCrianca = ({ folha, aoTerminarDeFechar, ...resto }: FolhaDaCriancaProps) => (
  <Folha
    aberta={folha.aberta}
    aoMudar={folha.fechar}
    aoTerminarDeFechar={aoTerminarDeFechar}
    titulo={folha.com?.crianca ? 'Editar criança' : 'Nova criança'}
    subtitulo={
      folha.com?.crianca?.nome ??
      'Depois de cadastrar, ligue os responsáveis para o check-in pelo celular.'
    }
  >
    <FormularioDaCrianca key={folha.numero} crianca={folha.com?.crianca} {...resto} />
  </Folha>
);

/**
 * There is no option for leaving it open. Pressing the chosen one again does that, by setting the
 * value back to empty.
 */
const SEXOS = [
  { valor: 'F', rotulo: 'Feminino' },
  { valor: 'M', rotulo: 'Masculino' },
];

function FormularioDaCrianca({
  crianca,
  turmas: lidas,
  baseUrl,
  acao,
  aoSalvar,
}: FormularioProps & { crianca?: Crianca }) {
  // One day for the age, the latest date that can be picked and the check on saving, so the three
  // can't disagree around midnight.
  const hoje = useChurchToday();
  // An empty list lets the code below go through the classes before they are read. Where unread
  // and none must be told apart, lidas is asked instead.
  const turmas = lidas ?? [];
  // The names of the fields tie it all together: em and deTexto connect an input to its value,
  // lugar marks where a field stands, and mudar takes just the fields that change.
  const { valores, erros, mudar, deTexto, em, lugar, conferir } = useCampos(
    () => formularioDaCrianca(crianca),
    acao.largar,
  );
  // A picked photo becomes a value of the form like any other and reaches aoSalvar with the rest.
  // Saving is disabled while one is being picked, so the record can't go out without it.
  const escolha = useFoto((foto) => mudar({ foto }));
  const textos = useTextos();
  const { foto, turmaId } = valores;
  // Null while no age can be told from the date, and then the note that no class accepts this age
  // is held back.
  const idade = idadeEmAnos(valores.dataNascimento, hoje);
  // Only these are offered. Before the classes are read this is empty too, so the note about the
  // age also asks for lidas.
  const turmasQueAceitam = turmasDaIdade(turmas, idade);

  // A new date can put the child outside its class. Since only classes that accept the age are
  // drawn, a class kept in spite of that would stay in the values without being marked anywhere.
  const mudarNascimento = (dataNascimento: string) => {
    // None or one, but as a list, so that turmasDaIdade can judge it by the same rule that picks
    // the options.
    const escolhida = turmas.filter(({ id }) => id === turmaId);
    // With a class for ages 3 to 5 and a date that makes the child 7 instead of 4, nothing is left
    // of the list and fica is false.
    const fica = turmasDaIdade(escolhida, idadeEmAnos(dataNascimento, hoje)).length > 0;
    // While the classes are unread nothing can be said against the chosen one, so it stays. Date
    // and class change in one call, so no drawing falls between the two.
    mudar({ dataNascimento, turmaId: fica || !lidas ? turmaId : '' });
  };
  // The check comes first, and a failed one ends it there: conferir takes the errors found and
  // answers whether the form may go on. The original record is given to both steps, and is
  // undefined for a new child.
  const salvar = () =>
    conferir(validarCrianca(valores, { hoje, turmas, crianca })) &&
    aoSalvar(fichaDoFormulario(valores, crianca));

  // A field without an error may still have an entry in erros, so the general message asks whether
  // any entry holds something. Further down, the review switch shows the opposite of
  // revisaoPendente, and whether it is drawn depends on the original record: going by the form's
  // value, it would vanish as soon as it was turned on. The names of others who may fetch the
  // child are hidden with their switch, but nothing here empties them.
  return (
    <Formulario
      acao={acao}
      rotulo={crianca ? 'Salvar' : 'Cadastrar'}
      disabled={escolha.escolhendo}
      erro={Object.values(erros).some(Boolean) ? 'Confira os campos marcados.' : undefined}
      aoSalvar={salvar}
    >
      <View style={estilos.foto}>
        <Rosto nome={valores.nome || '?'} foto={foto} baseUrl={baseUrl} tamanho={72} />
        <View style={estilos.aoLado}>
          <View style={estilos.botoes}>
            <BotaoPequeno
              label={foto ? 'Trocar foto' : 'Galeria'}
              disabled={escolha.escolhendo}
              onPress={() => escolha.trocar('galeria')}
            />
            <BotaoPequeno
              label="Câmera"
              disabled={escolha.escolhendo}
              onPress={() => escolha.trocar('camera')}
            />
            {foto ? (
              <BotaoPequeno
                label="Tirar foto"
                disabled={escolha.escolhendo}
                onPress={escolha.tirar}
              />
            ) : null}
          </View>
          <TextoDeErro texto={escolha.erro} />
        </View>
      </View>
      <CampoDeTexto
        rotulo="Nome completo"
        {...deTexto('nome')}
        autoCapitalize="words"
        maxLength={200}
      />
      <CampoRotulado
        ref={lugar('dataNascimento')}
        ditoPeloCampo
        rotulo="Data de nascimento"
        erro={erros.dataNascimento ?? undefined}
        ajuda={textoDaIdade(idade)}
      >
        <NativeBirthDateField
          value={valores.dataNascimento}
          maxIso={hoje}
          comErro={Boolean(erros.dataNascimento)}
          onChange={mudarNascimento}
        />
      </CampoRotulado>
      <Opcoes
        rotulo="Sexo"
        opcoes={SEXOS}
        {...em('sexo')}
        aoMudar={(sexo) => mudar({ sexo: sexo === valores.sexo ? '' : sexo })}
      />
      <View style={estilos.grupo}>
        <GrupoDeOpcoes ref={lugar('turmaId')} rotulo="Turma" erro={erros.turmaId ?? undefined}>
          <Escolha
            radio
            texto="Sem turma"
            marcada={turmaId === ''}
            ultima={turmasQueAceitam.length === 0}
            onPress={() => mudar({ turmaId: '' })}
          />
          {turmasQueAceitam.map((turma, indice) => (
            <Escolha
              key={turma.id}
              radio
              inicio={<CorDaTurma cor={turma.cor} />}
              texto={turma.nome}
              detalhe={faixaDaTurma(turma)}
              marcada={turmaId === turma.id}
              ultima={indice === turmasQueAceitam.length - 1}
              onPress={() => mudar({ turmaId: turma.id })}
            />
          ))}
        </GrupoDeOpcoes>
        {lidas && idade !== null && turmasQueAceitam.length === 0 ? (
          <Text style={textos.ajudaDoCampo}>{`Nenhuma turma aceita ${textoDaIdade(idade)}.`}</Text>
        ) : null}
      </View>
      {crianca?.revisaoPendente ? (
        <Chave
          rotulo="Revisada pela equipe Kids"
          ajuda="A ficha veio do responsável pelo app e aguarda conferência."
          valor={!valores.revisaoPendente}
          aoMudar={(revisada) => mudar({ revisaoPendente: !revisada })}
        />
      ) : null}

      <Rotulo role="heading" style={estilos.parte}>
        Responsável principal
      </Rotulo>
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('responsavelNome')}
        autoCapitalize="words"
        maxLength={200}
      />
      <CampoDeTexto
        rotulo="Telefone"
        {...deTexto('responsavelTelefone')}
        // What is wrong with the two stands under the name.
        onChangeText={(responsavelTelefone) =>
          mudar({ responsavelTelefone, responsavelNome: valores.responsavelNome })
        }
        placeholder="(11) 99999-0000"
        ajuda="Contato de emergência. Quem faz o check-in pelo celular se liga na ficha."
        keyboardType="phone-pad"
        maxLength={40}
      />

      <Rotulo role="heading" style={estilos.parte}>
        Saúde
      </Rotulo>
      <CampoDeTexto
        rotulo="Alergias"
        {...deTexto('alergias')}
        placeholder="Ex.: amendoim, lactose…"
        maxLength={500}
      />
      <CampoDeTexto
        multiline
        rotulo="Observações de saúde"
        {...deTexto('observacoesSaude')}
        maxLength={2000}
      />
      <CampoDeTexto multiline rotulo="Observações" {...deTexto('observacoes')} maxLength={2000} />

      <Rotulo role="heading" style={estilos.parte}>
        Autorizações
      </Rotulo>
      <Chave
        rotulo="Autoriza uso de imagem"
        ajuda="Fotos e vídeos da criança podem ser usados."
        {...em('autorizaImagem')}
      />
      <Chave
        rotulo="Autoriza retirada por terceiros"
        ajuda="Pessoas além dos responsáveis principais."
        {...em('autorizaTerceiros')}
      />
      {valores.autorizaTerceiros ? (
        <CampoDeTexto
          rotulo="Pessoas autorizadas"
          {...deTexto('pessoasAutorizadas')}
          placeholder="Ex.: Avó Lúcia, Tio Marcos"
          maxLength={500}
        />
      ) : null}
    </Formulario>
  );
}

/**
 * The photo's buttons may wrap, since there are three of them once a photo is set and they share
 * the row with a picture 72 wide.
 */
const estilos = StyleSheet.create({
  foto: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  aoLado: { flex: 1, gap: 6 },
  botoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  grupo: { gap: 6 },
  parte: { marginTop: 8 },
});
