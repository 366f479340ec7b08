/*
 * Reads what the page of one schedule needs and chooses between loading, error, missing and the
 * service itself. The ministry comes first, because its list of modules decides whether the
 * repertoire is read and whether the conversation is offered. The service, the team's lines and
 * the repertoire are separate reads, which ConteudoDoCulto joins and a pull on the page refreshes
 * together.
 */
import { router } from 'expo-router';
import { type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import { ALWAYS_OLD } from '@/core/data/data-cache';
import { cultoOptions } from '@/core/data/services';
import { canalDaEscala, rotaDaConversa, rotaDoMinisterio } from '@/core/rotas';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Vazio } from '@/design/kit/Vazio';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { MemberChromeInsetsContext, Screen } from '@/design/screen';
import { useGestao } from '@/features/management/gestao';
import { useRepertorio } from '@/features/repertoire/leituras';
import { ConteudoDoCulto } from '@/features/services/culto/ConteudoDoCulto';
import { ConversaFlutuante } from '@/features/services/culto/ConversaFlutuante';
import { useLinhasDaEquipe } from '@/features/services/leituras';
import { SemCulto } from '@/features/services/SemCulto';
import { useLeitura } from '@/session/leitura';

/** What the floating button covers at the end of the page, in points. */
const ESPACO_DA_CONVERSA = 72;

type CultoScreenProps = { ministerioId: string; escalaId: string };

/** A schedule as the service that it is: who serves, what is sung and in which order. */
export function CultoScreen({ ministerioId, escalaId }: CultoScreenProps) {
  const { gestao, carregando, tentarDeNovo } = useGestao(ministerioId);
  // Empty until the ministry is known, which keeps the repertoire read off and the conversation
  // button hidden.
  const modulos = gestao?.ministerio.abas ?? [];
  const leitura = useLeitura(({ api, scope }) => ({
    ...cultoOptions(api, scope, ministerioId, escalaId),
    // Back from the conversation, a song or the schedule's form, it may have changed there.
    staleTime: ALWAYS_OLD,
  }));
  const linhas = useLinhasDaEquipe(ministerioId);
  const repertorio = useRepertorio(ministerioId, {
    ligado: modulos.includes('repertorio'),
  });
  // Waits for all three. A read that does not exist yields undefined, which Promise.all takes as
  // already done.
  const refreshControl = usePuxarParaAtualizar(() =>
    Promise.all([leitura?.refetch(), linhas?.refetch(), repertorio?.refetch()]),
  );

  const barras = useContext(MemberChromeInsetsContext);
  // With || a padding of 0 also becomes 8, so the button never touches the edge: no bar gives 20,
  // a padding of 34 gives 46.
  const distanciaDoFundo = 12 + (barras?.bottomPadding || 8);
  const culto = leitura?.data;
  const conversa = modulos.includes('conversa') ? culto?.conversa : null;
  const conversar = () => router.navigate(rotaDaConversa(ministerioId, canalDaEscala(escalaId)));

  let conteudo: ReactNode;
  // The order matters. The ministry's states come first, so gestao is present in the branches
  // after them. Data is checked before the error, so a failed refresh leaves the service on screen
  // instead of replacing it with a message.
  if (carregando) conteudo = <Carregando />;
  else if (tentarDeNovo) conteudo = <ErroDeLeitura aoTentar={tentarDeNovo} />;
  else if (!gestao) {
    conteudo = <Vazio titulo="Ministério não encontrado">Volte e abra o ministério de novo.</Vazio>;
  } else if (culto) {
    conteudo = (
      <ConteudoDoCulto gestao={gestao} culto={culto} repertorio={repertorio} linhas={linhas} />
    );
  } else if (leitura?.error) {
    conteudo = <SemCulto erro={leitura.error} aoTentar={() => leitura.refetch()} />;
  } else conteudo = <Carregando texto="Carregando o culto…" />;

  // The button sits outside Screen so that it does not scroll away. The spacer inside exists under
  // the same condition and lets the last row scroll clear of it.
  return (
    <View style={{ flex: 1 }}>
      <Screen refreshControl={refreshControl}>
        <LinkDeVoltar
          rotulo={gestao?.ministerio.nome}
          destino={gestao ? rotaDoMinisterio(ministerioId, { aba: 'escala' }) : undefined}
        />
        {conteudo}
        {conversa ? <View style={{ height: ESPACO_DA_CONVERSA }} /> : null}
      </Screen>
      {conversa ? (
        <ConversaFlutuante
          naoLidas={conversa.naoLidas}
          distanciaDoFundo={distanciaDoFundo}
          onPress={conversar}
        />
      ) : null}
    </View>
  );
}
