/*
 * Shows the record of one child, found by its id in the ministry's whole list and not read by
 * itself. Ficha keeps that reading, the classes and one acao, which the edit sheet and the button
 * for activating share, so either write disables both buttons on the card. Both writes go through
 * a function that edicaoDaFicha makes from the child as it stood when the button was pressed. The
 * guardians who check the child in come from a reading of their own, in Responsaveis, while the
 * emergency contacts are part of the record.
 */
import { StyleSheet, Text, View } from 'react-native';
import { idadeEmAnos, isoToBrDate } from '@/core/domain/datas';
import { rotaDaGestao } from '@/core/rotas';
import { abrirFora } from '@/design/abrir-fora';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida, naoMostrar } from '@/design/feedback/Lida';
import { Phone } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { Rosto } from '@/design/kit/Rosto';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { useCores } from '@/design/theme';
import { CorDaTurma } from '@/features/kids/gestao/CorDaTurma';
import { type FichaAberta, FolhaDaCrianca } from '@/features/kids/gestao/criancas/FolhaDaCrianca';
import { edicaoDaFicha, relerAposRecusa } from '@/features/kids/gestao/criancas/gravar-ficha';
import { Responsaveis } from '@/features/kids/gestao/criancas/Responsaveis';
import {
  faixaDaTurma,
  telefoneParaDiscar,
  textoDaIdade,
} from '@/features/kids/gestao/criancas/regras';
import { Destaque } from '@/features/kids/gestao/Destaque';
import { useCriancasKids, useTurmasKids } from '@/features/kids/gestao/leituras';
import type { Contato, Crianca, Turma } from '@/features/kids/gestao/registros';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useNaFrenteDesde } from '@/session/use-ao-aparecer';
import { useChurchToday } from '@/session/use-church-today';

/**
 * Here crianca is the id from the route. Below the screen it is passed on as criancaId, and
 * crianca means the record.
 */
type FichaDaCriancaScreenProps = { ministerioId: string; crianca: string };

/** Everything that the kids' team knows of one child, and who answers for it. */
export const FichaDaCriancaScreen = ({ ministerioId, crianca }: FichaDaCriancaScreenProps) => (
  <TelaDaGestao
    ministerioId={ministerioId}
    titulo="Ficha da criança"
    voltar={{ nome: 'Crianças', rota: rotaDaGestao('criancas', ministerioId) }}
    exige="kids"
    aoAtualizar={useReler(ministerioId)}
  >
    {(gestao) => <Ficha gestao={gestao} criancaId={crianca} />}
  </TelaDaGestao>
);

function Ficha({ gestao, criancaId }: { gestao: Gestao; criancaId: string }) {
  const { resources, ministerio } = gestao;
  const criancas = useCriancasKids(ministerio.id);
  // Stays undefined until the classes are read, and is passed on like that so that the card
  // doesn't claim a child has no class too early.
  const turmas = useTurmasKids(ministerio.id)?.data;
  // One value for the record, the care notes and the guardians, so that all three judge the age of
  // their readings from the same moment.
  const naFrenteDesde = useNaFrenteDesde();
  const acao = useAcao(
    relerAposRecusa(resources, ministerio.id),
    'Não foi possível salvar. Verifique a conexão e tente de novo.',
  );
  // Holds the child together with the function that changes it, both set by editar.
  const folha = useAbertura<FichaAberta>();
  // Looked up outside Lida as well, for the parts that don't stand inside it. It is undefined both
  // before the first reading and when no child has this id, and then neither the care notes nor
  // the guardians are drawn.
  const aberta = criancas?.data?.find(({ id }) => id === criancaId);

  const salvar = async (ficha: Crianca) => {
    // Taken from the opened sheet and not made anew here, so the change starts from the child that
    // the form was filled with, even if the list was read again in the meantime.
    const { mudar } = folha.com ?? {};
    // Without mudar nothing is written. The sheet closes only after a write that succeeded;
    // otherwise it stays open with what was typed.
    if (mudar && (await escrever(acao, mudar(ficha), () => 'Ficha atualizada.'))) folha.fechar();
  };
  const editar = (crianca: Crianca) => {
    // The sheet and the screen share this acao, so an earlier "Ficha atualizada." would otherwise
    // greet whoever opens the form again.
    acao.setAviso(null);
    // Both must come from the same child: the form is filled from one, and the write begins from
    // the other.
    folha.abrir({ crianca, mudar: edicaoDaFicha(resources, ministerio.id, crianca) });
  };
  const alternar = (crianca: Crianca) => {
    const mudar = edicaoDaFicha(resources, ministerio.id, crianca);
    // Sends the whole record with ativo turned round. The message goes by the value before the
    // change: a child that was active has just been made inactive.
    return escrever(acao, mudar({ ...crianca, ativo: !crianca.ativo }), () =>
      crianca.ativo ? 'Criança desativada. Ela sai das listas e do check-in.' : 'Criança ativada.',
    );
  };

  return (
    <>
      <Lida leitura={criancas} antiga="esconder" naFrenteDesde={naFrenteDesde}>
        {(lista) => {
          // Searches the list that Lida hands over, so a child is called missing only when there
          // is a list to miss it in, not while one is being loaded.
          const crianca = lista.find(({ id }) => id === criancaId);
          // The buttons get this very record, which keeps what they change in step with what is on
          // the card.
          return crianca ? (
            <Identidade
              crianca={crianca}
              turmas={turmas}
              baseUrl={resources.api.baseUrl}
              ocupado={acao.ocupado}
              aoEditar={() => editar(crianca)}
              aoAlternar={() => alternar(crianca)}
            />
          ) : (
            <Vazio titulo="Criança não encontrada">Volte à lista e abra de novo.</Vazio>
          );
        }}
      </Lida>
      {/* This notice, and those of the guardians, outlive a list that can't be read again. */}
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      {criancas && aberta && !naoMostrar(criancas, naFrenteDesde) ? (
        <Cuidados crianca={aberta} />
      ) : null}
      {aberta ? (
        <Responsaveis gestao={gestao} crianca={aberta} naFrenteDesde={naFrenteDesde} />
      ) : null}
      <FolhaDaCrianca
        folha={folha}
        turmas={turmas}
        baseUrl={resources.api.baseUrl}
        acao={acao}
        aoSalvar={salvar}
      />
    </>
  );
}

/** What to mind with the child, whom to call and who may fetch it. */
function Cuidados({ crianca }: { crianca: Crianca }) {
  const estilos = useEstilosDaGestao();
  // A text that is empty or null takes its block away with it. The allergy is the one block
  // without a tone of its own choosing here, so it gets the default of Destaque while the other
  // two are neutral.
  const { alergias, observacoesSaude, observacoes, autorizaTerceiros } = crianca;
  // The contacts and the line on who may fetch the child are drawn for every record. If others are
  // allowed but no names were given, a dash stands in their place.
  return (
    <>
      {alergias ? <Destaque titulo="Alergia" texto={alergias} /> : null}
      {observacoesSaude ? <Destaque tom="neutro" titulo="Saúde" texto={observacoesSaude} /> : null}
      {observacoes ? <Destaque tom="neutro" titulo="Observações" texto={observacoes} /> : null}
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Contatos de emergência
      </Rotulo>
      <Contatos contatos={crianca.responsaveis} />
      <Text style={estilos.textoSecundario}>
        {autorizaTerceiros
          ? `Também podem buscar: ${crianca.pessoasAutorizadas ?? '—'}`
          : 'Só os responsáveis podem buscar.'}
      </Text>
    </>
  );
}

/**
 * The card keeps no state and writes nothing; what its two buttons do is decided by Ficha.
 */
type IdentidadeProps = {
  crianca: Crianca;
  /** Missing while they haven't been read. */
  turmas: readonly Turma[] | undefined;
  baseUrl: string;
  /**
   * True while any write of the record runs, from the sheet or from this card, and it disables
   * both buttons.
   */
  ocupado: boolean;
  aoEditar: () => void;
  /**
   * Turns the child active or inactive at once, without a question first; pressing again turns it
   * back.
   */
  aoAlternar: () => void;
};

function Identidade({ crianca, turmas, baseUrl, ocupado, aoEditar, aoAlternar }: IdentidadeProps) {
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  const { nome, apelido, foto, dataNascimento, ativo, revisaoPendente, autorizaImagem } = crianca;
  // Undefined can mean three things, and the chip tells them apart. A child without turmaId has no
  // class, and neither has one whose id isn't among the classes read. If it has an id but the
  // classes aren't there yet, no chip is drawn.
  const turma = turmas?.find(({ id }) => id === crianca.turmaId);
  // Age and date of birth. Either may come out empty, and the filter before the join drops it, so
  // no dot is left standing alone.
  const nascimento = [textoDaIdade(idadeEmAnos(dataNascimento, hoje)), isoToBrDate(dataNascimento)];
  return (
    <Cartao style={estilos.cartao}>
      <View style={tela.identidade}>
        <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={72} />
        <View style={tela.nome}>
          <Text role="heading" style={estilos.forte}>
            {nome}
          </Text>
          {apelido ? <Text style={estilos.textoSecundario}>{`“${apelido}”`}</Text> : null}
          <Text style={estilos.textoSecundario}>{nascimento.filter(Boolean).join(' · ')}</Text>
        </View>
      </View>
      <View style={estilos.acoes}>
        {turma ? (
          <Chip emVariasLinhas icone={<CorDaTurma cor={turma.cor} tamanho={10} />}>
            {`${turma.nome} · ${faixaDaTurma(turma)}`}
          </Chip>
        ) : turmas || !crianca.turmaId ? (
          <Chip>Sem turma</Chip>
        ) : null}
        <Chip estado={ativo ? 'confirmada' : 'neutro'}>{ativo ? 'Ativa' : 'Inativa'}</Chip>
        {revisaoPendente ? <Chip estado="aguardando">Aguardando revisão</Chip> : null}
        <Chip estado={autorizaImagem ? 'neutro' : 'substituto'}>
          {autorizaImagem ? 'Imagem autorizada' : 'Imagem sem autorização'}
        </Chip>
      </View>
      <View style={estilos.acoes}>
        <BotaoPequeno destaque label="Editar ficha" disabled={ocupado} onPress={aoEditar} />
        <BotaoPequeno
          label={ativo ? 'Desativar' : 'Ativar'}
          disabled={ocupado}
          onPress={aoAlternar}
        />
      </View>
    </Cartao>
  );
}

/**
 * These are the people written in the record, with a name and a phone to call. Being here doesn't
 * let anybody check the child in; that takes a link, which Responsaveis manages.
 */
function Contatos({ contatos }: { contatos: readonly Contato[] }) {
  const { textoSecundario } = useEstilosDaGestao();
  const cores = useCores();
  // Returns before the card, which would otherwise be drawn as an empty frame.
  if (contatos.length === 0) return <Text style={textoSecundario}>Nenhum contato na ficha.</Text>;
  return (
    <Cartao>
      {contatos.map(({ nome, telefone }, indice) => {
        // The row shows the phone as it was written, and only this converted form goes into the
        // call. When it is empty, the icon, the label and the press all go together, and the row
        // is plain text that promises no call.
        const numero = telefoneParaDiscar(telefone);
        return (
          <Linha
            // biome-ignore lint/suspicious/noArrayIndexKey: two may be the same.
            key={indice}
            primeira={indice === 0}
            titulo={nome}
            subtitulo={telefone}
            fim={numero ? <Phone size={18} color={cores.textoSecundario} /> : undefined}
            accessibilityLabel={numero ? `Ligar para ${nome}, ${telefone}` : undefined}
            onPress={numero ? () => abrirFora(`tel:${numero}`) : undefined}
          />
        );
      })}
    </Cartao>
  );
}

/**
 * The flex on the name gives it the width left beside the photo, so a long one wraps instead of
 * pushing past the card.
 */
const tela = StyleSheet.create({
  identidade: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  nome: { flex: 1, gap: 2 },
});
