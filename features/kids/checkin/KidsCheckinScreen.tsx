/*
 * Decides whether the member gets the kids' check-in at all, then holds back the family's view
 * until both reads, who can go in and who is inside, have data. The outer component asks the
 * session and the home data; the inner one starts the reads, so they don't run for somebody turned
 * away. Control then passes through skeleton, failure, no registered children and the family's
 * view, in that order. A pull on the page asks for the two reads and for the home again, since the
 * home has a say in access.
 */
import { type ReactNode, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { ROTA_DO_INICIO } from '@/core/rotas';
import { abrirRota } from '@/design/abrir-rota';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Baby, Church } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Vazio } from '@/design/kit/Vazio';
import { TabSkeleton } from '@/design/motion';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { Copy, Screen, Title } from '@/design/screen';
import { useCores } from '@/design/theme';
import { comoErro } from '@/features/kids/checkin/acoes';
import { CheckinDaFamilia } from '@/features/kids/checkin/CheckinDaFamilia';
import { useAvisoDeDesligamento } from '@/features/kids/checkin/desligamento';
import { useLeiturasDoKids } from '@/features/kids/checkin/leituras';
import { podeUsarOKids } from '@/features/kids/checkin/visao';
import { MemberResourcesContext, useNativeHome } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';

/** Where guardians check their children into the kids' rooms, and take them out again. */
export function KidsCheckinScreen() {
  const { session } = useSession();
  const home = useNativeHome();
  const { texto } = useCores();
  // Called before the access check below, so that it still runs on the render in which the last
  // child disappears and the rest of the tab goes with it.
  useAvisoDeDesligamento(home?.data?.filhos);

  // While there is no home data, `podeUsarOKids` doesn't count the children as zero, so a home
  // still loading doesn't by itself turn anybody away. The async wrapper gives a promise even when
  // `home` is undefined.
  if (podeUsarOKids(session, home?.data)) return <Kids aoAtualizar={async () => home?.refetch()} />;
  return (
    <Screen contentStyle={estilos.noMeio}>
      <Church size={36} color={texto} />
      <Title>Check-in Kids</Title>
      <Copy style={estilos.centrado}>
        Esta área é de quem já faz parte da igreja. Se você já participa e está vendo esta mensagem,
        fale com a secretaria para atualizarem seu cadastro.
      </Copy>
      <BotaoLargo secundaria onPress={() => abrirRota(ROTA_DO_INICIO)}>
        Voltar ao início
      </BotaoLargo>
    </Screen>
  );
}

const NAO_ATUALIZOU =
  'Não foi possível atualizar. Este código vale enquanto a criança está na sala. Para saber se ela está, fale com a equipe do Kids.';

/** Read only for who may use the tab. */
function Kids({ aoAtualizar }: { aoAtualizar: () => Promise<unknown> }) {
  const resources = useContext(MemberResourcesContext);
  const { opcoes, hoje, velhas, lendo, reler } = useLeiturasDoKids();
  const { textoSecundario } = useCores();
  const atualizar = () => Promise.all([reler(), aoAtualizar()]);
  const erro = opcoes?.error ?? hoje?.error;

  // `useDeHoje` leaves `data` undefined for a read of another day, so yesterday's list ends up
  // here too. With both lists at hand an error doesn't: the family stays on screen and `espera`
  // below speaks of it.
  if (!resources || !opcoes?.data || !hoje?.data) {
    if (!erro) {
      return (
        <Screen>
          <TabSkeleton heights={[30, 92, 92]} label="Carregando check-in Kids" />
        </Screen>
      );
    }
    return (
      <Pagina atualizar={atualizar}>
        <Falha {...comoErro(erro, 'Não foi possível carregar seus filhos.')} aoTentar={reler} />
      </Pagina>
    );
  }
  // `espera` is set once a read is more than a minute behind and a child is inside. A last good
  // read at 10:00:00 and a failure at 10:01:30 make 90 s: the error with its retry shows, or the
  // spinner while a new read runs.
  return (
    <Pagina atualizar={atualizar}>
      {opcoes.data.length === 0 ? (
        <Vazio icone={<Baby size={32} color={textoSecundario} />} titulo="Nenhum filho cadastrado">
          Procure a recepção do Kids para fazer o cadastro das crianças.
        </Vazio>
      ) : (
        <CheckinDaFamilia
          // Whoever comes in next begins with a choice of his or her own.
          key={JSON.stringify(resources.scope)}
          resources={resources}
          opcoes={opcoes.data}
          hoje={hoje.data}
          espera={
            !velhas || hoje.data.criancas.length === 0 ? undefined : lendo ? (
              <Carregando texto="Atualizando…" />
            ) : (
              <ErroDeLeitura texto={NAO_ATUALIZOU} aoTentar={reler} />
            )
          }
        />
      )}
    </Pagina>
  );
}

type PaginaProps = { children: ReactNode; atualizar: () => Promise<unknown> };

const Pagina = ({ children, atualizar }: PaginaProps) => (
  <Screen refreshControl={usePuxarParaAtualizar(atualizar)}>{children}</Screen>
);

type FalhaProps = { titulo: string; texto: string; aoTentar: () => void };

function Falha({ titulo, texto, aoTentar }: FalhaProps) {
  return (
    <View style={estilos.falha}>
      <Vazio titulo={titulo}>{texto}</Vazio>
      <BotaoLargo secundaria onPress={() => aoTentar()}>
        Tentar de novo
      </BotaoLargo>
    </View>
  );
}

const estilos = StyleSheet.create({
  noMeio: { alignItems: 'center', justifyContent: 'center' },
  centrado: { textAlign: 'center' },
  falha: { gap: 14 },
});
