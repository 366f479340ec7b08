import { eventTime } from '@/core/domain/church-time';
import { diaPorExtenso, formatScheduleTime } from '@/core/domain/datas';
import { iniciais } from '@/design/kit/nomes';
import {
  minhasProximasEscalas,
  montarEscalasDoMinisterio,
} from '@/features/schedules/escala-do-ministerio';
import {
  type EstadoNaEscala,
  estadoDaLinhaDaEscala,
  type LinhaDaEscala,
} from '@/features/schedules/linha-da-escala';

export const TEAM_STATUS_LABELS = {
  confirmada: 'confirmou',
  aguardando: 'sem resposta',
  substituto: 'pediu substituto',
} as const;

export type TeamRosterScheduleMember = {
  /** The line's id: who has two roles stands there twice. */
  id: string;
  nome: string;
  initials: string;
  funcao: string;
  /** Missing where nobody was asked to answer. */
  status?: EstadoNaEscala;
};

export type NextScheduleTeamSummary = {
  /** "Domingo, 5 de março", "Domingo, 5 de março · 19h · Brasília" */
  quando: string;
  quandoFalado: string;
  /** The hour on the phone's own clock, where that shows another one. */
  noAparelho?: string;
  members: TeamRosterScheduleMember[];
};

/** The team of the next schedule that the member is on; nothing for who is on none. */
export function buildNextScheduleTeamSummary(
  linhas: readonly LinhaDaEscala[],
  pessoaId: string | undefined,
  hoje: string,
  fuso?: string,
): NextScheduleTeamSummary | undefined {
  if (!pessoaId) return undefined;
  const escalas = montarEscalasDoMinisterio(linhas, pessoaId);
  const [proxima] = minhasProximasEscalas(escalas, hoje);
  if (!proxima) return undefined;
  const { data, hora, pedirConfirmacao } = proxima;
  const dia = diaPorExtenso(data);
  const horario = formatScheduleTime(hora);
  return {
    quando: [dia, horario?.text].filter(Boolean).join(' · '),
    quandoFalado: [dia, horario?.accessibilityLabel].filter(Boolean).join(' · '),
    noAparelho: hora && eventTime(data, hora, fuso)?.device,
    members: proxima.linhas.map((linha) => {
      const status = estadoDaLinhaDaEscala(linha);
      return {
        id: linha.id,
        nome: linha.pessoaNome?.trim() || 'Alguém do time',
        initials: iniciais(linha.pessoaNome),
        funcao: linha.funcao,
        status: pedirConfirmacao || status === 'substituto' ? status : undefined,
      };
    }),
  };
}
