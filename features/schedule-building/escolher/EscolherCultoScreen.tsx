/*
 * Shows a month's services as a list or a calendar and opens the schedule form for the one that is
 * tapped. The screen holds three pieces of state: month, view and chosen day. The month decides
 * what is read, and the view and the day only decide how the result is shown. Cancelled and past
 * services are filtered out before either view gets them, so the dots in the calendar and the rows
 * below it come from the same list.
 */
import { router } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type CultoDoMes, mesDeEscalasOptions } from '@/core/data/schedule-months';
import { diaPorExtenso } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { ItemDaLegenda } from '@/design/calendar/ItemDaLegenda';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { mensagemDoErro } from '@/design/feedback/acao';
import { Lida } from '@/design/feedback/Lida';
import { Cartao } from '@/design/kit/Cartao';
import { Vazio } from '@/design/kit/Vazio';
import { AVista } from '@/design/list/a-vista';
import { FadeIn } from '@/design/motion';
import { LIMITE_DO_TITULO, useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { SEM_DIREITO, TelaDaGestao } from '@/features/management/TelaDaGestao';
import { AbasDaVista, type Vista } from '@/features/schedule-building/escolher/AbasDaVista';
import { CalendarioDosCultos } from '@/features/schedule-building/escolher/CalendarioDosCultos';
import { cultosParaEscolher } from '@/features/schedule-building/escolher/cultos-para-escolher';
import { LinhaDoCulto } from '@/features/schedule-building/escolher/LinhaDoCulto';
import { rotaDaNovaEscala } from '@/features/schedules/rotas';
import { useChurchToday } from '@/session/use-church-today';

/** Where a leader picks the service of the church's agenda whose schedule to build or change. */
export function EscolherCultoScreen({ ministerioId }: { ministerioId: string }) {
  const hoje = useChurchToday();
  // The first seven characters of the date are its YYYY-MM. Today only sets the starting month: if
  // the day changes while the screen is open, the month shown stays.
  const [mes, setMes] = useState(hoje.slice(0, 7));
  const [vista, setVista] = useState<Vista>('lista');
  // undefined until a day is tapped, and again after a change of month.
  const [dia, setDia] = useState<string>();
  // The month goes into the options of the query, so setMes is all it takes to read another month.
  // The result may be undefined, hence the leitura?. further down.
  const leitura = useLeituraDaGestao(ministerioId, (api, scope) =>
    mesDeEscalasOptions(api, scope, ministerioId, mes),
  );
  const { selecao, compromisso } = useCores();
  const textos = useTextos();

  // The chosen day is cleared along with the month. Otherwise the calendar view would go on naming
  // a day of the month just left, with no services under it.
  const trocarMes = (passo: -1 | 1) => {
    setMes(somarMeses(mes, passo));
    setDia(undefined);
  };
  // The month sent along is cut from the service's own date and not taken from the screen's state,
  // so it fits the service in any case.
  const abrir = ({ eventoId, data }: CultoDoMes) =>
    router.navigate(
      rotaDaNovaEscala(ministerioId, { tipo: 'culto', eventoId, mes: data.slice(0, 7) }),
    );
  // Used for the whole month in the list view and for one day under the calendar. The first row is
  // marked so that it gets no separating line.
  const lista = (cultos: readonly CultoDoMes[]) => (
    <Cartao>
      {cultos.map((culto, indice) => (
        <LinhaDoCulto
          key={culto.eventoId}
          culto={culto}
          primeira={indice === 0}
          aoTocar={() => abrir(culto)}
        />
      ))}
    </Cartao>
  );

  // Called by Lida with the services that were read. nome is the ministry's name and appears only
  // in the text for an empty month.
  function conteudo(doMes: readonly CultoDoMes[], nome: string): ReactNode {
    const cultos = cultosParaEscolher(doMes);
    if (vista === 'lista') {
      if (cultos.length > 0) return lista(cultos);
      return (
        <Vazio titulo="Nenhum culto pela frente neste mês">
          {`Veja o mês seguinte, ou crie uma escala só do ${nome}.`}
        </Vazio>
      );
    }
    // With no day chosen the filter lets nothing through, and the hint to tap a day appears
    // instead. startsWith also matches a date that carries a time after the day, in line with
    // marcasDosCultos, which counts by the first ten characters.
    const doDia = cultos.filter(({ data }) => dia && data.startsWith(dia));
    return (
      <View style={estilos.calendario}>
        <CalendarioDosCultos
          mes={mes}
          hoje={hoje}
          cultos={cultos}
          escolhido={dia}
          aoEscolher={setDia}
        />
        <View style={estilos.legenda}>
          <ItemDaLegenda tipo="ponto" cor={selecao}>
            Já tem escala
          </ItemDaLegenda>
          <ItemDaLegenda tipo="ponto" cor={compromisso}>
            Sem escala
          </ItemDaLegenda>
        </View>
        <AVista novidade={dia}>
          {doDia.length > 0 ? (
            lista(doDia)
          ) : (
            <Text style={textos.textoSecundario}>
              {dia
                ? `Nenhum culto em ${diaPorExtenso(dia)}.`
                : 'Toque num dia com bolinha para ver os cultos.'}
            </Text>
          )}
        </AVista>
      </View>
    );
  }

  // The key of FadeIn joins view, month and whether there is data, so a change in one of them
  // mounts the content anew. Fresh data for a month already loaded leaves the key as it was, and
  // the content stays mounted. Title, tabs and month navigation stand outside Lida, so the leader
  // can still change month while a read runs or after it failed.
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Escolher culto"
      semCabecalho
      recusa={SEM_DIREITO}
      aoAtualizar={leitura?.refetch}
    >
      {({ ministerio: { nome } }) => (
        <>
          <View style={estilos.cabecalho}>
            <Text role="heading" maxFontSizeMultiplier={LIMITE_DO_TITULO} style={textos.titulo}>
              Escolher culto
            </Text>
            <Text style={textos.subtitulo}>
              {`Os cultos da agenda da igreja. Toque para montar ou editar a escala do ${nome}.`}
            </Text>
          </View>
          <AbasDaVista vista={vista} aoMudar={setVista} />
          <NavegacaoDoMes mes={mes} aoTrocarMes={trocarMes} />
          <FadeIn key={`${vista} ${mes} ${leitura?.data !== undefined}`}>
            <Lida
              leitura={leitura}
              falha={(erro) =>
                mensagemDoErro(erro, 'Não foi possível carregar os cultos. Verifique a conexão.')
              }
            >
              {({ cultos }) => conteudo(cultos, nome)}
            </Lida>
          </FadeIn>
        </>
      )}
    </TelaDaGestao>
  );
}

const estilos = StyleSheet.create({
  cabecalho: { gap: 4 },
  calendario: { gap: 14 },
  legenda: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 6 },
});
