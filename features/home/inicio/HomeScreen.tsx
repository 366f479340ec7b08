/*
 * Puts the home screen together from two sources, `useHome` and `useMemberMinistries`, and passes
 * their data down to the cards. The greeting is drawn at once, and a section appears when its own
 * data is there. If either source fails, one notice says so while the rest stays on screen. The
 * notice's button and the pull to refresh run the same function, which reloads both sources.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { escalaNoEvento, type ItemDaAgenda } from '@/core/data/agenda';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { CHURCH_TIME_LABEL, churchToday, eventTime } from '@/core/domain/church-time';
import { collator } from '@/core/domain/collator';
import { diaPorExtenso, horaCurta } from '@/core/domain/datas';
import { ROTA_DA_AGENDA } from '@/core/rotas';
import { AtalhoDaDisponibilidade } from '@/design/cards/AtalhoDaDisponibilidade';
import { CartaoDeEvento } from '@/design/cards/CartaoDeEvento';
import { CartaoDeMinisterio } from '@/design/cards/CartaoDeMinisterio';
import type { PodeAbrir } from '@/design/cards/evento';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Rotulo } from '@/design/kit/Rotulo';
import { SectionLink, TituloDeSecao } from '@/design/kit/TituloDeSecao';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { Card, Copy, Screen } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';
import { UmQuadroDepois } from '@/design/um-quadro-depois';
import { AtalhoDaEscala } from '@/features/home/inicio/AtalhoDaEscala';
import { AtencaoNoInicio } from '@/features/home/inicio/AtencaoNoInicio';
import { ALTURA_DO_BANNER, BannersDaIgreja } from '@/features/home/inicio/BannersDaIgreja';
import { CartaoDoKids } from '@/features/home/inicio/CartaoDoKids';
import { CartaoDoMomento } from '@/features/home/inicio/CartaoDoMomento';
import { scaleRoute, telasCom } from '@/features/home/inicio/destinos';
import { dataPorExtenso, parteDoDia } from '@/features/home/inicio/momento';
import { useHome } from '@/features/home/inicio/use-home';
import { direitosDoMembro } from '@/features/home/telas-do-membro';
import { useMemberMinistries } from '@/features/ministry-shell/lista/ministry-list';
import type { MinistryListItem } from '@/features/ministry-shell/lista/ministry-list-item';
import { canShowMinistries } from '@/session/session-kinds';
import { useSession } from '@/session/session-provider';

export function HomeScreen() {
  const { session } = useSession();
  const home = useHome();
  const ministerios = useMemberMinistries();
  const { textoDoAviso } = useTextos();

  const { now, moment, nextScale, week, kids, baseUrl } = home;
  const { items, showAvailabilityShortcut } = ministerios.selection;
  const mostraMinisterios = canShowMinistries(session);
  // One failed source is enough. The flag also takes away the loading card, which would otherwise
  // stand beside the notice when there is no moment yet.
  const falhou = Boolean(home.error || ministerios.error);
  // The day at the church, which can differ from the device's near midnight. It comes from the
  // same `now` as the greeting, and both the Kids card and the card of the moment receive it.
  const hoje = churchToday(now);
  // Used twice: for what the banners may lead to and, through `telasCom`, for what an event of the
  // week may open.
  const direitos = direitosDoMembro(session, home.access.kids);
  // Sorted in a copy, because `sort` works in place and would reorder the list that belongs to the
  // hook.
  const meus = [...items].sort((a, b) => collator.compare(a.nome, b.nome));

  // Starts both reloads together, including that of a source that hadn't failed, and gives back
  // one promise that resolves when both have finished.
  const tentarDeNovo = () => Promise.all([home.retry(), ministerios.retry()]);
  const refreshControl = usePuxarParaAtualizar(tentarDeNovo);

  // In `access` the later entry wins: a key found in both `direitos` and `home.access` takes its
  // value from the latter, and `availability` is set last. The `View` with the minimum height
  // stands outside `UmQuadroDepois`, so the room is held whatever that draws at first.
  const comunicados =
    home.banners.length > 0 ? (
      <View style={estilos.banners}>
        <UmQuadroDepois>
          <BannersDaIgreja
            banners={home.banners}
            baseUrl={baseUrl}
            access={{ ...direitos, ...home.access, availability: showAvailabilityShortcut }}
          />
        </UmQuadroDepois>
      </View>
    ) : null;

  // Whoever has a child in a room opens the app for the code that the room wants to see: it is in
  // view on the smallest phone, and what is on now right under it.
  const naSala = home.checkedIn.length > 0;
  // Built once and placed in one of two spots further down. `esperaCodigos` turns false on an
  // error of the home data, so the card doesn't keep an empty place for a code whose reading has
  // failed.
  const doKids = kids ? (
    <>
      <TituloDeSecao titulo="Kids" />
      <CartaoDoKids
        kids={kids}
        dia={hoje}
        feitos={home.checkedIn}
        hoje={home.kidsToday}
        esperaCodigos={!home.error}
        baseUrl={baseUrl}
      />
    </>
  ) : null;

  // Never below the children: with three of them it would stand under the edge.
  const falha = falhou ? (
    <Card style={estilos.falha}>
      <View accessible role="alert" aria-live="polite" style={estilos.textoDaFalha}>
        <Text style={textoDoAviso}>Não foi possível atualizar todos os dados do início.</Text>
      </View>
      <BotaoPequeno label="Tentar novamente" onPress={tentarDeNovo} />
    </Card>
  ) : null;

  // With a child in a room the order is greeting, failure notice, Kids, moment, banners. Otherwise
  // it is greeting, banners, failure notice, moment, with Kids at the very end. Each block tests
  // `naSala` in both of its places, so a change to one place must be matched in the other or the
  // block shows twice or not at all. The ministries section also opens for the availability
  // shortcut alone, even when `meus` is empty.
  return (
    <Screen refreshControl={refreshControl}>
      <Saudacao now={now} nome={home.firstName} />
      {naSala ? falha : comunicados}
      {naSala ? doKids : falha}
      {moment ? (
        <CartaoDoMomento momento={moment} dia={hoje} baseUrl={baseUrl} session={session} />
      ) : null}
      {moment || falhou ? null : (
        <Card>
          <View accessible role="status" aria-live="polite">
            <Copy>Carregando seu início…</Copy>
          </View>
        </Card>
      )}
      {naSala ? comunicados : null}
      <UmQuadroDepois>
        {mostraMinisterios && meus.length > 0 ? <AtencaoNoInicio /> : null}
        {nextScale ? (
          <ProximaEscala escala={nextScale} rota={scaleRoute(nextScale, session)} />
        ) : null}
        {week.length > 0 ? (
          <>
            <TituloDeSecao
              titulo="Esta semana"
              acao={<SectionLink label="Agenda" onPress={() => router.navigate(ROTA_DA_AGENDA)} />}
            />
            {week.map((evento) => (
              <EventoDaSemana
                key={evento.id}
                evento={evento}
                ministerios={items}
                escalas={home.scales}
                podeAbrir={telasCom(direitos)}
                baseUrl={baseUrl}
              />
            ))}
          </>
        ) : null}
        {mostraMinisterios && (meus.length > 0 || showAvailabilityShortcut) ? (
          <>
            <TituloDeSecao titulo="Seus ministérios" />
            {meus.map((ministerio) => (
              <CartaoDeMinisterio key={ministerio.id} ministerio={ministerio} baseUrl={baseUrl} />
            ))}
            {showAvailabilityShortcut ? <AtalhoDaDisponibilidade /> : null}
          </>
        ) : null}
        {naSala ? null : doKids}
      </UmQuadroDepois>
    </Screen>
  );
}

/**
 * The comma comes with the name: an empty `nome` leaves the greeting followed by the full stop
 * alone.
 */
function Saudacao({ now, nome }: { now: number; nome: string }) {
  const { texto } = useCores();
  const { ajudaDoCampo } = useTextos();
  return (
    <View style={estilos.saudacao}>
      <Rotulo>{dataPorExtenso(now)}</Rotulo>
      <Text role="heading" style={[estilos.ola, { color: texto }]}>
        {parteDoDia(now)}
        {nome ? (
          <>
            {', '}
            <Text style={estilos.nome}>{nome}</Text>
          </>
        ) : null}
        .
      </Text>
      <Text style={ajudaDoCampo}>{`Horários no ${CHURCH_TIME_LABEL}`}</Text>
    </View>
  );
}

/**
 * `ReturnType` ties `rota` to whatever `scaleRoute` gives, the case of no route included.
 */
type ProximaEscalaProps = { escala: EscalaDoInicio; rota: ReturnType<typeof scaleRoute> };

function ProximaEscala({ escala, rota }: ProximaEscalaProps) {
  const { ajudaDoCampo } = useTextos();
  const { data = '', horaInicio } = escala;
  // Stays empty without an hour or without a `device` text, and then no line is drawn under the
  // card. A schedule with an hour but no date reaches `eventTime` with an empty string.
  const noAparelho = horaInicio && eventTime(data, horaInicio)?.device;
  // Returns a handler instead of navigating right away, so it can be called while rendering. The
  // 'Todas' link keeps only the `slug` of the route's params and adds `aba: 'escala'`; the card
  // itself uses the route unchanged.
  const ir = (para: Href) => () => router.navigate(para);
  return (
    <>
      <TituloDeSecao
        titulo="Sua próxima escala"
        acao={
          rota && (
            <SectionLink
              label="Todas"
              onPress={ir({ ...rota, params: { slug: rota.params.slug, aba: 'escala' } })}
            />
          )
        }
      />
      {rota ? (
        <AtalhoDaEscala escala={escala} onPress={ir(rota)} />
      ) : (
        <EscalaSemCaminho escala={escala} />
      )}
      {noAparelho ? <Text style={ajudaDoCampo}>{noAparelho}</Text> : null}
    </>
  );
}

/** Of a ministry that the member can't open. */
function EscalaSemCaminho({ escala }: { escala: EscalaDoInicio }) {
  const { forte, textoSecundario } = useTextos();
  const { titulo, data = '', horaInicio, ministerioNome, funcao, confirmada } = escala;
  // Parts that come out empty are filtered before joining, so a schedule without an hour or a role
  // shows no doubled separator. In the line after it, an absent `confirmada` reads the same as
  // false.
  const quando = [diaPorExtenso(data), horaCurta(horaInicio), ministerioNome, funcao];
  return (
    <Card style={{ gap: 4 }}>
      <Text style={forte}>{titulo}</Text>
      <Text style={textoSecundario}>{quando.filter(Boolean).join(' · ')}</Text>
      <Text style={textoSecundario}>{confirmada ? 'Confirmada' : 'Aguardando resposta'}</Text>
    </Card>
  );
}

type EventoDaSemanaProps = {
  evento: ItemDaAgenda;
  ministerios: readonly MinistryListItem[];
  escalas: readonly EscalaDoInicio[];
  podeAbrir: PodeAbrir;
  baseUrl: string;
};

/**
 * `cartao` holds what is left, `podeAbrir` and `baseUrl`, and goes on to `CartaoDeEvento`
 * untouched.
 */
function EventoDaSemana({ evento, ministerios, escalas, ...cartao }: EventoDaSemanaProps) {
  const { ministerioId, ministerioNome, ministerioCor = '', cancelado } = evento;
  // A cancelled event isn't matched with a schedule, so it doesn't say that the member serves
  // there.
  const escala = cancelado ? undefined : escalaNoEvento(evento, escalas);
  // The member's own ministry comes first, as the fuller record. If the id isn't in that list, the
  // name and colour carried by the event stand in, with an empty colour when it has none. An event
  // without an id, or with an unknown id and no name, gets no ministry.
  const ministerio = ministerioId
    ? (ministerios.find(({ id }) => id === ministerioId) ??
      (ministerioNome ? { nome: ministerioNome, cor: ministerioCor } : undefined))
    : undefined;
  // `=== true` turns an absent `confirmada` into false, so the card gets a plain boolean. Without
  // a schedule `sirvo` is undefined.
  return (
    <CartaoDeEvento
      evento={evento}
      ministerio={ministerio}
      sirvo={escala && { funcao: escala.funcao, confirmada: escala.confirmada === true }}
      {...cartao}
    />
  );
}

/**
 * In the failure notice the text asks for at least 120 points and grows into the free width. When
 * that and the button no longer fit side by side, the button wraps to the next row.
 */
const estilos = StyleSheet.create({
  saudacao: { gap: 4 },
  // Their place is kept, so that nothing moves when they come.
  banners: { minHeight: ALTURA_DO_BANNER },
  // In large letters one stands below the other.
  falha: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', paddingVertical: 12 },
  textoDaFalha: { flexGrow: 1, flexShrink: 1, flexBasis: 120 },
  ola: { fontFamily: theme.fonts.displayLight, fontSize: 29, lineHeight: 36 },
  nome: { fontFamily: theme.fonts.displaySemiBold },
});
