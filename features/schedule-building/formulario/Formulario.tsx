/*
 * Holds the whole draft of a schedule while its tabs edit it, and saves it in one go. Edits go
 * through mudar into a ref and a state: the ref is what a save reads, the state is what the screen
 * shows. The gravador lives as long as the form and knows the schedule's id, what has changed and
 * whether a save is in doubt. Saving first closes the open step, then validates, sends, and leaves
 * through the exit guard. Songs and order of service may arrive after the form has opened, and are
 * taken into the draft once.
 */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { type CultoDoMes, mesDeEscalasOptions } from '@/core/data/schedule-months';
import type { Culto } from '@/core/data/services';
import { ROTA_DOS_MINISTERIOS, rotaDoCulto, rotaDoFormularioDaEscala } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Carregando } from '@/design/feedback/Carregando';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import type { LeituraAoAbrir } from '@/design/feedback/leitura-ao-abrir';
import { useErros } from '@/design/form/campos';
import { TravadoContext } from '@/design/form/travado';
import { Check, Info, ListMusic, Music, Users } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { NoRodape } from '@/design/kit/NoRodape';
import { criarPassos, PassosDaFolhaContext } from '@/design/kit/passos-da-folha';
import { LIMITE_DO_TITULO } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { useRepertorio } from '@/features/repertoire/leituras';
import { AbaDeDetalhes } from '@/features/schedule-building/formulario/AbaDeDetalhes';
import { AbaDoRoteiro } from '@/features/schedule-building/formulario/AbaDoRoteiro';
import { AbaDosParticipantes } from '@/features/schedule-building/formulario/AbaDosParticipantes';
import type { EscalaCompleta } from '@/features/schedule-building/formulario/escala-completa';
import { criarGravador } from '@/features/schedule-building/formulario/gravar-escala';
import {
  type AbaDoFormulario,
  abasDoFormulario,
  errosDoRascunho,
  type RascunhoDaEscala,
  type TipoDaEscala,
} from '@/features/schedule-building/formulario/rascunho';
import { useEscalaDeOutro } from '@/features/schedule-building/formulario/use-escala-de-outro';
import { useGuardaDaSaida } from '@/features/schedule-building/formulario/use-guarda-da-saida';
import { ComRepertorio } from '@/features/services/ComRepertorio';
import { AbasDaEscala } from '@/features/services/culto/AbasDaEscala';
import { Esmaecer } from '@/features/services/culto/Esmaecer';
import { AlterarMusicas } from '@/features/services/editores/AlterarMusicas';
import { SemCulto } from '@/features/services/SemCulto';
import { mostrarAviso } from '@/platform/alerts';
import { useLeitura } from '@/session/leitura';
import { useBackButton } from '@/session/use-back-button';
import { useChurchToday } from '@/session/use-church-today';

const ERRO = 'Não foi possível salvar a escala. Verifique a conexão e tente de novo.';

/**
 * Asked on leaving when the draft or an open step has changes and no save is in doubt.
 */
const DESCARTAR = {
  titulo: 'Descartar as alterações?',
  mensagem: 'O que você mudou nesta escala não foi salvo.',
  confirmar: 'Descartar',
  cancelar: 'Continuar editando',
  destrutivo: true,
};

/** The save goes on, or has arrived perhaps: nothing can be promised of it. */
const EM_DUVIDA = {
  titulo: 'Sair assim mesmo?',
  mensagem: 'Ainda não sabemos se a escala foi salva.',
  confirmar: 'Sair',
  cancelar: 'Continuar aqui',
};

/**
 * The keys are the values of AbaDoFormulario; abasDoFormulario decides which of them appear and in
 * what order.
 */
const ABAS = {
  detalhes: { rotulo: 'Detalhes', Icone: Info },
  participantes: { rotulo: 'Participantes', Icone: Users },
  musicas: { rotulo: 'Músicas', Icone: Music },
  roteiro: { rotulo: 'Roteiro', Icone: ListMusic },
};

type FormularioProps = {
  gestao: Gestao;
  tipo: TipoDaEscala;
  /** What the draft begins with; it doesn't begin again. */
  inicial: RascunhoDaEscala;
  /** The schedule that is edited; missing for a new one. */
  escala?: EscalaCompleta;
  /** The service that a new one is for. */
  culto?: CultoDoMes;
  /** The songs and the order of service that the schedule has; missing where it can have none yet. */
  leitura?: LeituraAoAbrir<Culto>;
};

/** A whole schedule to fill in. Nothing of it leaves the phone before it is saved. */
export function Formulario({ gestao, tipo, inicial, escala, culto, leitura }: FormularioProps) {
  const { resources, ministerio } = gestao;
  const comRepertorio = ministerio.abas.includes('repertorio');
  const textos = useEstilosDaGestao();
  const { sobrePrimaria } = useCores();

  const [rascunho, setRascunho] = useState(inicial);
  // What is handed over by the same press that saves must go along.
  const ultimo = useRef(inicial);
  // A new schedule takes the event from the chosen service, an edited one from itself; one made
  // only for the ministry may have none.
  const eventoId = culto?.eventoId ?? escala?.eventoId;
  // The initialiser runs once, so later renders keep the same gravador and what it has learnt from
  // earlier saves. The month is that of the starting date, 2025-03-09 giving 2025-03, and doesn't
  // follow a date changed in the form.
  const [gravador] = useState(() =>
    criarGravador({
      resources,
      ministerioId: ministerio.id,
      tipo,
      inicial,
      escalaId: escala?.id,
      culto: tipo === 'culto' && eventoId ? { eventoId, mes: inicial.data.slice(0, 7) } : undefined,
    }),
  );
  const [nova, setNova] = useState(!escala);
  // Runs after a failed attempt too, as the gravador may have an id by then. From that moment the
  // form validates and shows the details as for an existing schedule.
  const anotar = () => setNova(gravador.escalaId() === undefined);
  const reler = useReler(ministerio.id);
  const acao = useAcao(async (falha) => {
    // The next save reads what it needs, and the form must be free for it.
    if (falha === undefined) await reler();
  }, ERRO);
  const { ocupado } = acao;

  const [aba, setAba] = useState<AbaDoFormulario>('detalhes');
  const [passos] = useState(criarPassos);
  const { lugar, conferir } = useErros<RascunhoDaEscala>();
  const [comErros, setComErros] = useState(false);
  // Nothing is marked until a save has been refused. After that the errors are worked out on each
  // render, so a mark goes away as soon as its field is right.
  const erros = comErros ? errosDoRascunho(rascunho, tipo, nova) : {};

  const porNoRascunho = (mudancas: Partial<RascunhoDaEscala>) => {
    // Merged into the ref and not into rascunho, which is fixed for the current render: two
    // changes in one press would otherwise start from the same old draft and the second would undo
    // the first.
    ultimo.current = { ...ultimo.current, ...mudancas };
    setRascunho(ultimo.current);
  };
  // The way in for the leader's own edits. Lists that arrive from a read use porNoRascunho
  // directly and leave the current action alone.
  const mudar = (mudancas: Partial<RascunhoDaEscala>) => {
    acao.largar();
    porNoRascunho(mudancas);
  };

  // Reads the ref, so it answers rightly even when called after an await or before the next
  // render.
  const mudou = () => passos.mudou() || gravador.mudou(ultimo.current);
  const sair = useGuardaDaSaida(() => {
    // Doubt goes before changes: a draft that may have been saved already can't be described as
    // unsaved.
    if (gravador.emDuvida()) return EM_DUVIDA;
    return mudou() ? DESCARTAR : undefined;
  });
  useBackButton(() => {
    // An open step takes the back press first; the form is left only when there is none to go back
    // from.
    if (!passos.voltar()) voltar(ROTA_DOS_MINISTERIOS);
  });

  const salvar = async () => {
    // concluir comes before the draft is read, because closing a step can hand its content over
    // through mudar. If the step can't close, nothing is saved.
    if (ocupado || !passos.concluir()) return;
    const pedida = ultimo.current;
    // Checked afresh on the draft about to be sent; erros belongs to the last render and is empty
    // before the first refusal.
    const faltas = errosDoRascunho(pedida, tipo, nova);
    const [primeira] = Object.keys(faltas);
    if (primeira) {
      setComErros(true);
      // Only the first error picks the tab: itens is shown under participants, all other fields
      // under details.
      setAba(primeira === 'itens' ? 'participantes' : 'detalhes');
      conferir(faltas);
      return;
    }
    // The first function sends the draft as it was at the press, the second finds out what became
    // of it. Both end in anotar, whichever way they finish.
    const salvou = await acao.executar(
      () => gravador.salvar(pedida).finally(anotar),
      () => gravador.conferir().finally(anotar),
    );
    // Asked of the gravador after the wait, since a new schedule has no id in the props.
    const escalaId = gravador.escalaId();
    // The reply may have been looked for while the leader went on: that goes with the next save.
    if (!salvou || !escalaId || mudou()) return;
    const aviso = gravador.aviso();
    if (aviso) mostrarAviso('Esta escala já tinha sido criada', aviso);
    // Only a schedule that has just come into being, in a ministry with songs, leads on to its
    // service page. An edited one has the same id as the prop and passes no route.
    sair(
      escalaId !== escala?.id && comRepertorio ? rotaDoCulto(ministerio.id, escalaId) : undefined,
    );
  };

  const hoje = useChurchToday();
  // The month follows the date in the draft: 2025-03-09 reads 2025-03. A date still incomplete,
  // such as 2025-0, doesn't match and falls back to the current month, so the team can still be
  // read.
  const mes = /^\d{4}-\d{2}/.exec(rascunho.data)?.[0] ?? hoje.slice(0, 7);
  const doMes = useLeitura(({ api, scope }) => mesDeEscalasOptions(api, scope, ministerio.id, mes));
  const noMes = doMes?.data?.cultos.find((um) => um.eventoId === eventoId);
  // The freshly read service wins. The one from the props fills in while the month loads, or when
  // the draft's date lies in a month without this event.
  const doCulto = noMes ?? culto;

  // Watches for a schedule that the month's list already shows for this service. When editing,
  // undefined is passed, as the form's own schedule would be found there.
  useEscalaDeOutro(escala ? undefined : noMes?.escalaId, {
    ocupado,
    minha: gravador.jaEnviou,
    mudou,
    // Goes through sair, so changes made here are not dropped without the question.
    abrir: (escalaId) => sair(rotaDoFormularioDaEscala(ministerio.id, { escalaId })),
  });

  // False only when the form opened although its lists could not be read; a later retry can still
  // bring them.
  const [temListas, setTemListas] = useState(!leitura || leitura.dados !== undefined);
  // Becomes undefined once the lists are in, so a later read can't write over songs the leader has
  // edited since.
  const chegaram = temListas ? undefined : leitura?.dados;
  // An effect event sees the latest functions and draft without being a dependency, so the effect
  // below runs only when the lists change.
  const receber = useEffectEvent((listas: Culto) => {
    // The gravador and the draft must start from the same lists, as mudou asks the gravador about
    // the draft.
    gravador.comecarListas(listas);
    porNoRascunho({ musicas: listas.musicas, roteiro: listas.roteiro });
    setTemListas(true);
  });
  useEffect(() => {
    if (chegaram) receber(chegaram);
  }, [chegaram]);

  const repertorio = useRepertorio(ministerio.id, {
    ligado: comRepertorio,
    aoAbrir: true,
  });
  const { itens, musicas, roteiro, hora } = rascunho;
  // Details has nothing to count; its zero keeps the number off that tab.
  const quantos = {
    detalhes: 0,
    participantes: itens.length,
    musicas: musicas.length,
    roteiro: roteiro.length,
  };
  // Holds the editors back until the lists are in, because they take their starting content from
  // the draft. Before that it shows loading, or the error with a retry. Afterwards a missing
  // repertoire matters only if the draft has songs to look up in it.
  const comAsListas = (editor: ReactNode) => {
    if (!temListas) {
      if (!leitura?.erro) return <Carregando texto="Carregando o culto…" />;
      return <SemCulto erro={leitura.erro} aoTentar={leitura.tentar} />;
    }
    return (
      <ComRepertorio leitura={repertorio} falta={!repertorio?.data && musicas.length > 0}>
        {editor}
      </ComRepertorio>
    );
  };

  // The key on Esmaecer is the tab, so changing tabs mounts the content anew and local state
  // inside a tab is lost; what must last belongs in the draft. TravadoContext passes ocupado down
  // to the content while a save runs.
  return (
    <>
      <View style={textos.cabecalho}>
        <Text role="heading" maxFontSizeMultiplier={LIMITE_DO_TITULO} style={textos.titulo}>
          {escala ? 'Editar escala' : 'Nova escala'}
        </Text>
        <Text style={textos.subtitulo}>
          {`${ministerio.nome} · ${tipo === 'culto' ? 'culto da agenda' : 'só do ministério'}`}
        </Text>
      </View>
      <AbasDaEscala
        prefixoDoTeste="aba-da-escala-form"
        opcoes={abasDoFormulario(comRepertorio).map((valor) => {
          const { rotulo, Icone } = ABAS[valor];
          // Zero gives no badge and a plain label; three songs give "3" and the spoken label
          // "Músicas, 3".
          const contagem = quantos[valor] > 0 ? String(quantos[valor]) : undefined;
          const rotuloAcessivel = contagem ? `${rotulo}, ${contagem}` : rotulo;
          return { valor, rotulo, Icone, contagem, rotuloAcessivel };
        })}
        valor={aba}
        aoMudar={(outra) => {
          // The open step has to finish first, since the change of tab unmounts it; if it refuses,
          // the tab stays.
          if (passos.concluir()) setAba(outra);
        }}
      />
      <CaixaDeAviso acao={acao} aviso={acao.aviso?.tipo === 'ok' ? null : acao.aviso} />
      <TravadoContext value={ocupado}>
        <PassosDaFolhaContext.Provider value={passos}>
          <Esmaecer key={aba}>
            {aba === 'detalhes' ? (
              <AbaDeDetalhes
                tipo={tipo}
                nova={nova}
                rascunho={rascunho}
                mudar={mudar}
                erros={erros}
                lugar={lugar}
                culto={doCulto}
              />
            ) : null}
            {aba === 'participantes' ? (
              <Lida
                leitura={doMes}
                falha="Não foi possível carregar a equipe."
                carregando="Carregando a equipe…"
              >
                {({ equipe }) => (
                  <AbaDosParticipantes
                    itens={itens}
                    aoMudar={(novos) => mudar({ itens: novos })}
                    equipe={equipe}
                    culto={doCulto}
                    baseUrl={resources.scope.baseUrl}
                    erro={erros.itens}
                  />
                )}
              </Lida>
            ) : null}
            {aba === 'musicas'
              ? comAsListas(
                  <AlterarMusicas
                    inicial={musicas}
                    repertorio={repertorio?.data}
                    carregandoRepertorio={repertorio?.isPending === true}
                    conferindoTons={repertorio?.isFetchedAfterMount === false}
                    ocupado={ocupado}
                    aoMudar={(novas) => mudar({ musicas: novas })}
                  />,
                )
              : null}
            {aba === 'roteiro'
              ? comAsListas(
                  <AbaDoRoteiro
                    itens={roteiro}
                    aoMudar={(novo) => mudar({ roteiro: novo })}
                    musicas={musicas}
                    repertorio={repertorio?.data}
                    horaInicio={hora}
                    ocupado={ocupado}
                  />,
                )
              : null}
          </Esmaecer>
        </PassosDaFolhaContext.Provider>
      </TravadoContext>
      <NoRodape>
        <BotaoLargo
          testID="salvar-escala"
          ocupado={ocupado}
          accessibilityLabel={ocupado ? 'Salvando a escala' : 'Salvar escala'}
          onPress={salvar}
        >
          {ocupado ? null : <Check size={18} color={sobrePrimaria} />}
          {ocupado ? 'Salvando…' : 'Salvar'}
        </BotaoLargo>
      </NoRodape>
    </>
  );
}
