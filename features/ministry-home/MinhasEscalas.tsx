/*
 * Shows the member's next schedules as cards in a sideways row, or a box that points to the team's
 * schedules when there are none. The page hands in the lines and the answers; the agenda's events
 * and the summaries are read here. `escolherProximas` turns lines, member and events into the
 * schedules to show, and each card is then matched by `escalaId` with its summary, its optimistic
 * state and whether an answer is on its way.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { ItemDaAgenda } from '@/core/data/agenda';
import { contagem } from '@/core/domain/contagem';
import { quandoDaEscala } from '@/core/domain/datas';
import { canalDaEscala, rotaDaConversa, rotaDoCulto } from '@/core/rotas';
import { CalendarDays } from '@/design/icons';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { useTextos } from '@/design/textos';
import { raios, useCores } from '@/design/theme';
import { FaixaHorizontal, VAO } from '@/features/ministry-home/FaixaHorizontal';
import { Secao } from '@/features/ministry-home/Secao';
import { type MinistryTabScreenProps, useMinistryShell } from '@/features/ministry-shell/context';
import { temEscalasDoTime } from '@/features/ministry-shell/tab-choice';
import { CartaoDaEscala } from '@/features/schedules/CartaoDaEscala';
import {
  minhasProximasEscalas,
  montarEscalasDoMinisterio,
  primeiroDiaDasLinhas,
} from '@/features/schedules/escala-do-ministerio';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import type { RespostaDaEscalaNaTela } from '@/features/schedules/respostas/use-resposta-da-escala';
import { useResumosDasEscalas } from '@/features/schedules/use-resumos-das-escalas';
import { useNativeAgenda } from '@/session/member-resources';

/**
 * The most cards in the row. The cut comes after `minhasProximasEscalas`, so what that leaves out
 * takes no place.
 */
const NO_MAXIMO = 8;

type MinhasEscalasProps = Pick<MinistryTabScreenProps, 'ministry'> & {
  hoje: string;
  linhas: readonly LinhaDaEscala[];
  respostas: RespostaDaEscalaNaTela;
  /** Missing where the member has no such tab. */
  aoVerTodas?: () => void;
};

/** The member's next schedules in the ministry, to be confirmed without leaving the page. */
export function MinhasEscalas({
  ministry: { id, nome, cor, abas },
  hoje,
  linhas,
  respostas,
  aoVerTodas,
}: MinhasEscalasProps) {
  const { user, api } = useMinistryShell();
  const largura = useLarguraDoCartao();
  const primeiroDia = primeiroDiaDasLinhas(linhas);
  // Summaries are read from the first line's day or from today, whichever is earlier, so that
  // lines of past days are covered too. Comparing as text works because year comes before month
  // and day: with lines from `2031-03-01` and today `2031-03-09`, it is the first of March.
  // Without lines it is today.
  const desde = primeiroDia && primeiroDia < hoje ? primeiroDia : hoje;
  const { porEscala } = useResumosDasEscalas(id, desde, temEscalasDoTime({ abas }));

  const { handleRespond, optimisticByScale, busyScales } = respostas;
  // The row gives no other answer than a yes. The card hands back only the id, so one function
  // serves all the cards.
  const aoConfirmar = (escalaId: string) => {
    handleRespond(escalaId, { confirmada: true });
  };
  const aoAbrir = (escalaId: string) => router.navigate(rotaDoCulto(id, escalaId));
  const aoConversar = (escalaId: string) =>
    router.navigate(rotaDaConversa(id, canalDaEscala(escalaId)));

  const { events } = useNativeAgenda();
  const proximas = escolherProximas(linhas, user?.pessoaId, hoje, events);
  // Counted after the cut: the spoken name of the row tells how many cards are in it, not how many
  // schedules the member has.
  const quantas = proximas.length;
  // A step is one card and the gap after it, so that scrolling stops where a card begins. If the
  // width or `VAO` were left out of `passo`, the stops would drift further off with each card.
  return (
    <Secao titulo="Minhas escalas" acao="Ver todas" aoAgir={aoVerTodas}>
      {quantas === 0 ? (
        <NenhumaEscala aoVerAsDoTime={aoVerTodas} />
      ) : (
        <FaixaHorizontal
          rotulo={contagem(quantas, 'escala sua', 'escalas suas')}
          passo={largura + VAO}
        >
          {proximas.map(({ escala, quando }) => (
            <View key={escala.escalaId} style={{ width: largura }}>
              <CartaoDaEscala
                escala={escala}
                quando={quando}
                resumo={porEscala.get(escala.escalaId)}
                corDoMinisterio={cor}
                nomeDoMinisterio={nome}
                comRepertorio={abas.includes('repertorio')}
                comConversa={abas.includes('conversa')}
                baseUrl={api?.baseUrl ?? ''}
                estadoOtimista={optimisticByScale[escala.escalaId]}
                enviando={busyScales[escala.escalaId]}
                onConfirmar={aoConfirmar}
                onAbrir={aoAbrir}
                onConversa={aoConversar}
              />
            </View>
          ))}
        </FaixaHorizontal>
      )}
    </Secao>
  );
}

/** Apart from the answers: a tap on one card draws that card anew, and not all of them. */
const escolherProximas = (
  linhas: readonly LinhaDaEscala[],
  pessoaId: string | undefined,
  hoje: string,
  eventos: readonly ItemDaAgenda[],
) =>
  minhasProximasEscalas(montarEscalasDoMinisterio(linhas, pessoaId, eventos), hoje)
    .slice(0, NO_MAXIMO)
    .map((escala) => ({ escala, quando: quandoDaEscala(escala, hoje) }));

/** Leaves the beginning of the next card in view. */
function useLarguraDoCartao(): number {
  const { width } = useWindowDimensions();
  // The 32 are the page's two margins of 16. A window of 390 leaves 358, and 0.86 of that is
  // 307.88, so the card is 308 wide and a step 320. From a window of 520 on, the card stays at
  // 420.
  return Math.min(420, Math.round((Math.min(width, 640) - 32) * 0.86));
}

/**
 * Its button gets the same handler as "Ver todas", so both lead to the same tab.
 */
function NenhumaEscala({ aoVerAsDoTime }: { aoVerAsDoTime?: () => void }) {
  // `textoSecundario` is a colour here, renamed for the icon; the one from `useTextos` below is a
  // whole text style.
  const { linha, textoSecundario: cor } = useCores();
  const { textoSecundario } = useTextos();
  return (
    <View style={[estilos.nenhuma, { borderColor: linha }]}>
      <CalendarDays size={24} color={cor} />
      <Text style={[textoSecundario, estilos.texto]}>Você não está em nenhuma escala próxima</Text>
      <BotaoPequeno label="Ver as escalas do time" onPress={aoVerAsDoTime} />
    </View>
  );
}

const estilos = StyleSheet.create({
  nenhuma: {
    alignItems: 'center',
    gap: 10,
    padding: 20,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderRadius: raios.cartaoApp,
  },
  texto: { textAlign: 'center' },
});
