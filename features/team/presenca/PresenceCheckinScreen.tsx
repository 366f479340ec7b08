/*
 * Guards the check-in screen, reads the member's presence and chooses what to show for it. The
 * outer component checks the session and provides the resources; the inner one runs the query, so
 * nothing is read for someone who is turned away. The answer is read again when the screen
 * appears, when the member pulls to refresh, and in each minute in which the clock disagrees with
 * it. A reading that has both a ministry and a service is handed to `CheckinDoCulto`, which does
 * the registering.
 */
import { useIsFocused } from 'expo-router/react-navigation';
import { useContext, useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { ApiError } from '@/core/api/errors';
import {
  checkinEncerrado,
  type PresencaDoMembro,
  servicePresenceQueryOptions,
} from '@/core/data/checkin/presence';
import {
  CHURCH_TIME_LABEL,
  churchDay,
  churchHour,
  churchToday,
  wallHour,
} from '@/core/domain/church-time';
import { ROTA_DO_INICIO } from '@/core/rotas';
import { CalendarClock, HandHeart } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Vazio } from '@/design/kit/Vazio';
import { TabSkeleton } from '@/design/motion';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { Screen } from '@/design/screen';
import { useCores } from '@/design/theme';
import { CheckinDoCulto } from '@/features/team/presenca/CheckinDoCulto';
import { resolvePresenceGuard } from '@/features/team/presenca/visao';
import {
  MemberResourcesContext,
  useMemberQuery,
  useSessionResources,
} from '@/session/member-resources';
import { useSession } from '@/session/session-provider';
import { useAoAparecer } from '@/session/use-ao-aparecer';
import { useByTheClock } from '@/session/use-church-today';

/** Where whoever serves confirms being at the service of this hour. */
export function PresenceCheckinScreen() {
  const { session } = useSession();
  const daArea = useContext(MemberResourcesContext);
  const daSessao = useSessionResources();
  // The member area's own resources come first, and those of the session fill in where there are
  // none. They are provided again so that `Presenca` and its query find them in the same context
  // in both cases.
  return resolvePresenceGuard(session) === 'allowed' ? (
    // It may also stand outside the member area.
    <MemberResourcesContext value={daArea ?? daSessao}>
      <Presenca />
    </MemberResourcesContext>
  ) : (
    <Screen>
      <LinkDeVoltar rotulo="Voltar" destino={ROTA_DO_INICIO} />
      <SoParaQuemServe />
    </Screen>
  );
}

/**
 * The check-in opens and closes with nobody touching the app. While the clock contradicts the church's
 * last answer, this gives the minute: until the two agree, the answer is read again in each.
 */
const minutoEmDuvida = (presenca: PresencaDoMembro | undefined) => () => {
  // An empty string means that there is nothing to wait for, and the effect that reads again
  // ignores it.
  if (!presenca?.culto) return '';
  const { culto, aberta, abreAs } = presenca;
  const hora = churchHour(Date.now());
  const abre = wallHour(abreAs);
  // Day and hour are compared as text, the day first, so the order holds past midnight:
  // `2027-03-11 00:10` comes after `2027-03-10 18:30`, though 00:10 alone would come before 18:30.
  // Without an opening time, the church's own answer is taken.
  const abriu = abre ? `${churchToday()} ${hora}` >= `${churchDay(culto.dia)} ${abre}` : aberta;
  // Say it opens at 18:30 and the last answer was closed. At 18:29 both sides are false and this
  // gives an empty string; at 18:30 they differ and it gives that hour, then the next minute's,
  // until a new answer says open. `checkinEncerrado` does the same for the closing.
  return (abriu && !checkinEncerrado(presenca)) === aberta ? '' : hora;
};

function Presenca() {
  const resources = useContext(MemberResourcesContext);
  const leitura = useMemberQuery(servicePresenceQueryOptions);
  const { textoSecundario } = useCores();
  // With `cancelRefetch` false, a read already under way is joined instead of being started over.
  const reler = async () => leitura?.refetch({ cancelRefetch: false });
  useAoAparecer(reler);

  const minuto = useByTheClock(minutoEmDuvida(leitura?.data));
  const naFrente = useIsFocused();
  // An effect event sees the latest `naFrente` and `leitura` without being a dependency, so a
  // change of focus or a new query result doesn't set off a read by itself. A minute that comes
  // while another screen is in front is passed over.
  const relerPelaHora = useEffectEvent(() => {
    // Anew: a read that is under way may have begun before the hour.
    if (naFrente) leitura?.refetch();
  });
  // Depends on the minute's text: while the disagreement lasts, each new minute is a new value and
  // gives one more read.
  useEffect(() => {
    if (minuto) relerPelaHora();
  }, [minuto]);

  const refreshControl = usePuxarParaAtualizar(reler);
  const presenca = leitura?.data;
  const conteudo = () => {
    // The failure takes the screen only when there is nothing to show. If a later read fails, the
    // earlier answer stays.
    if (!presenca && leitura?.error) {
      return <Falha erro={leitura.error} aoTentar={reler} />;
    }
    if (!presenca || !resources) {
      return <TabSkeleton heights={[48, 170, 72]} label="Carregando check-in de serviço" />;
    }
    // Asked before the service: someone who serves in no ministry is told so, rather than that no
    // check-in is open.
    if (presenca.ministerios.length === 0) return <SoParaQuemServe />;
    if (!presenca.culto) {
      return (
        <Vazio
          icone={<CalendarClock size={30} color={textoSecundario} />}
          titulo="Nenhum culto com check-in aberto agora"
        >
          {`O check-in abre no horário que a liderança do seu ministério definiu na escala (${CHURCH_TIME_LABEL}).`}
        </Vazio>
      );
    }
    // The key is the scope's content, not its identity, so an equal scope in a new object keeps
    // the component. A different one mounts it afresh, which drops the banner and makes `isActive`
    // false for a send still under way.
    return (
      <CheckinDoCulto
        // What was said to one person isn't said to the next.
        key={JSON.stringify(resources.scope)}
        resources={resources}
        presenca={presenca}
        culto={presenca.culto}
      />
    );
  };
  return (
    <Screen refreshControl={refreshControl}>
      <LinkDeVoltar rotulo="Voltar" destino={ROTA_DO_INICIO} />
      {conteudo()}
    </Screen>
  );
}

function SoParaQuemServe() {
  const { textoSecundario } = useCores();
  return (
    <Vazio
      icone={<HandHeart size={30} color={textoSecundario} />}
      titulo="O check-in de presença é de quem serve"
    >
      Ele registra a presença nos ministérios de serviço. Quer servir? Fale com a liderança de um
      ministério.
    </Vazio>
  );
}

/**
 * Only an `ApiError` has its message shown; another error gets the general sentence, as its text
 * isn't written for the member. The press event isn't passed on to `aoTentar`.
 */
function Falha({ erro, aoTentar }: { erro: Error; aoTentar: () => void }) {
  return (
    <View style={{ gap: 14 }}>
      <Vazio titulo="Algo deu errado">
        {erro instanceof ApiError ? erro.message : 'Não foi possível carregar o check-in.'}
      </Vazio>
      <BotaoLargo secundaria onPress={() => aoTentar()}>
        Tentar de novo
      </BotaoLargo>
    </View>
  );
}
