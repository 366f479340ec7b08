/*
 * Shows a member's schedules in one of two views that share the same heading and switch. The list
 * view narrows them with filterMyScheduleByPeriod, while the calendar view narrows them by the
 * chosen day or, without one, by the month on screen. Both views read the same month state, so a
 * month reached in one is still there in the other. How a schedule looks is left to the caller,
 * which passes in the function that draws it.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { churchDay } from '@/core/domain/church-time';
import { contagem } from '@/core/domain/contagem';
import { diaCurto, diaEHora, diaPorExtenso, nomeDoMes, tituloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { CalendarDays, List } from '@/design/icons';
import { AlternarVista } from '@/design/kit/AlternarVista';
import { FiltrosEmPilula } from '@/design/kit/FiltrosEmPilula';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { Indisponibilidade } from '@/features/schedules/disponibilidade/indisponibilidade';
import { filterMyScheduleByPeriod } from '@/features/schedules/minha-escala/my-schedules';
import { ScheduleCalendar } from '@/features/schedules/minha-escala/ScheduleCalendar';

type Vista = 'lista' | 'calendario';
type Periodo = '7dias' | 'semana' | 'mes';

const PERIODOS = [
  { valor: '7dias', rotulo: 'Próximos 7 dias' },
  { valor: 'semana', rotulo: 'Esta semana' },
  { valor: 'mes', rotulo: 'Por mês' },
] as const;

type SuasEscalasProps = {
  escalas: readonly EscalaDoInicio[];
  /**
   * Keeps a schedule's mark out of the calendar and nothing more: the schedule still goes through
   * desenhar in both views.
   */
  cancelada: (escala: EscalaDoInicio) => boolean;
  /**
   * Must begin with YYYY-MM, because trocarPeriodo cuts the current month out of its first seven
   * characters.
   */
  hoje: string;
  periodoInicial: Periodo;
  /** YYYY-MM; shown until the member chooses another one. */
  mesInicial: string;
  indisponibilidades: readonly Indisponibilidade[];
  corDoMinisterio?: string;
  /**
   * Handed straight to map, so the element it returns has to carry its own key.
   */
  desenhar: (escala: EscalaDoInicio) => ReactNode;
};

/** The member's schedules to come, as a list by period or in the month. */
export function SuasEscalas({
  escalas,
  cancelada,
  hoje,
  periodoInicial,
  mesInicial,
  indisponibilidades,
  corDoMinisterio,
  desenhar,
}: SuasEscalasProps) {
  const { textoSecundario } = useTextos();
  const [vista, setVista] = useState<Vista>('lista');
  // The prop counts at the first render alone; a later change of it doesn't move the filter. A
  // later change of mesInicial does show, as long as no month has been chosen.
  const [periodo, setPeriodo] = useState(periodoInicial);
  const [mesEscolhido, setMes] = useState<string>();
  // A day as YYYY-MM-DD; undefined stands for the whole month.
  const [dia, setDia] = useState<string>();
  const mes = mesEscolhido ?? mesInicial;

  const trocarVista = (nova: Vista) => {
    setVista(nova);
    // Coming back to the calendar starts from the whole month again, while the period and the
    // month are kept.
    setDia(undefined);
  };
  const trocarPeriodo = (novo: Periodo) => {
    setPeriodo(novo);
    // Choosing the month filter goes to the current month, so "2025-01-05" gives "2025-01", even
    // if another month was open before. A screen that opens with this filter doesn't pass here and
    // keeps mesInicial.
    if (novo === 'mes') setMes(hoje.slice(0, 7));
  };
  const trocarMes = (passo: -1 | 1) => {
    // Counts from the month on screen, so the first step starts at mesInicial and from then on the
    // member's own choice holds.
    setMes(somarMeses(mes, passo));
    // A day of the month just left would otherwise go on filtering the schedules below the new
    // month.
    setDia(undefined);
  };

  if (vista === 'calendario') {
    // One prefix test serves both cases: "2025-01-05" matches that day, "2025-01" matches all days
    // of the month. An empty day matches neither, so a schedule without a date isn't listed here.
    const doDiaOuDoMes = escalas.filter(({ data }) => churchDay(data).startsWith(dia ?? mes));
    return (
      <>
        <Cabecalho vista={vista} aoMudar={trocarVista} />
        <ScheduleCalendar
          month={mes}
          today={hoje}
          selectedDay={dia}
          myLines={escalas.filter((escala) => !cancelada(escala))}
          unavailabilities={indisponibilidades}
          ministryColor={corDoMinisterio}
          onChangeMonth={trocarMes}
          onSelectDay={(tocado) => setDia(tocado === dia ? undefined : tocado)}
        />
        <Text style={textoSecundario}>{dia ? diaPorExtenso(dia) : `Em ${nomeDoMes(mes)}`}</Text>
        {doDiaOuDoMes.map(desenhar)}
        {doDiaOuDoMes.length === 0 ? (
          <Vazio titulo={dia ? 'Sem escala neste dia' : 'Sem escala neste mês'}>
            Os dias em que você serve aparecem pintados no calendário.
          </Vazio>
        ) : null}
      </>
    );
  }

  // nextAfter is the first match in the order of escalas, so it is the nearest one only if they
  // arrive sorted by date.
  const { de, ate, items, nextAfter } = filterMyScheduleByPeriod(escalas, periodo, hoje, mes);
  const quando = periodo === 'mes' ? tituloDoMes(mes) : `${diaCurto(de)} a ${diaCurto(ate)}`;
  const quantas =
    items.length === 0 ? 'nenhuma escala' : contagem(items.length, 'escala', 'escalas');
  return (
    <>
      <Cabecalho vista={vista} aoMudar={trocarVista} />
      <FiltrosEmPilula rotulo="Período" valor={periodo} opcoes={PERIODOS} aoMudar={trocarPeriodo} />
      {periodo === 'mes' ? <NavegacaoDoMes mes={mes} aoTrocarMes={trocarMes} /> : null}
      <Text style={textoSecundario}>{`${quando} · ${quantas}`}</Text>
      {items.map(desenhar)}
      {items.length === 0 ? (
        <Vazio titulo="Você não serve nesse período">
          {nextAfter && `A próxima é ${diaEHora(nextAfter.data ?? '', nextAfter.horaInicio)}.`}
        </Vazio>
      ) : null}
    </>
  );
}

function Cabecalho({ vista, aoMudar }: { vista: Vista; aoMudar: (vista: Vista) => void }) {
  const { texto, textoSecundario } = useCores();
  // The icon of the view in use takes the main text colour, the other one the secondary colour.
  const corDe = (valor: Vista) => (valor === vista ? texto : textoSecundario);
  return (
    <View style={estilos.cabecalho}>
      <Rotulo role="heading">Suas escalas</Rotulo>
      <AlternarVista
        rotulo="Como ver as escalas"
        valor={vista}
        aoMudar={aoMudar}
        opcoes={[
          { valor: 'lista', rotulo: 'Lista', icone: <List size={15} color={corDe('lista')} /> },
          {
            valor: 'calendario',
            rotulo: 'Calendário',
            icone: <CalendarDays size={15} color={corDe('calendario')} />,
          },
        ]}
      />
    </View>
  );
}

const estilos = StyleSheet.create({
  cabecalho: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
    marginTop: 4,
  },
});
