/*
 * Brings together the readings and writes behind the availability page: the calendar, the list of
 * marked days and the sheet for new ones. A touch on a day is either refused with a notice or
 * opens the sheet; what the sheet submits is written, the calendar moves to the month of the new
 * period, and the sheet closes only on success. Marking and deleting are two separate actions with
 * their own notices, and both have the readings refreshed afterwards. A notice of the marking
 * belongs to the sheet while that is open with an error, and to the page otherwise.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { escalaCancelada } from '@/core/data/agenda';
import type { MinistrySummary } from '@/core/data/ministries';
import { churchDay } from '@/core/domain/church-time';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { somarMeses } from '@/core/domain/meses';
import { escrever, mensagemDoErro, useAcao } from '@/design/feedback/acao';
import { Carregando } from '@/design/feedback/Carregando';
import { Plus } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { TituloDeSecao } from '@/design/kit/TituloDeSecao';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';
import { AvailabilityCalendar } from '@/features/schedules/disponibilidade/AvailabilityCalendar';
import {
  invalidateAvailabilityRelatedQueries,
  myAvailabilityOptions,
} from '@/features/schedules/disponibilidade/availability-data';
import { DiasMarcados } from '@/features/schedules/disponibilidade/DiasMarcados';
import {
  exclusaoDoPeriodo,
  type Marcacao,
  marcacaoDeDias,
  novaMarcacao,
} from '@/features/schedules/disponibilidade/gravar-dias';
import {
  formatReleasedSchedulesMessage,
  type Indisponibilidade,
  type IndisponibilidadeCriada,
  isUnavailableOnDay,
  type NovaIndisponibilidade,
} from '@/features/schedules/disponibilidade/indisponibilidade';
import { MarkAvailabilityModal } from '@/features/schedules/disponibilidade/MarkAvailabilityModal';
import { comoFaixa, FaixaDeAviso } from '@/features/schedules/FaixaDeAviso';
import { FalhaDaLeitura } from '@/features/schedules/FalhaDaLeitura';
import { useMemberQuery, useNativeAgenda, useNativeHome } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';
import { useAoAparecer } from '@/session/use-ao-aparecer';
import { useChurchToday } from '@/session/use-church-today';

type MinhaDisponibilidadeProps = {
  resources: MemberResources;
  /** Those for which the marked days hold. */
  ministerios: readonly MinistrySummary[];
};

/**
 * One array for the whole module, so that a missing list is the same object at each render and not
 * a fresh empty one.
 */
const NENHUM: readonly Indisponibilidade[] = [];

const APAGADO = 'Período apagado. Você volta a poder ser escalado nesses dias.';

/** The calendar, the marked days, and the sheet that marks new ones. */
export function MinhaDisponibilidade({ resources, ministerios }: MinhaDisponibilidadeProps) {
  const hoje = useChurchToday();
  const { textoSecundario } = useTextos();
  const { sobrePrimaria } = useCores();
  const inicio = useNativeHome();
  const escalas = inicio?.data?.escalas ?? [];
  // The events tell which schedules were cancelled; those are left out before the calendar gets
  // them.
  const { events } = useNativeAgenda();
  const leitura = useMemberQuery(myAvailabilityOptions);
  // Reads again when the page comes into view. With cancelRefetch off, a reading already under way
  // is kept instead of being started over.
  useAoAparecer(() => leitura?.refetch({ cancelRefetch: false }));
  const periodos = leitura?.data ?? NENHUM;
  // Nothing is on its way until the member tries again.
  const semLista = !leitura?.data && leitura?.isError && !leitura.isFetching;
  // Without them the calendar would show a member who serves nowhere.
  const semEscalas = inicio?.data ? null : inicio?.error;
  // The marked days come first when both readings failed. This can be set while an older list is
  // still shown, and comparing it with semEscalas below picks the text.
  const falha = leitura?.error ?? semEscalas;

  const [mesEscolhido, setMes] = useState<string>();
  // Follows today until the member picks a month: 2025-03-31 gives 2025-03, and after midnight
  // 2025-04. Once chosen, the month stays.
  const mes = mesEscolhido ?? hoje.slice(0, 7);
  const folha = useAbertura<{ dia?: string; envios: Marcacao }>();
  /** Behind the notice: it is about the list, which has changed already. */
  const reler = async () => {
    const { cache, scope } = resources;
    // Nothing is awaited, so this is done before the new readings are in.
    invalidateAvailabilityRelatedQueries(cache, scope, () => true);
  };
  const marcacao = useAcao(reler, 'Não foi possível marcar agora. Tente de novo.');
  const exclusao = useAcao(reler, 'Não foi possível apagar agora. Tente de novo.');
  // Never cleared. It is passed on only while the deletion is busy, so an old id has no effect
  // afterwards.
  const [apagando, setApagando] = useState<string>();
  const erroNaFolha = folha.aberta && marcacao.aviso?.tipo === 'erro';

  const abrir = (dia?: string) => {
    // The open sheet shows any error of this action below its reason. A refusal left over from the
    // page, such as that of a past day, would otherwise appear in a sheet just opened.
    if (marcacao.aviso?.tipo === 'erro') marcacao.setAviso(null);
    // Made once per opening and kept with it, so that a second press after a failure passes the
    // same object on as the first one did.
    folha.abrir({ dia, envios: novaMarcacao() });
  };
  const fechar = () => {
    // Read by now. One that comes later has the page to stand on.
    if (erroNaFolha) marcacao.setAviso(null);
    folha.fechar();
  };
  const tocarNoDia = (dia: string) => {
    const recusar = (texto: string) => marcacao.setAviso({ tipo: 'erro', texto });
    // Both old notices go before the touch is judged. A refusal set further down in the same
    // handler still shows, as the last value set wins.
    marcacao.setAviso(null);
    exclusao.setAviso(null);
    // Days in year-month-day form compare correctly as text: 2025-03-09 is before 2025-03-10.
    // Today itself can still be marked. A past day that is also marked gets this answer, as it is
    // tested first.
    if (dia < hoje) recusar('Esse dia já passou.');
    else if (isUnavailableOnDay(periodos, dia)) {
      recusar('Esse dia já está marcado. Para desmarcar, apague o período na lista.');
    } else abrir(dia);
  };
  const marcar = async (nova: NovaIndisponibilidade) => {
    exclusao.setAviso(null);
    const envios = folha.com?.envios ?? novaMarcacao();
    const dizer = ({ indisponibilidade, datasLiberadas }: IndisponibilidadeCriada) => {
      // Shows the month in which the new period starts, so a start on 2025-04-02 moves the
      // calendar to 2025-04. If no day comes out of the date, the text is empty and the current
      // month stays.
      setMes(churchDay(indisponibilidade.dataInicio).slice(0, 7) || mes);
      return formatReleasedSchedulesMessage(datasLiberadas);
    };
    // On failure the sheet stays open with its fields, and the error appears in it. On success it
    // closes directly, not through fechar, which is there to drop an error.
    if (await escrever(marcacao, marcacaoDeDias(resources, nova, envios), dizer)) folha.fechar();
  };
  const apagar = (periodo: Indisponibilidade) => {
    marcacao.setAviso(null);
    // Set together with the start of the write, so that the list can show which row is busy.
    setApagando(periodo.id);
    escrever(exclusao, exclusaoDoPeriodo(resources, periodo), () => APAGADO);
  };

  return (
    <>
      <Text style={textoSecundario}>
        {'Marque os dias em que você não pode servir. Vale para '}
        <Text style={{ fontFamily: theme.fonts.bold }}>
          {juntarNomes(ministerios.map(({ nome }) => nome)) || 'os seus ministérios de serviço'}
        </Text>
        {': ninguém escala você nesses dias, e a liderança vê o motivo.'}
      </Text>
      <FaixaDeAviso aviso={erroNaFolha ? null : comoFaixa(marcacao.aviso)} />
      {falha ? (
        <FalhaDaLeitura
          texto={mensagemDoErro(
            falha,
            falha === semEscalas
              ? 'Não foi possível carregar suas escalas.'
              : 'Não foi possível carregar suas indisponibilidades.',
          )}
          aoTentar={() => {
            // Only what failed is read again; both are, if both did.
            if (leitura?.error) leitura.refetch();
            if (semEscalas) inicio?.refetch();
          }}
        />
      ) : null}
      <AvailabilityCalendar
        month={mes}
        today={hoje}
        unavailabilities={periodos}
        servingScales={escalas.filter((escala) => !escalaCancelada(escala, events))}
        onChangeMonth={(passo) => setMes(somarMeses(mes, passo))}
        onSelectDay={tocarNoDia}
      />
      <BotaoLargo onPress={() => abrir()}>
        <Plus size={18} color={sobrePrimaria} />
        Marcar dias
      </BotaoLargo>
      <Text style={textoSecundario}>Ou toque direto num dia do calendário.</Text>
      {semLista ? null : (
        <>
          <TituloDeSecao titulo="Dias marcados" />
          {/* Above the calendar, a deletion that failed would be out of sight. */}
          <FaixaDeAviso aviso={comoFaixa(exclusao.aviso)} />
          {leitura?.data ? (
            <DiasMarcados
              periodos={periodos}
              apagando={exclusao.ocupado ? apagando : undefined}
              aoApagar={apagar}
            />
          ) : (
            <Carregando texto="Carregando dias marcados..." rotulo="Carregando dias marcados" />
          )}
        </>
      )}
      <MarkAvailabilityModal
        key={folha.numero}
        visible={folha.aberta}
        suggestedDay={folha.com?.dia}
        today={hoje}
        acao={marcacao}
        onClose={fechar}
        onSubmit={marcar}
      />
    </>
  );
}
