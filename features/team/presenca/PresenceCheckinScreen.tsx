import { useContext, useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { ApiError } from '@/core/api/errors';
import { type PresencaDoMembro, servicePresenceQueryOptions } from '@/core/data/presence';
import { CHURCH_TIME_LABEL, churchHour, churchToday } from '@/core/domain/church-time';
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
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';
import { useAoAparecer } from '@/session/use-ao-aparecer';
import { useByTheClock } from '@/session/use-church-today';

/** Where whoever serves confirms being at the service of this hour. */
export function PresenceCheckinScreen() {
  const { session } = useSession();
  return resolvePresenceGuard(session) === 'allowed' ? (
    <Presenca />
  ) : (
    <Screen>
      <LinkDeVoltar rotulo="Voltar" destino={ROTA_DO_INICIO} />
      <SoParaQuemServe />
    </Screen>
  );
}

/** Where the church's clock stands to the check-in: it opens and closes with nobody touching the app. */
const momentoDoCheckin = (presenca: PresencaDoMembro | undefined) => () => {
  const { culto, abreAs, fechaAs } = presenca ?? {};
  if (!culto || culto.dia !== churchToday()) return '';
  const agora = churchHour(Date.now());
  return [abreAs, fechaAs].map((hora) => (hora && agora >= hora ? 'sim' : 'não')).join();
};

function Presenca() {
  const resources = useContext(MemberResourcesContext);
  const leitura = useMemberQuery(servicePresenceQueryOptions);
  const { textoSecundario } = useCores();
  const reler = async () => leitura?.refetch({ cancelRefetch: false });
  useAoAparecer(reler);

  const momento = useByTheClock(momentoDoCheckin(leitura?.data));
  // Anew: a read that is under way may have begun before the hour.
  const relerPelaHora = useEffectEvent(() => leitura?.refetch());
  // biome-ignore lint/correctness/useExhaustiveDependencies: with the hour the church's answer changes.
  useEffect(() => {
    relerPelaHora();
  }, [momento]);

  const refreshControl = usePuxarParaAtualizar(reler);
  const presenca = leitura?.data;
  const conteudo = () => {
    if (!presenca && leitura?.error) {
      return <Falha erro={leitura.error} aoTentar={reler} />;
    }
    if (!presenca || !resources) {
      return <TabSkeleton heights={[48, 170, 72]} label="Carregando check-in de serviço" />;
    }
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
    return (
      <CheckinDoCulto
        // What was said of one service, or to one person, isn't said of the next.
        key={`${presenca.culto.id} ${JSON.stringify(resources.scope)}`}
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
