/*
 * Shows the AI suggestions for a period, lets a leader ask for them and takes a verdict on each
 * one. SugestoesDaIA reads what there is and draws nothing unless the feature is available; Cartaz
 * then shows one of three states: being generated, already there, or an invitation to ask. A
 * request is tracked in the shared cache under the same key as the reading, so it is noticed even
 * by a card that did not start it. When a request fails without it being clear whether it took
 * effect, the card looks for the result and clears the error if it is found.
 */
import { useIsMutating, useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import type { LucideIcon } from 'lucide-react-native';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { isAmbiguousWriteError } from '@/core/api/errors';
import { criarDuvida } from '@/core/data/duvida';
import { rotaDaGestao, rotaDeEscalar } from '@/core/rotas';
import { corComOpacidade } from '@/design/colors';
import { mensagemDoErro } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { ChevronRight, Lightbulb, ThumbsDown, ThumbsUp } from '@/design/icons';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { selecionado } from '@/design/kit/selecionado';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { TabSkeleton } from '@/design/motion';
import { raios, theme, useCores } from '@/design/theme';
import {
  ACAO_DA_SUGESTAO,
  avaliarSugestao,
  type ItemDaSugestao,
  pedirSugestoes,
  procurarSugestoes,
  quandoFoiGerada,
  type SecaoDaSugestao,
  type SobreOQue,
  type SugestaoDaIA,
  type SugestoesDoPeriodo,
  sugestoesOptions,
  textoDosRestantes,
} from '@/features/schedule-building/metricas/sugestoes';
import { useLeitura } from '@/session/leitura';
import type { MemberResources } from '@/session/member-watcher';
import { useChurchToday } from '@/session/use-church-today';

const PODEM_ERRAR = 'Sugestões podem errar: confira antes de mudar a escala.';

/**
 * Looked up by sobre.tipo, so both kinds need the same set of keys. The text in poucos is for a
 * period with no suggestions yet, while poucosDeNovo sits under the disabled button when there
 * already are some.
 */
const TEXTOS_DA_SUGESTAO = {
  equipe: {
    titulo: 'Sugestões da IA',
    poucos: 'Poucos cultos neste período para sugerir algo. Escolha um período maior.',
    convite:
      'A IA lê os números desta tela e a disponibilidade dos próximos cultos e sugere até três ajustes na escala. Os nomes vão trocados por apelidos.',
    nada: 'Nada a sugerir com estes números: as escalas estão equilibradas.',
    rodape: `${PODEM_ERRAR} Os nomes vão trocados por apelidos e voltam só aqui.`,
    poucosDeNovo: 'Poucos cultos neste período para gerar de novo',
  },
  repertorio: {
    titulo: 'Sugestões da IA para o repertório',
    poucos: 'Só 1 culto com música neste período. Escolha um período maior para pedir sugestões.',
    convite:
      'A IA lê as músicas dos cultos e das próximas escalas e sugere até três ajustes no repertório. Nada sobre a equipe vai junto.',
    nada: 'Nada a sugerir com estes números: o repertório está equilibrado.',
    rodape: `${PODEM_ERRAR} Vão para a IA só títulos, tons, BPM, durações e datas. Nada sobre a equipe.`,
    poucosDeNovo: 'Poucos cultos com música neste período para gerar de novo',
  },
} as const;

/** With fewer there is nothing to learn from. */
const MIN_CULTOS_PARA_SUGERIR = 2;

type SugestoesDaIAProps = {
  resources: MemberResources;
  /**
   * Also part of the cache key, through sugestoesOptions, so it decides which suggestions are read
   * and which request counts as running.
   */
  sobre: SobreOQue;
  /** How many services the period has to tell of. */
  cultos: number;
};

/** What the figures suggest, where the church offers that. */
export function SugestoesDaIA({ resources, sobre, cultos }: SugestoesDaIAProps) {
  // The hook may give nothing at all, hence the empty object to take data from.
  const { data } = useLeitura((de) => sugestoesOptions(de, sobre)) ?? {};
  // Until it has been read, and where there is none, nothing stands in its place.
  if (!data?.disponivel) return null;
  // Mounted only once there is data, so the state and the request hooks in Cartaz never have to
  // deal with a missing reading.
  return <Cartaz resources={resources} sobre={sobre} cultos={cultos} dados={data} />;
}

/**
 * The request state wins over the stored suggestions: while new ones are being made, the old ones,
 * their footer and any earlier error are all hidden behind the skeleton. After a failure the old
 * ones come back with the error below them.
 */
function Cartaz({
  resources,
  sobre,
  cultos,
  dados,
}: SugestoesDaIAProps & { dados: SugestoesDoPeriodo }) {
  // Passed to both mutation hooks and asked directly in pedir. They have to look at the same
  // client, or a running request would be missed.
  const { cache } = resources;
  const estilos = useEstilosDaGestao();
  const { primaria } = useCores();
  const hoje = useChurchToday();
  // The number left for today only disables the buttons; suggestions already made remain readable
  // at 0. With none made, the text about what is left appears under the invitation.
  const { sugestao, restantesHoje } = dados;
  const textos = TEXTOS_DA_SUGESTAO[sobre.tipo];
  // With 1 service this is true and the invitation gives way to advice to choose a longer period.
  // Older suggestions still show, but asking again is disabled.
  const poucos = cultos < MIN_CULTOS_PARA_SUGERIR;

  // A leader may look at another period meanwhile, and come back.
  const mutationKey = sugestoesOptions(resources, sobre).queryKey;
  // Counted in the cache rather than taken from this component's own mutation, whose state is lost
  // when the card unmounts. The exact match keeps requests with longer keys from counting.
  const pedindo = useIsMutating({ mutationKey, exact: true }, cache) > 0;
  // The request is given the suggestions known at that moment, if any, and the later search in
  // esclarecer gets the same ones.
  const { mutate, error, reset } = useMutation(
    { mutationKey, mutationFn: () => pedirSugestoes(resources, sobre, sugestao) },
    cache,
  );
  // The function itself is passed, so React calls it once and the same object lasts for the life
  // of the card.
  const [duvida] = useState(criarDuvida);
  // Nothing happens on mounting: largar is what the effect returns, so it runs when the card goes
  // away and drops a doubt still open.
  useEffect(() => duvida.largar, [duvida]);
  // They may have been made all the same: then the failure goes once the line is back.
  const esclarecer = async (falha: Error) => {
    // A clear failure ends here and its message stays on screen. Only one that leaves the outcome
    // open is worth looking into.
    if (!isAmbiguousWriteError(falha)) return;
    // The search answers with the card's title when it finds suggestions and with a falsy value
    // when it does not.
    const chegaram = await duvida.tirar(
      async () => (await procurarSugestoes(resources, sobre, sugestao)) && textos.titulo,
    );
    // Clears the error of the mutation, and with it the message, since the suggestions turned out
    // to exist. If nothing was found the message stays.
    if (chegaram) reset();
  };
  const pedir = () => {
    // Two taps can come before the next drawing has taken the button away.
    if (cache.isMutating({ mutationKey, exact: true }) > 0) return;
    // Drops the doubt left by an earlier try before a new one starts, so that the two do not
    // overlap.
    duvida.largar();
    // Given to mutate and not to useMutation, the callback is tied to this mounted card: React
    // Query does not run it if the card has gone by the time the request fails.
    mutate(undefined, { onError: esclarecer });
  };

  return (
    <Cartao style={estilos.cartao}>
      <View style={proprios.cabeca}>
        <Lightbulb size={20} color={primaria} />
        <Text role="heading" style={[estilos.forte, proprios.resto]}>
          {textos.titulo}
        </Text>
      </View>
      {pedindo ? (
        <>
          <Text style={estilos.textoSecundario}>
            A IA está lendo os números. Leva uns 20 segundos.
          </Text>
          <TabSkeleton heights={BLOCOS} label="Gerando as sugestões" />
        </>
      ) : sugestao ? (
        <>
          <Text style={estilos.textoSecundario}>
            {`${quandoFoiGerada(sugestao.geradaEm, hoje)} · com os números de ${
              sugestao.meses === 1 ? '1 mês' : `${sugestao.meses} meses`
            }`}
          </Text>
          {sugestao.itens.length === 0 ? (
            <Text style={estilos.texto}>{textos.nada}</Text>
          ) : (
            sugestao.itens.map((item, indice) => (
              <Sugestao
                // biome-ignore lint/suspicious/noArrayIndexKey: an item is known by its place.
                key={indice}
                n={indice + 1}
                item={item}
                aoAbrir={() => abrirSecao(item.secao, sobre.ministerioId)}
                aoAvaliar={(util) =>
                  avaliarSugestao(resources, sobre, {
                    sugestaoId: sugestao.id,
                    indice,
                    // A second tap takes it back.
                    util: item.util === util ? null : util,
                  })
                }
              />
            ))
          )}
        </>
      ) : (
        <>
          <Text style={estilos.texto}>{poucos ? textos.poucos : textos.convite}</Text>
          {poucos ? null : (
            <BotaoLargo disabled={restantesHoje <= 0} onPress={pedir}>
              Pedir sugestões
            </BotaoLargo>
          )}
        </>
      )}
      {error && !pedindo ? (
        <TextoDeErro
          texto={mensagemDoErro(
            error,
            'Não deu para gerar as sugestões agora. Tente de novo em alguns minutos.',
          )}
        />
      ) : null}
      {sugestao && !pedindo ? (
        <Rodape
          key={sugestao.id}
          sugestao={sugestao}
          aviso={textos.rodape}
          parado={restantesHoje <= 0 || poucos}
          legenda={poucos ? textos.poucosDeNovo : textoDosRestantes(restantesHoje)}
          aoPedir={pedir}
        />
      ) : null}
      {!sugestao && !pedindo && !poucos && restantesHoje <= 0 ? (
        <Text style={[estilos.textoSecundario, proprios.legenda]}>
          {textoDosRestantes(restantesHoje)}
        </Text>
      ) : null}
    </Cartao>
  );
}

/**
 * Leads to the screen where a suggestion can be acted on. Scheduling has a route of its own; the
 * others are management pages named after the section, except that 'repertorio' opens
 * 'mais-tocadas'. A new section therefore needs a management page of the same name or a case here.
 */
function abrirSecao(secao: SecaoDaSugestao, ministerioId: string) {
  if (secao === 'escalar') router.navigate(rotaDeEscalar(ministerioId));
  else {
    const qual = secao === 'repertorio' ? 'mais-tocadas' : secao;
    router.navigate(rotaDaGestao(qual, ministerioId));
  }
}

type RodapeProps = {
  sugestao: SugestaoDaIA;
  aviso: string;
  /**
   * Disables asking again, either because nothing is left for today or because the period has too
   * few services. The caller chooses legenda to match, with too few services taking precedence.
   */
  parado: boolean;
  legenda: string;
  aoPedir: () => void;
};

function Rodape({ sugestao, aviso, parado, legenda, aoPedir }: RodapeProps) {
  const estilos = useEstilosDaGestao();
  const { linha, texto } = useCores();
  // Starts folded. The caller keys this footer by the suggestion's id, so a newly generated one
  // mounts it afresh and what was sent for it is folded again.
  const [aberto, setAberto] = useState(false);
  return (
    <View style={[proprios.rodape, { borderTopColor: linha }]}>
      <Text style={estilos.textoSecundario}>{aviso}</Text>
      <BotaoDeTexto
        rotulo={aberto ? 'Esconder o que foi enviado' : 'Ver o que foi enviado'}
        aberto={aberto}
        onPress={() => setAberto(!aberto)}
      />
      {aberto ? (
        <View style={[proprios.enviado, { borderColor: linha }]}>
          <Text selectable style={[proprios.textoEnviado, { color: texto }]}>
            {sugestao.enviado}
          </Text>
        </View>
      ) : null}
      <BotaoLargo secundaria disabled={parado} onPress={aoPedir}>
        Gerar de novo
      </BotaoLargo>
      <Text style={[estilos.textoSecundario, proprios.legenda]}>{legenda}</Text>
    </View>
  );
}

type SugestaoProps = {
  /**
   * The place shown to the reader, starting at 1. The verdict is stored by the index, which starts
   * at 0, so the first suggestion shows 1 and is rated as 0.
   */
  n: number;
  item: ItemDaSugestao;
  aoAbrir: () => void;
  /**
   * Tells only which thumb was tapped. The caller compares it with the present verdict and sends
   * null when they are equal, so tapping "Ajudou" twice leaves no verdict.
   */
  aoAvaliar: (util: boolean) => void;
};

/**
 * The verdict has three states, and that is why both thumbs compare strictly: true lights the
 * first, false the second, and no verdict lights neither. A plain truth test would show an unrated
 * suggestion as unhelpful.
 */
function Sugestao({ n, item: { titulo, motivo, secao, util }, aoAbrir, aoAvaliar }: SugestaoProps) {
  const estilos = useEstilosDaGestao();
  const { primaria, superficie2, tintaSelecao } = useCores();
  return (
    <View style={[proprios.sugestao, { backgroundColor: superficie2 }]}>
      <View style={proprios.cabeca}>
        <View style={[proprios.numero, { backgroundColor: corComOpacidade(primaria, 0.14) }]}>
          <Text style={[estilos.forte, { color: primaria }]}>{n}</Text>
        </View>
        <Text style={[estilos.forte, proprios.resto]}>{titulo}</Text>
      </View>
      <Text style={estilos.textoSecundario}>{motivo}</Text>
      <View style={proprios.acoes}>
        <Pressable
          role="button"
          onPress={aoAbrir}
          style={({ pressed }) => [proprios.link, pressed && proprios.pressionado]}
        >
          <Text style={[estilos.forte, { color: tintaSelecao }]}>{ACAO_DA_SUGESTAO[secao]}</Text>
          <ChevronRight size={16} color={tintaSelecao} />
        </Pressable>
        <View role="group" aria-label="Esta sugestão ajudou?" style={proprios.avaliacoes}>
          <Avaliacao
            ativo={util === true}
            rotulo="Ajudou"
            Icone={ThumbsUp}
            aoTocar={() => aoAvaliar(true)}
          />
          <Avaliacao
            ativo={util === false}
            rotulo="Não ajudou"
            Icone={ThumbsDown}
            aoTocar={() => aoAvaliar(false)}
          />
        </View>
      </View>
    </View>
  );
}

type AvaliacaoProps = { ativo: boolean; rotulo: string; Icone: LucideIcon; aoTocar: () => void };

/**
 * Holds no state of its own: it lights up only when ativo arrives changed from above. The button
 * has just an icon, so rotulo is the name a screen reader gets.
 */
function Avaliacao({ ativo, rotulo, Icone, aoTocar }: AvaliacaoProps) {
  const { selecao, textoSecundario } = useCores();
  return (
    <Pressable
      role="button"
      aria-label={rotulo}
      {...selecionado(ativo)}
      onPress={aoTocar}
      style={({ pressed }) => [
        proprios.avaliacao,
        ativo && { backgroundColor: corComOpacidade(selecao, 0.12) },
        pressed && proprios.pressionado,
      ]}
    >
      <Icone size={18} color={ativo ? selecao : textoSecundario} />
    </Pressable>
  );
}

/**
 * Heights of the placeholder blocks, three because the invitation promises up to three
 * adjustments. Kept outside the component so that the array is the same one on each drawing.
 */
const BLOCOS = [84, 84, 84];

/**
 * The round shapes depend on a radius of half the side, 13 for 26 and 22 for 44, so size and
 * radius have to change together. The text that was sent uses the monospaced font and is
 * selectable.
 */
const proprios = StyleSheet.create({
  cabeca: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  resto: { flex: 1 },
  sugestao: { gap: 8, padding: 14, borderRadius: raios.cartao },
  numero: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
  },
  acoes: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  link: { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: 44 },
  pressionado: { opacity: 0.6 },
  avaliacoes: { flexDirection: 'row' },
  avaliacao: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  rodape: { gap: 10, paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth },
  enviado: { padding: 12, borderWidth: 1, borderRadius: raios.pequeno },
  textoEnviado: { fontFamily: theme.fonts.mono, fontSize: 12, lineHeight: 17 },
  legenda: { textAlign: 'center' },
});
