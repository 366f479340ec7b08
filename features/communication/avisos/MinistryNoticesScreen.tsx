/*
 * Shows a ministry's notices in a tab to those who may read them, and lets those who may write
 * delete one in place or go to management to edit it. The list and its loading and error states
 * come from useMinistryNotices. One acao, and the exclusoes built on it, serve all the cards, so a
 * failure is kept once for the whole list and each card asks whether it's the one concerned.
 */
import { router } from 'expo-router';
import { rotaDaGestao } from '@/core/rotas';
import { useAcao } from '@/design/feedback/acao';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { FadeIn, TabSkeleton } from '@/design/motion';
import { AcoesDoAviso } from '@/features/communication/AcoesDoAviso';
import { AtalhoDaComunicacao } from '@/features/communication/AtalhoDaComunicacao';
import { avisos } from '@/features/communication/avisos/dados';
import { NoticeCard } from '@/features/communication/avisos/NoticeCard';
import { canReadMinistryNotices, ministryNoticesOptions } from '@/features/communication/notices';
import { useMinistryNotices } from '@/features/communication/use-ministry-notices';
import { useReler } from '@/features/management/leitura';
import { type Exclusoes, useExclusoes } from '@/features/management/lista-editavel';
import {
  type MinistryTabEntry,
  type MinistryTabScreenProps,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';

/**
 * One placeholder, 110 high. Outside the component it stays the same array between renders.
 */
const UM_CARTAO = [110];
/**
 * Handed to useAcao and also shown under the card whose deletion failed.
 */
const FALHA = 'Não foi possível apagar o aviso. Verifique a conexão e tente de novo.';

/** The ministry's notices that are on the air. */
function MinistryNoticesScreen({ ministry, permissions }: MinistryTabScreenProps) {
  const { id, servico, lideranca } = ministry;
  const { canRead, notices, ready, loading, error, retry } = useMinistryNotices(
    ministry,
    permissions,
  );
  // May be missing, in which case the cards get no actions even for those who may write.
  const { api } = useMinistryShell();
  // The leaders' own list shows it too.
  const acao = useAcao(useReler(id), FALHA);
  const exclusoes = useExclusoes(acao);

  // Stands after the hooks, because React needs them called in the same order in every render.
  if (!canRead) return <Vazio titulo="Você não tem acesso aos avisos deste ministério." />;

  // Clears the last message before it asks. Otherwise the failure of an earlier deletion could
  // show at once under the notice that is being asked about now.
  const perguntar: Exclusoes['perguntar'] = (aviso, pergunta) => {
    acao.setAviso(null);
    exclusoes.perguntar(aviso, pergunta);
  };

  return (
    <>
      {permissions.podeEscrever ? (
        <AtalhoDaComunicacao secao="avisos" rotulo="Novo aviso" ministerioId={id} />
      ) : null}
      {error ? <ErroDeLeitura texto={error} rotulo="Tentar novamente" aoTentar={retry} /> : null}
      {loading ? <TabSkeleton heights={UM_CARTAO} label="Carregando avisos" /> : null}
      {ready && notices.length === 0 && !error ? (
        <FadeIn>
          <Vazio titulo="Nenhum aviso por enquanto" />
        </FadeIn>
      ) : null}
      <ListaLonga
        itens={notices}
        chave={({ id: qual }) => qual}
        intervalo={14}
        linha={(aviso, lugar) => (
          <FadeIn order={lugar}>
            <NoticeCard
              notice={aviso}
              leaderName={lideranca[0]?.nome}
              footer={
                permissions.podeEscrever && api ? (
                  <>
                    <AcoesDoAviso
                      aviso={aviso}
                      exclusoes={{ ...exclusoes, perguntar }}
                      consequencia={`Ele some do app de quem é ${servico ? 'da equipe' : 'do grupo'}. Para tirar só por um tempo, desligue na Gestão.`}
                      exclusao={avisos.exclusao(api, aviso)}
                      aoEditar={() => {
                        // Withdraws an open question and clears its failure before leaving, so
                        // that neither is waiting here on the way back.
                        perguntar(aviso, false);
                        router.navigate(rotaDaGestao('avisos', id, { editar: aviso.id }));
                      }}
                    />
                    {exclusoes.apagando(aviso) && acao.aviso?.tipo === 'erro' ? (
                      <TextoDeErro texto={FALHA} />
                    ) : null}
                  </>
                ) : null
              }
            />
          </FadeIn>
        )}
      />
    </>
  );
}

export const ministryTab: MinistryTabEntry = {
  id: 'avisos',
  label: MINISTRY_TAB_LABELS.avisos,
  ready: true,
  Screen: MinistryNoticesScreen,
  // Gives no query for somebody who may not read the notices, so nothing is fetched for a list
  // that the screen would refuse to show.
  primeiraLeitura: ({ api, scope, ministry, user, permissions }) =>
    canReadMinistryNotices(user, permissions)
      ? ministryNoticesOptions(api, scope, ministry.id)
      : undefined,
};
