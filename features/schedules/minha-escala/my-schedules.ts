import type { EscalaDoInicio } from '@/core/data/home-data';
import type { MinistrySummary } from '@/core/data/ministries';
import { churchDay, wallHour } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { periodoDoFiltro } from '@/core/domain/meses';
import { minhasFuncoes } from '@/core/domain/minhas-funcoes';
import type { MarcaDoDia } from '@/design/calendar/MarcaDoDia';
import {
  type Indisponibilidade,
  isUnavailableOnDay,
} from '@/features/schedules/disponibilidade/indisponibilidade';
import {
  minhasProximasEscalas,
  montarEscalasDoMinisterio,
} from '@/features/schedules/escala-do-ministerio';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';

/**
 * The member's schedules in one ministry from today on, in the home's own form. Who has two roles in
 * one still has one schedule: it is answered for both at once.
 */
export function selectMyScheduleLines(
  linhas: readonly LinhaDaEscala[],
  pessoaId: string | undefined,
  hoje: string,
  { id, nome, cor }: Pick<MinistrySummary, 'id' | 'nome' | 'cor'>,
): EscalaDoInicio[] {
  if (!pessoaId) return [];
  const minhas = linhas
    .filter((linha) => linha.pessoaId === pessoaId)
    .sort((a, b) => comparar(a.escalaId, b.escalaId));
  return minhasProximasEscalas(montarEscalasDoMinisterio(minhas, pessoaId), hoje).map((escala) => {
    const [primeira] = escala.minhas;
    const checkin = primeira?.horaCheckinInicio;
    return {
      escalaId: escala.escalaId,
      titulo: escala.nome ?? 'Escala',
      funcao: minhasFuncoes(escala.minhas),
      data: escala.data,
      horaInicio: escala.hora ?? primeira?.hora,
      horaCheckinInicio: wallHour(checkin) ?? checkin,
      local: escala.local,
      confirmada: escala.minhas.every(({ confirmada }) => confirmada) || undefined,
      precisaSubstituto: escala.minhas.some(({ precisaSubstituto }) => precisaSubstituto),
      ministerioId: id,
      ministerioNome: nome,
      ministerioCor: cor,
    };
  });
}

/** The schedule that a link names, and the month to open for it. */
export function findHighlightedSchedule(
  itens: readonly EscalaDoInicio[],
  escalaId: string | null | undefined,
): { item?: EscalaDoInicio; month?: string } {
  const item = escalaId ? itens.find((escala) => escala.escalaId === escalaId) : undefined;
  return { item, month: churchDay(item?.data).slice(0, 7) || undefined };
}

/** `filtro` as in `periodoDoFiltro`. `nextAfter`: what comes first after the period. */
export function filterMyScheduleByPeriod(
  itens: readonly EscalaDoInicio[],
  filtro: string,
  hoje: string,
  mes: string,
) {
  const { de, ate } = periodoDoFiltro(filtro, churchDay(hoje) || hoje, mes);
  return {
    de,
    ate,
    items: itens.filter(({ data }) => {
      const dia = churchDay(data);
      return dia !== '' && de <= dia && dia <= ate;
    }),
    nextAfter: itens.find(({ data }) => churchDay(data) > ate),
  };
}

const INDISPONIVEL: MarcaDoDia = { estado: 'indisponivel', rotulo: 'indisponível' };

/** Those of the day at which the member will be; one that looks for a substitute doesn't count. */
const noDia = (escalas: readonly EscalaDoInicio[], dia: string) =>
  escalas.filter(({ data, precisaSubstituto }) => !precisaSubstituto && churchDay(data) === dia);

/** A day in one ministry, where a schedule matters more than an unavailability. */
export function getScheduleDayMark(
  data: string,
  minhas: readonly EscalaDoInicio[],
  indisponibilidades: readonly Indisponibilidade[],
  cor: string,
): MarcaDoDia | undefined {
  const dia = churchDay(data);
  if (!dia) return undefined;
  const escalas = noDia(minhas, dia);
  if (escalas.length > 0) {
    return escalas.every(({ confirmada }) => confirmada)
      ? { estado: 'serve', rotulo: 'você serve', cor }
      : { estado: 'pede', rotulo: 'escala sem resposta', cor };
  }
  return isUnavailableOnDay(indisponibilidades, dia) ? INDISPONIVEL : undefined;
}

/** A day over all ministries, where an unavailability matters more than a schedule. */
export function getAvailabilityDayMark(
  data: string,
  indisponibilidades: readonly Indisponibilidade[],
  escalasDoMembro: readonly EscalaDoInicio[],
): MarcaDoDia | undefined {
  if (isUnavailableOnDay(indisponibilidades, data)) return INDISPONIVEL;
  const dia = churchDay(data);
  const escalas = dia ? noDia(escalasDoMembro, dia) : [];
  const semResposta = escalas.find(({ confirmada }) => !confirmada);
  const escala = semResposta ?? escalas[0];
  if (!escala) return undefined;
  return {
    estado: semResposta ? 'pede' : 'serve',
    rotulo: escala.ministerioNome ? `você serve em ${escala.ministerioNome}` : 'você serve',
    cor: escala.ministerioCor,
  };
}
