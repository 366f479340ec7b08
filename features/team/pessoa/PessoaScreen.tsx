/*
 * Shows one member of a ministry's team to its leaders, with the cards from which they change
 * functions, tie, permissions and membership. The screen reads team, functions and schedules side
 * by side, and looks the person up in the team's list by id, so a change in that list reaches
 * every card. Below it, one action is shared by all the writes: it disables the controls while
 * busy and carries the notice with the result. That notice floats over the page, moves into the
 * page once the person has left the team, and isn't floated while the function editor is open.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import type { MinistrySummary } from '@/core/data/ministries';
import { semanaEDia } from '@/core/domain/datas';
import { rotaDaGestao } from '@/core/rotas';
import { AvisoFlutuante } from '@/design/feedback/AvisoFlutuante';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { MessageCircle } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPilula } from '@/design/kit/BotaoPilula';
import { Cartao } from '@/design/kit/Cartao';
import { Funcao } from '@/design/kit/Funcao';
import { LinhaDeNavegacao } from '@/design/kit/LinhaDeNavegacao';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { Rosto } from '@/design/kit/Rosto';
import { Segmentos } from '@/design/kit/Segmentos';
import { SectionLink, TituloDeSecao } from '@/design/kit/TituloDeSecao';
import { Vazio } from '@/design/kit/Vazio';
import { useCores } from '@/design/theme';
import { temDireito } from '@/features/management/direito';
import { type Gestao, useGestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { CamadaFlutuante, useFlutuante } from '@/features/ministry-shell/CamadaFlutuante';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import { useLinhasDaEquipe } from '@/features/services/leituras';
import type { FuncaoDoMinisterio, VinculoNaEquipe } from '@/features/team/equipe/dados';
import { EditorDeFuncoes } from '@/features/team/equipe/EditorDeFuncoes';
import { Etiqueta } from '@/features/team/equipe/Etiqueta';
import { type GestosDaPessoa, gestosDaPessoa, podeSobre } from '@/features/team/equipe/gestos';
import {
  useAcaoDaEquipe,
  useEquipeDaGestao,
  useFuncoesDaGestao,
} from '@/features/team/equipe/leituras';
import { usePergunta } from '@/features/team/equipe/pergunta';
import {
  cargoDaPessoa,
  funcoesDaPessoa,
  numerosDaPessoa,
  perguntaParaTirar,
  ROTULO_DO_VINCULO,
} from '@/features/team/equipe/regras';
import { termosDaEquipe } from '@/features/team/equipe/termos';
import { useChurchToday } from '@/session/use-church-today';

type PessoaScreenProps = {
  ministerioId: string;
  /** The person's id. */
  pessoa: string;
};

/**
 * One array for all renders, so that the list doesn't look new each time while the functions
 * aren't read yet.
 */
const NENHUMA: readonly FuncaoDoMinisterio[] = [];

/** One person of a ministry's team, for its leaders. */
export function PessoaScreen({ ministerioId, pessoa }: PessoaScreenProps) {
  // May be undefined at first. The hooks below run regardless, and the page's children get a
  // gestao that is there.
  const { gestao } = useGestao(ministerioId);
  const equipe = useEquipeDaGestao(ministerioId);
  const funcoes = useFuncoesDaGestao(ministerioId);
  // The schedules feed the figures, which show in service ministries alone; so the flag is truthy
  // just for who has the right, in such a ministry.
  const linhas = useLinhasDaEquipe(ministerioId, temDireito(gestao) && gestao?.ministerio.servico);
  const { titulo } = termosDaEquipe(gestao?.ministerio);
  return (
    <CamadaFlutuante>
      <TelaDaGestao
        ministerioId={ministerioId}
        titulo={titulo}
        semCabecalho
        voltar={{ nome: titulo, rota: rotaDaGestao('equipe', ministerioId) }}
        aoAtualizar={() => Promise.all([equipe?.refetch(), funcoes?.refetch(), linhas?.refetch()])}
      >
        {(aberta) => (
          <Lida
            leitura={equipe}
            falha="Não foi possível carregar esta pessoa. Verifique a conexão."
          >
            {(pessoas) => (
              <NaEquipe
                gestao={aberta}
                pessoa={pessoas.find(({ id }) => id === pessoa)}
                funcoes={funcoes?.data ?? NENHUMA}
                linhas={linhas?.data}
              />
            )}
          </Lida>
        )}
      </TelaDaGestao>
    </CamadaFlutuante>
  );
}

type NaEquipeProps = {
  gestao: Gestao;
  /** Missing for who isn't in the team. */
  pessoa: PessoaDaEquipe | undefined;
  /**
   * Empty also while they are being read or couldn't be; the functions card is then left out, and
   * the rest of the page still shows.
   */
  funcoes: readonly FuncaoDoMinisterio[];
  /** The team's schedules; missing until they are read. */
  linhas: readonly LinhaDaEscala[] | undefined;
};

/**
 * Keeps the action and the editor above the choice between the person's cards and Ausente. When a
 * removal takes the person out of the list, this component stays mounted, and with it the notice
 * that offers to undo.
 */
function NaEquipe({ gestao, pessoa, funcoes, linhas }: NaEquipeProps) {
  const { ministerio } = gestao;
  const acao = useAcaoDaEquipe(ministerio.id);
  const gestos = gestosDaPessoa(gestao, acao);
  const editor = useAbertura<PessoaDaEquipe>();
  // One notice, one place: with the editor on screen or the person gone, the floating one gets
  // null. It must stand before the early return, as a hook has to run on every render.
  useFlutuante(
    // Who isn't there any more has the notice on the page, where it stays.
    <AvisoFlutuante acao={{ ...acao, aviso: editor.naTela || !pessoa ? null : acao.aviso }} />,
  );

  if (!pessoa) return <Ausente ministerio={ministerio} acao={acao} />;
  return (
    <>
      <Apresentacao pessoa={pessoa} gestao={gestao} aoAbrirWhatsApp={gestos.abrirWhatsApp} />
      {ministerio.servico ? <Numeros pessoa={pessoa} linhas={linhas} /> : null}
      {funcoes.length > 0 ? (
        <Funcoes
          pessoa={pessoa}
          funcoes={funcoes}
          aoEditar={() => {
            // The editor is given the same action, so a notice from an earlier change would
            // otherwise still be in it when it opens.
            acao.setAviso(null);
            // The person goes in with the call, since the editor is mounted all along and has no
            // pessoa of its own in its props.
            editor.abrir(pessoa);
          }}
        />
      ) : null}
      <Vinculo pessoa={pessoa} ocupado={acao.ocupado} aoMudar={gestos.mudarVinculo} />
      <Permissoes pessoa={pessoa} gestao={gestao} ocupado={acao.ocupado} gestos={gestos} />
      <Saida pessoa={pessoa} gestao={gestao} acao={acao} aoTirar={gestos.tirar} />
      <View style={estilos.sobOAviso} />
      <EditorDeFuncoes
        abertura={editor}
        funcoes={funcoes}
        acao={acao}
        aoSalvar={gestos.salvarFuncoes}
      />
    </>
  );
}

type AusenteProps = { ministerio: MinistrySummary; acao: Acao };

/**
 * Tells two absences apart. While the action is busy, or its notice has a way back, the person was
 * taken out on this page and the text points to Desfazer; otherwise the list changed elsewhere, or
 * the person wasn't in it to begin with.
 */
function Ausente({ ministerio, acao }: AusenteProps) {
  const { titulo, de, em } = termosDaEquipe(ministerio);
  // Taken out from here, and not by another leader.
  const tirada = acao.ocupado || acao.aviso?.volta !== undefined;
  return (
    <>
      <CaixaDeAviso acao={acao} />
      {tirada ? (
        <Vazio titulo={`Saiu ${de}`}>Se foi sem querer, toque em Desfazer no aviso.</Vazio>
      ) : (
        <Vazio titulo={`Não está ${em}`}>
          Talvez outra pessoa da liderança tenha mudado a lista.
        </Vazio>
      )}
      <BotaoLargo
        secundaria
        onPress={() => router.dismissTo(rotaDaGestao('equipe', ministerio.id))}
      >
        {`Voltar para ${titulo.toLowerCase()}`}
      </BotaoLargo>
    </>
  );
}

type DaPessoa = { pessoa: PessoaDaEquipe };

/** "Diácono · Voluntário · Sem conta no app"; most volunteers are called so twice. */
const quemE = (pessoa: PessoaDaEquipe): string => {
  const { tipoVinculo, userId } = pessoa;
  // An entry may be undefined or false: no tie gives the one, having an account the other.
  const partes = [
    cargoDaPessoa(pessoa),
    tipoVinculo && ROTULO_DO_VINCULO[tipoVinculo],
    userId === undefined && 'Sem conta no app',
  ];
  // The Set drops the repeated word and keeps the order: "Voluntário", "Voluntário", false becomes
  // "Voluntário". The filter has to come before the join, or the false would be written out.
  return [...new Set(partes)].filter(Boolean).join(' · ');
};

type ApresentacaoProps = DaPessoa & {
  gestao: Gestao;
  aoAbrirWhatsApp: GestosDaPessoa['abrirWhatsApp'];
};

/**
 * The card at the top: face, name and what the person is. Badges take their row only if there is
 * one to show, and the WhatsApp button depends on podeSobre, as do the other things a leader may
 * do to this person.
 */
function Apresentacao({ pessoa, gestao, aoAbrirWhatsApp }: ApresentacaoProps) {
  const textos = useEstilosDaGestao();
  const { nome, foto, lidera, tesoureiro } = pessoa;
  return (
    <Cartao style={[textos.cartao, estilos.centro]}>
      <Rosto nome={nome} foto={foto} baseUrl={gestao.resources.api.baseUrl} tamanho={88} />
      <View style={[estilos.centro, estilos.nome]}>
        <Text role="heading" style={[textos.titulo, estilos.aoCentro]}>
          {nome}
        </Text>
        <Text style={[textos.textoSecundario, estilos.aoCentro]}>{quemE(pessoa)}</Text>
      </View>
      {lidera || tesoureiro ? (
        <View style={textos.acoes}>
          {lidera ? <Etiqueta forte texto="Admin" /> : null}
          {tesoureiro ? <Etiqueta texto="Cuida do caixa" /> : null}
        </View>
      ) : null}
      {podeSobre(gestao, pessoa).whatsapp ? (
        <BotaoPilula
          Icone={MessageCircle}
          rotulo="WhatsApp"
          rotuloAcessivel={`Conversar com ${nome} no WhatsApp`}
          onPress={() => aoAbrirWhatsApp(pessoa)}
        />
      ) : null}
    </Cartao>
  );
}

/** From here on somebody is as good as always there. */
const BOA_CONFIRMACAO = 80;

/**
 * Stands on the page before the schedules are read, so that the cards below don't jump when the
 * figures come.
 */
function Numeros({ pessoa, linhas }: DaPessoa & Pick<NaEquipeProps, 'linhas'>) {
  // The church's day, not the device's, divides the schedules done from the next one.
  const hoje = useChurchToday();
  const { ok } = useCores();
  const { cartao } = useEstilosDaGestao();
  // Undefined until the schedules are read; that is what tells waiting from having no figure.
  const numeros = linhas && numerosDaPessoa(linhas, pessoa.id, hoje);
  // The default brings "not read" and "nothing to confirm" to the same null, so the percentage and
  // its colour need a single check.
  const { confirmacao = null, proxima } = numeros ?? {};
  // "…" means not read yet, "—" read but without a value. With ?? a 0 stays a 0; || would turn no
  // schedules done into a dash.
  const lido = (valor: string | number | null | undefined) => (numeros ? (valor ?? '—') : '…');
  return (
    <Cartao style={cartao}>
      <GradeDeNumeros>
        <Numero rotulo="Escalas" valor={lido(numeros?.feitas)} />
        <Numero
          rotulo="Confirmou"
          valor={lido(confirmacao === null ? null : `${confirmacao}%`)}
          cor={confirmacao !== null && confirmacao >= BOA_CONFIRMACAO ? ok : undefined}
        />
        <Numero rotulo="Próxima" valor={lido(proxima && semanaEDia(proxima).toLowerCase())} />
      </GradeDeNumeros>
    </Cartao>
  );
}

type FuncoesProps = DaPessoa & Pick<NaEquipeProps, 'funcoes'> & { aoEditar: () => void };

/**
 * The count in the title and the chips come from the same list, dela. A person with none sees a
 * hint in place of the chips, while a ministry without functions doesn't get this card at all.
 */
function Funcoes({ pessoa, funcoes, aoEditar }: FuncoesProps) {
  const { cartao, acoes, textoSecundario } = useEstilosDaGestao();
  const dela = funcoesDaPessoa(pessoa, funcoes);
  return (
    <Cartao style={cartao}>
      <TituloDeSecao
        titulo={`Funções · ${dela.length}`}
        acao={
          <SectionLink
            label="Editar"
            rotuloAcessivel={`Editar funções de ${pessoa.nome}`}
            onPress={aoEditar}
          />
        }
      />
      {dela.length > 0 ? (
        <View style={acoes}>
          {dela.map(({ id, nome, emoji }) => (
            <Funcao key={id} nome={nome} emoji={emoji} />
          ))}
        </View>
      ) : (
        <Text style={textoSecundario}>Nenhuma função ainda. Toque em Editar para marcar.</Text>
      )}
    </Cartao>
  );
}

/**
 * The order here is the order of the segments. With "as const" the values keep their literal
 * types, which the labels' lookup and aoMudar rely on.
 */
const VINCULOS = (['voluntario', 'participante'] as const).map((valor) => ({
  valor,
  rotulo: ROTULO_DO_VINCULO[valor],
}));

type VinculoProps = DaPessoa & {
  ocupado: boolean;
  aoMudar: (pessoa: PessoaDaEquipe, tipo: VinculoNaEquipe) => void;
};

/**
 * Keeps no choice of its own: the marked segment is the person's tipoVinculo, so it moves when the
 * team's list does, and goes back with it if a write is undone there.
 */
function Vinculo({ pessoa, ocupado, aoMudar }: VinculoProps) {
  const { cartao, textoSecundario } = useEstilosDaGestao();
  return (
    <Cartao style={cartao}>
      <TituloDeSecao titulo="Vínculo" />
      <Segmentos
        radios
        rotulo="Vínculo"
        opcoes={VINCULOS}
        valor={pessoa.tipoVinculo}
        disabled={ocupado}
        aoMudar={(tipo) => aoMudar(pessoa, tipo)}
      />
      <Text style={textoSecundario}>
        Voluntário entra nas escalas; participante só acompanha o grupo.
      </Text>
    </Cartao>
  );
}

/**
 * One sentence for the highest permission. Leading comes first, so somebody who leads and is
 * treasurer too reads as administrator; the badges on the top card show both.
 */
function oQuePode({ lidera, tesoureiro }: PessoaDaEquipe, ministerio: MinistrySummary): string {
  if (lidera) {
    return `Administra ${ministerio.nome}: monta escalas, publica avisos e mexe na Gestão.`;
  }
  return tesoureiro
    ? 'Cuida do caixa: vê o Financeiro do ministério.'
    : `Faz parte ${termosDaEquipe(ministerio).de}, sem permissão a mais.`;
}

type PermissoesProps = DaPessoa & { gestao: Gestao; ocupado: boolean; gestos: GestosDaPessoa };

/**
 * What the person may do now, then what a leader may change about it. The row for the
 * administration sits inside the block that pode.tesouraria opens, so without that right neither
 * row shows, and the text about the account takes their place. The note under pode.preso is
 * independent of both.
 */
function Permissoes({ pessoa, gestao, ocupado, gestos }: PermissoesProps) {
  const { cartao, texto, textoSecundario } = useEstilosDaGestao();
  // Worked out anew on each render, because giving or taking a permission changes what is allowed
  // next.
  const pode = podeSobre(gestao, pessoa);
  return (
    <Cartao style={cartao}>
      <TituloDeSecao titulo="Permissões" />
      <Text style={texto}>{oQuePode(pessoa, gestao.ministerio)}</Text>
      {pode.tesouraria ? (
        <View style={estilos.opcoes}>
          {pode.lideranca ? (
            <LinhaDeNavegacao
              titulo={pessoa.lidera ? 'Tirar da administração' : 'Tornar administrador'}
              disabled={ocupado}
              onPress={() => gestos.alternarLideranca(pessoa)}
            />
          ) : null}
          <LinhaDeNavegacao
            titulo={pessoa.tesoureiro ? 'Tirar da tesouraria' : 'Tornar tesoureiro'}
            disabled={ocupado}
            onPress={() => gestos.alternarTesouraria(pessoa)}
          />
        </View>
      ) : (
        <Text style={textoSecundario}>
          Só quem tem conta no app pode ser administrador ou cuidar do caixa.
        </Text>
      )}
      {pode.preso ? (
        <Text style={textoSecundario}>
          Para deixar de ser administrador, peça a outro administrador.
        </Text>
      ) : null}
    </Cartao>
  );
}

type SaidaProps = DaPessoa & {
  gestao: Gestao;
  acao: Acao;
  aoTirar: (pessoa: PessoaDaEquipe) => void;
};

/**
 * Removal in two steps: the button merely opens the question, and aoTirar runs from its
 * confirmation. The question gets the shared action too, so its confirm button is held while any
 * write from this page is running.
 */
function Saida({ pessoa, gestao, acao, aoTirar }: SaidaProps) {
  // Called before the early return below, since the right to remove may come or go between renders
  // and the hooks must stay the same.
  const { perguntando, perguntar } = usePergunta(acao);
  const { textoApagar } = useEstilosDaGestao();
  // One wording for the button and for the confirmation, so that the leader confirms the very
  // words that were tapped.
  const tirar = `Tirar ${termosDaEquipe(gestao.ministerio).de}`;
  // Without the right there is no button at all, rather than a disabled one.
  if (!podeSobre(gestao, pessoa).tirar) return null;
  return perguntando ? (
    <ConfirmarNaLinha
      pergunta={perguntaParaTirar(pessoa, gestao.ministerio)}
      confirmar={tirar}
      ocupado={acao.ocupado}
      aoConfirmar={() => aoTirar(pessoa)}
      aoCancelar={() => perguntar(false)}
    />
  ) : (
    <BotaoLargo
      secundaria
      disabled={acao.ocupado}
      onPress={() => perguntar(true)}
      style={{ borderColor: textoApagar.color }}
      estiloDoTexto={{ color: textoApagar.color }}
    >
      {tirar}
    </BotaoLargo>
  );
}

/**
 * sobOAviso is an empty strip at the page's end: scrolled all the way down, the last button still
 * clears the notice that floats over the page.
 */
const estilos = StyleSheet.create({
  centro: { alignItems: 'center' },
  aoCentro: { textAlign: 'center' },
  nome: { gap: 4 },
  // The rows have room of their own, and their texts stand under the card's.
  opcoes: { marginHorizontal: -14, marginBottom: -12 },
  sobOAviso: { height: 72 },
});
