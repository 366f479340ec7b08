import type { MinistrySummary } from '@/core/data/ministries';

const DE_SERVICO = {
  titulo: 'Equipe',
  de: 'da equipe',
  a: 'à equipe',
  em: 'na equipe',
  vazio: 'Ninguém na equipe ainda',
};

export type TermosDaEquipe = typeof DE_SERVICO;

const DE_CONVIVENCIA: TermosDaEquipe = {
  titulo: 'Participantes',
  de: 'do ministério',
  a: 'ao ministério',
  em: 'no ministério',
  vazio: 'Ninguém no ministério ainda',
};

/** A ministry that serves has a team; in any other one people take part. */
export const termosDaEquipe = (
  ministerio: Pick<MinistrySummary, 'servico'> | undefined,
): TermosDaEquipe => (ministerio?.servico === false ? DE_CONVIVENCIA : DE_SERVICO);
