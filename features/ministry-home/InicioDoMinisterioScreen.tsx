/*
 * Puts the home tab of a ministry together from sections that mostly do their own reading. The
 * schedules lead: a skeleton stands for the whole page until their first reading has arrived or
 * failed once, and from then on the other sections appear as their data does. One `respostas`
 * object serves both the notice at the top and the cards, so the outcome of an answer given on a
 * card is told at the head of the page. The entry at the end offers the shell this screen and its
 * first reading.
 */
import { router } from 'expo-router';
import { StyleSheet, Text } from 'react-native';
import { isPassing } from '@/core/api/errors';
import { rotaDaGestao } from '@/core/rotas';
import { Carregando } from '@/design/feedback/Carregando';
import { ChartColumn } from '@/design/icons';
import { FadeIn, TabSkeleton } from '@/design/motion';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { useMinistryNotices } from '@/features/communication/use-ministry-notices';
import { Aniversariantes, useAniversariantes } from '@/features/ministry-home/Aniversariantes';
import { AvisoEmDestaque } from '@/features/ministry-home/AvisoEmDestaque';
import { LinhaQueLeva } from '@/features/ministry-home/LinhaQueLeva';
import { MinhasEscalas } from '@/features/ministry-home/MinhasEscalas';
import { PedeSuaAtencao } from '@/features/ministry-home/PedeSuaAtencao';
import { Secao } from '@/features/ministry-home/Secao';
import {
  type MinistryTabEntry,
  type MinistryTabId,
  type MinistryTabScreenProps,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { ALTURAS_DO_ESQUELETO } from '@/features/ministry-shell/MinistryShellScreen';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { FaixaDeAviso } from '@/features/schedules/FaixaDeAviso';
import { FalhaDaPrimeiraLeitura } from '@/features/schedules/FalhaDaLeitura';
import { useRespostaDaEscala } from '@/features/schedules/respostas/use-resposta-da-escala';
import { primeirasLinhas, useLinhasDaEscala } from '@/features/schedules/use-linhas-da-escala';
import { useChurchToday } from '@/session/use-church-today';

/** What a member of the ministry sees first. */
function InicioDoMinisterioScreen({ ministry, permissions }: MinistryTabScreenProps) {
  const { user, api, allowedTabIds, setActiveTab } = useMinistryShell();
  const hoje = useChurchToday();
  const { scheduleResult, lines } = useLinhasDaEscala(ministry.id, permissions, {
    incluirVazias: true,
  });
  // Beside the schedules, for which the page waits.
  const avisos = useMinistryNotices(ministry, permissions);
  const aniversarios = useAniversariantes(permissions, hoje);
  // Whom the church refuses the schedules, the rest of the page is for.
  const recusada = scheduleResult?.isLoadingError === true && !isPassing(scheduleResult.error);
  // False without a reading and after a refusal. Then there is neither skeleton nor schedules
  // section, answering is off, and the rest shows at once. A passing failure keeps it true, so the
  // section can offer another try.
  const podeLer = scheduleResult !== undefined && !recusada;
  const respostas = useRespostaDaEscala({ ministerioId: ministry.id, lines, enabled: podeLer });

  // The hooks above must run on every render, so no return may move up among them.
  if (!user) return null;
  const chegaram = scheduleResult?.data !== undefined;
  // The count stays above 0 when a retry clears `error`. So the first wait shows the skeleton, a
  // failure shows its message, and the retry shows `Carregando` inside the section instead of
  // taking the whole page away again.
  if (podeLer && !chegaram && scheduleResult.errorUpdateCount === 0) {
    return <TabSkeleton heights={ALTURAS_DO_ESQUELETO} label="Carregando o início" />;
  }

  // An undefined handler is how the sections learn that the member doesn't have that tab.
  const irPara = (id: MinistryTabId) =>
    allowedTabIds.includes(id) ? () => setActiveTab(id) : undefined;
  // The notices wait for `ready`: before that, a missing first notice would already be shown as
  // there being none.
  return (
    <FadeIn style={estilos.pagina}>
      <FaixaDeAviso aviso={respostas.feedback} />
      {podeLer && !chegaram ? (
        <Secao titulo="Minhas escalas">
          {scheduleResult.error ? (
            <FalhaDaPrimeiraLeitura
              error={scheduleResult.error}
              oQue="suas escalas"
              aoTentar={scheduleResult.refetch}
            />
          ) : (
            <Carregando />
          )}
        </Secao>
      ) : null}
      {podeLer && chegaram ? (
        <MinhasEscalas
          ministry={ministry}
          hoje={hoje}
          linhas={lines}
          respostas={respostas}
          aoVerTodas={irPara('escala')}
        />
      ) : null}
      {ministry.servico && permissions.podeEscrever ? <PedeSuaAtencao ministry={ministry} /> : null}
      {avisos.ready ? (
        <AvisoEmDestaque aviso={avisos.notices[0]} aoVerTodos={irPara('avisos')} />
      ) : null}
      {aniversarios ? (
        <Aniversariantes lista={aniversarios} hoje={hoje} baseUrl={api?.baseUrl ?? ''} />
      ) : null}
      {ministry.abas.includes('repertorio') ? <MaisTocadas ministerioId={ministry.id} /> : null}
    </FadeIn>
  );
}

/**
 * Reads nothing itself. The page shows it by the tabs of the ministry, not by those that this
 * member may open.
 */
function MaisTocadas({ ministerioId }: { ministerioId: string }) {
  const { forte, textoSecundario } = useTextos();
  const { primaria } = useCores();
  return (
    <LinhaQueLeva
      rotulo="Mais tocadas: as músicas que o time mais tocou"
      onPress={() => router.navigate(rotaDaGestao('mais-tocadas', ministerioId))}
      inicio={<ChartColumn size={20} color={primaria} />}
    >
      <Text style={[forte, estilos.titulo]}>Mais tocadas</Text>
      <Text style={textoSecundario}>As músicas que o time mais tocou</Text>
    </LinhaQueLeva>
  );
}

const estilos = StyleSheet.create({
  pagina: { gap: 14 },
  titulo: { fontSize: 15, lineHeight: 21 },
});

export const ministryTab: MinistryTabEntry = {
  id: 'inicio',
  label: MINISTRY_TAB_LABELS.inicio,
  ready: true,
  Screen: InicioDoMinisterioScreen,
  // Takes the same option as the reading in the screen; keep the two alike, or the lines read here
  // may not be the ones the screen asks for.
  primeiraLeitura: (context) => primeirasLinhas(context, { incluirVazias: true }),
};
