/*
 * Shows a ministry's meetings to whoever manages them, and lets them create, edit and delete
 * there. The agenda is read once at the top and handed down; useListaEditavel holds the sheet, the
 * running action and its message, so rows, form and deletion question all lean on that one state.
 * Saving goes from the form, through a write built in gravar-encontro, to lista.salvar. Deleting
 * starts from a row, or from a request that came with the route, and goes through PerguntaDeApagar
 * to lista.apagar.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Escrita } from '@/core/data/escrita';
import { memberKeys } from '@/core/data/member-keys';
import { contagem } from '@/core/domain/contagem';
import { semanaEDataNaFrase } from '@/core/domain/datas';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { Repeat } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import { rotuloDaCategoria } from '@/features/communication/encontros/categorias';
import { agendaDoMinisterioOptions } from '@/features/communication/publicar/encontros/dados';
import { FormularioDoEncontro } from '@/features/communication/publicar/encontros/FormularioDoEncontro';
import {
  edicaoDoEncontro,
  exclusaoDesteEmDiante,
  exclusaoDoEncontro,
  type Publicacao,
  publicacaoDoEncontro,
} from '@/features/communication/publicar/encontros/gravar-encontro';
import {
  mensagemDaSerie,
  perguntaDeApagar,
  quantosDaSerieAPartir,
  separarEncontros,
} from '@/features/communication/publicar/encontros/regras';
import type { CamposDoEncontro, Encontro } from '@/features/communication/registros';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import { type Exclusoes, useListaEditavel } from '@/features/management/lista-editavel';
import { usePedidoDaRota } from '@/features/management/pedido-da-rota';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { Leitura } from '@/session/leitura';
import type { MemberResources } from '@/session/member-watcher';
import { useChurchToday } from '@/session/use-church-today';

/**
 * Both come in from outside: editar goes to useListaEditavel as its request, apagar to
 * usePedidoDaRota, which reports the meeting to ask about.
 */
type Pedidos = { editar?: string; apagar?: string };

/** A ministry's meetings, those to come and those that have been. */
export function AgendaDaGestao({ ministerioId, ...pedidos }: { ministerioId: string } & Pedidos) {
  // Read here, above the frame, so that the screen's refresh and the agenda inside it work on the
  // same read.
  const leitura = useLeituraDaGestao(ministerioId, agendaDoMinisterioOptions);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Agenda" aoAtualizar={leitura?.refetch}>
      {(gestao) => <Agenda gestao={gestao} leitura={leitura} {...pedidos} />}
    </TelaDaGestao>
  );
}

type AgendaProps = { gestao: Gestao; leitura: Leitura<Encontro[]> | undefined } & Pedidos;

function Agenda({ gestao: { resources, ministerio }, leitura, editar, apagar }: AgendaProps) {
  const { nome, servico } = ministerio;
  const estilos = useEstilosDaGestao();
  const hoje = useChurchToday();
  const lista = useListaEditavel<Encontro, Publicacao>({
    ministerioId: ministerio.id,
    lista: leitura,
    reserva: 'Não foi possível mudar a agenda. Verifique a conexão e tente de novo.',
    reler: useReler(ministerio.id, [memberKeys.ministryEvents(resources.scope)]),
    pedido: editar,
  });
  const { acao, folha } = lista;
  // Only the id is kept, so the meeting is looked up in the latest list on each render: the
  // question follows changes to the meeting and disappears with it.
  const [pedido, setPedido] = useState<string>();
  const daRota = usePedidoDaRota(leitura, apagar, folha.aberta, ({ id }) => setPedido(id));
  /** The meeting that another screen has asked to delete. */
  const pedida = leitura?.data?.find(({ id }) => id === pedido);
  // Both halves must be dropped: clearing the id closes the question above the list, and encerrar
  // ends the route's request. It runs when that question is cancelled and after a successful
  // deletion, also one started from a row.
  const largarPedido = () => {
    setPedido(undefined);
    daRota.encerrar();
  };
  const [comPassados, setComPassados] = useState(false);
  const deQuem = servico ? 'da equipe' : 'do grupo';
  const novo = servico ? 'Nova reunião' : 'Novo encontro';

  // Serves both uses of the sheet. With an edicao the existing meeting is written and datas is not
  // used; without one, a single meeting or a whole series is published. Where folha.com is missing
  // there is nothing to save against, so it returns.
  const salvar = async (campos: CamposDoEncontro, datas: readonly string[]) => {
    if (!folha.com) return;
    const { edicao, envios } = folha.com;
    if (edicao) {
      const escrita = edicaoDoEncontro(resources, edicao, campos);
      await lista.salvar(escrita, () => 'Encontro atualizado.');
      return;
    }
    const escrita = publicacaoDoEncontro(resources, ministerio.id, campos, datas, envios);
    await lista.salvar(escrita, ({ agora }) => {
      const paraQuem = campos.visibilidade === 'igreja' ? 'toda a igreja' : 'o ministério';
      // A single meeting is announced by who can see it; for a repetition the message is made from
      // what came back and the days that were asked for.
      if (!agora.repete) return `Encontro publicado para ${paraQuem}.`;
      const texto = mensagemDaSerie(agora, datas);
      // Where the church took none of the days, there is nothing to take back.
      return agora.encontros.length > 0 ? texto : { texto };
    });
  };
  // Used in two places: above the list for a request from outside, and below a row. They differ in
  // what cancelling does, and only a row passes deVolta on.
  const pergunta = (encontro: Encontro, aoCancelar: () => void, deVolta = false) => (
    <PerguntaDeApagar
      encontro={encontro}
      todos={leitura?.data ?? []}
      exclusoes={lista}
      resources={resources}
      deVolta={deVolta}
      aoApagar={largarPedido}
      aoCancelar={aoCancelar}
    />
  );
  // Draws the coming and the past meetings alike. A row gets a pergunta only while lista.apagando
  // holds for its meeting; otherwise it gets undefined and shows its delete button.
  const linhas = (destes: readonly Encontro[]) => (
    <Cartao>
      <ListaLonga
        itens={destes}
        chave={({ id }) => id}
        linha={(encontro, lugar) => (
          <LinhaDoEncontro
            encontro={encontro}
            primeira={lugar === 0}
            ocupado={acao.ocupado}
            comConfirmacoes={!servico}
            aoEditar={() => lista.abrir(encontro)}
            aoPerguntar={() => lista.perguntar(encontro, true)}
            pergunta={
              lista.apagando(encontro)
                ? (deVolta) => pergunta(encontro, () => lista.perguntar(encontro, false), deVolta)
                : undefined
            }
          />
        )}
      />
    </Cartao>
  );

  return (
    <>
      <BotaoLargo testID="encontro-novo" disabled={acao.ocupado} onPress={() => lista.abrir()}>
        {novo}
      </BotaoLargo>
      <Text style={estilos.textoSecundario}>
        {`Aparece ${servico ? '' : 'na aba Encontros e '}na Agenda do app de quem é ${deQuem}. Toque num encontro para editar.`}
      </Text>
      <CaixaDeAviso
        acao={acao}
        aviso={lista.avisoNaPagina}
        // Perhaps far above the meeting that was edited: the way back must be seen.
        deFolha={acao.aviso?.volta !== undefined}
      />
      {pedida ? pergunta(pedida, largarPedido) : null}
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Próximos
      </Rotulo>
      <Lida leitura={leitura} antiga="avisar" carregando="Carregando a agenda…">
        {(todos) => {
          // Both groups come from the same read and the same today. The past ones stay behind a
          // button with their count until they are asked for.
          const { proximos, passados } = separarEncontros(todos, hoje);
          return (
            <>
              {proximos.length > 0 ? (
                linhas(proximos)
              ) : (
                <Vazio titulo="Nenhum encontro marcado">
                  {`Crie um para aparecer na agenda ${deQuem}.`}
                </Vazio>
              )}
              {passados.length > 0 ? (
                <View style={estilos.acoes}>
                  <BotaoPequeno
                    label={
                      comPassados
                        ? 'Esconder os que já passaram'
                        : `Ver os que já passaram (${passados.length})`
                    }
                    onPress={() => setComPassados(!comPassados)}
                  />
                </View>
              ) : null}
              {comPassados && passados.length > 0 ? linhas(passados) : null}
            </>
          );
        }}
      </Lida>
      <Folha
        {...lista.propriedadesDaFolha}
        titulo={folha.com?.registro ? 'Editar encontro' : novo}
        subtitulo={`Na agenda de ${nome}, na cor do ministério.`}
      >
        <FormularioDoEncontro
          key={folha.numero}
          encontro={folha.com?.registro}
          hoje={hoje}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}

type PerguntaDeApagarProps = {
  encontro: Encontro;
  todos: readonly Encontro[];
  exclusoes: Exclusoes;
  resources: MemberResources;
  /**
   * Handed on to ConfirmarNaLinha. A row gives true when it shows the question without its own
   * button having been pressed.
   */
  deVolta: boolean;
  /**
   * Called only once the deletion has gone through.
   */
  aoApagar: () => void;
  aoCancelar: () => void;
};

/** Names the meeting as it stands now. */
function PerguntaDeApagar({
  encontro,
  todos,
  exclusoes: { acao, apagar },
  resources,
  deVolta,
  aoApagar,
  aoCancelar,
}: PerguntaDeApagarProps) {
  // Worked out anew on each render from the current list, so the wording of the question stays up
  // to date while the state below keeps the values of the first render.
  const quantos = quantosDaSerieAPartir(todos, encontro);
  const agora = { encontro, quantos };
  // As the leader has read it: where it has changed since, the first press tells her so.
  const [lida, setLida] = useState<typeof agora | undefined>(agora);
  // A deletion is sent with the values first shown, not the newest. Say 3 meetings were shown and
  // the list now gives 4: the first press still goes out with 3. Once lida has been emptied,
  // perguntado follows agora.
  const perguntado = lida ?? agora;

  // The common end of both deletions. Unless apagar answers with something truthy, aoApagar is not
  // called and the first snapshot is given up; otherwise further presses would keep sending the
  // old values.
  const apagarCom = async <Feito,>(escrita: Escrita<Feito>, dizer: (feito: Feito) => string) => {
    if (await apagar(encontro, escrita, dizer)) aoApagar();
    else setLida(undefined);
  };
  const apagarUm = () =>
    apagarCom(exclusaoDoEncontro(resources, perguntado.encontro), () => 'Encontro apagado.');
  // The message counts what the write itself reports in antes; only without that list does it fall
  // back on the count now on screen.
  const apagarSeguintes = () =>
    apagarCom(
      exclusaoDesteEmDiante(resources, perguntado.encontro, perguntado.quantos),
      ({ antes }) => contagem(antes?.length ?? quantos, 'encontro apagado.', 'encontros apagados.'),
    );
  // For a single meeting the spread adds nothing and the plain confirmation remains. With quantos
  // at 4, the main button becomes "Só este" and a second one offers "Este e os próximos (4)".
  return (
    <ConfirmarNaLinha
      pergunta={perguntaDeApagar(encontro, quantos)}
      ocupado={acao.ocupado}
      deVolta={deVolta}
      aoConfirmar={apagarUm}
      aoCancelar={aoCancelar}
      {...(quantos > 1 && {
        confirmar: 'Só este',
        mais: { rotulo: `Este e os próximos (${quantos})`, aoConfirmar: apagarSeguintes },
      })}
    />
  );
}

type LinhaDoEncontroProps = {
  encontro: Encontro;
  primeira: boolean;
  /**
   * True while an action runs: opening the meeting and asking to delete it are both held off.
   */
  ocupado: boolean;
  /** Members can answer only where there is a tab for it. */
  comConfirmacoes: boolean;
  aoEditar: () => void;
  aoPerguntar: () => void;
  /** Stands below it while it is about to be deleted; `deVolta` as there. */
  pergunta: ((deVolta: boolean) => ReactNode) | undefined;
};

function LinhaDoEncontro({
  encontro,
  primeira,
  ocupado,
  comConfirmacoes,
  aoEditar,
  aoPerguntar,
  pergunta,
}: LinhaDoEncontroProps) {
  const estilos = useEstilosDaGestao();
  const cores = useCores();
  // The column for hour and day widens with the system's text size, but no further than 1.5 times:
  // 70 becomes 91 at a scale of 1.3 and stops at 105.
  const { fontScale } = useWindowDimensions();
  // Whether the delete button was pressed since this row was mounted. A row mounted anew with its
  // question already open starts at false, and so passes deVolta as true.
  const [tocado, setTocado] = useState(false);
  const { titulo, data, hora, local, categoria, cancelado, visibilidade } = encontro;
  const { serieId, confirmadas, vagas } = encontro;
  const dia = semanaEDataNaFrase(data);
  // Empty parts are dropped before joining, so a meeting with no place shows just its category,
  // without a stray dot.
  const onde = [local, rotuloDaCategoria(categoria)].filter(Boolean).join(' · ');
  // With 12 confirmed and 20 places this gives "12/20"; where vagas is 0 or missing there is no
  // limit to show, and it gives "12".
  const vem = `${confirmadas}${vagas ? `/${vagas}` : ''}`;
  return (
    <View style={!primeira && { borderTopWidth: 1, borderTopColor: cores.linha }}>
      <Linha
        primeira
        inicio={
          <View style={{ width: LARGURA_DE_QUANDO * Math.min(fontScale, 1.5) }}>
            <Text style={estilos.forte}>{hora || '—'}</Text>
            <Text style={[estilos.textoSecundario, proprios.dia]}>{dia}</Text>
          </View>
        }
        titulo={<Text style={[estilos.forte, cancelado && proprios.cancelado]}>{titulo}</Text>}
        subtitulo={onde}
        accessibilityLabel={`Editar ${titulo}, ${dia}${hora && ` às ${hora}`}`}
        onPress={() => {
          // The row is not disabled while an action runs; its press is ignored here instead.
          if (!ocupado) aoEditar();
        }}
      />
      <View style={[estilos.acoes, proprios.pe]}>
        {cancelado ? (
          <Chip estado="substituto" style={proprios.chip}>
            Cancelado
          </Chip>
        ) : null}
        {visibilidade === 'igreja' ? (
          <Chip estado="confirmada" style={proprios.chip}>
            Toda a igreja
          </Chip>
        ) : (
          <Chip style={proprios.chip}>Só o ministério</Chip>
        )}
        {serieId ? (
          <Chip style={proprios.chip} icone={<Repeat size={13} color={cores.textoSecundario} />}>
            Repete
          </Chip>
        ) : null}
        {comConfirmacoes ? (
          <Text style={estilos.textoSecundario}>
            {`${vem} ${confirmadas === 1 ? 'confirmou' : 'confirmaram'}`}
          </Text>
        ) : null}
        {pergunta ? null : (
          <View style={proprios.noFim}>
            <BotaoPequeno
              label="Apagar"
              rotuloAcessivel={`Apagar ${titulo}`}
              disabled={ocupado}
              onPress={() => {
                // Marks the press as this row's own, so the question that opens gets deVolta as
                // false. It is not reset while the row stays mounted.
                setTocado(true);
                aoPerguntar();
              }}
            />
          </View>
        )}
      </View>
      {pergunta ? <View style={proprios.pergunta}>{pergunta(!tocado)}</View> : null}
    </View>
  );
}

/** Of the hour and the day, which stand below each other in all rows. */
const LARGURA_DE_QUANDO = 70;

/**
 * The automatic left margin in noFim takes up the free space, so the delete button sits at the end
 * whichever chips come before it.
 */
const proprios = StyleSheet.create({
  // On one line with its weekday.
  dia: { fontSize: 12, lineHeight: 17 },
  cancelado: { textDecorationLine: 'line-through', opacity: 0.7 },
  pe: { paddingHorizontal: 16, paddingBottom: 10 },
  chip: { alignSelf: 'center' },
  noFim: { marginLeft: 'auto' },
  pergunta: { paddingHorizontal: 16, paddingBottom: 14 },
});
