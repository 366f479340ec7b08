/*
 * Decides what the agenda offers and lists: the filters for this member, the period of the list,
 * and the items within a period. Everything here is computed from the arguments, so the screen can
 * call it on each render and the tests need no setup. Dates are YYYY-MM-DD texts, whose
 * alphabetical order is also their order in time.
 */
import { escalaNoEvento, type ItemDaAgenda, itensDaAgenda } from '@/core/data/agenda';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { somarDias } from '@/core/domain/datas';
import { type Periodo, periodoDoFiltro } from '@/core/domain/meses';
import { podeVerAreaDoMembro, temAlgumMinisterioVisivel } from '@/core/domain/permissions';
import type { User } from '@/core/domain/user';
import type { VistaDaAgenda } from '@/design/calendar/CabecaDaAgenda';

export type Filtro = 'tudo' | 'cultos' | 'eventos' | 'meus' | 'sirvo';

/** Whose agenda it is: what the filters go by. */
type QuemVe = { perfil: User | undefined; escalas: readonly EscalaDoInicio[] };

export const DIAS_DA_FAIXA = 7;
const DIAS_DA_LISTA = 14;

const PARA_TODOS = [
  { valor: 'tudo', rotulo: 'Tudo' },
  { valor: 'cultos', rotulo: 'Cultos' },
  { valor: 'eventos', rotulo: 'Eventos' },
] as const;
const MEUS = { valor: 'meus', rotulo: 'Meus ministérios' } as const;
const SIRVO = { valor: 'sirvo', rotulo: 'Onde sirvo' } as const;

/**
 * The three general filters come first; the others appear just when the member has a visible
 * ministry or at least one schedule, so that neither leads to a list that must be empty.
 */
export const opcoesDoFiltro = ({ perfil, escalas }: QuemVe) => [
  ...PARA_TODOS,
  ...(temAlgumMinisterioVisivel(perfil) ? [MEUS] : []),
  ...(escalas.length > 0 ? [SIRVO] : []),
];

/** The days that the list below the header covers. */
export function periodoDaLista({
  vista,
  hoje,
  mes,
  dia,
}: {
  vista: VistaDaAgenda;
  hoje: string;
  /** YYYY-MM */
  mes: string;
  /** The one day that the member wants to see. */
  dia: string | undefined;
}): Periodo {
  // A chosen day goes before the view and is not cut at today, so a past day of the month can
  // still be looked at.
  if (dia) return { de: dia, ate: dia };
  if (vista === 'lista') return { de: hoje, ate: somarDias(hoje, DIAS_DA_LISTA - 1) };
  const { de, ate } = periodoDoFiltro('mes', hoje, mes);
  // The list starts no earlier than today. For a month that has passed this puts de after ate,
  // which stands for an empty period.
  return { de: de > hoje ? de : hoje, ate };
}

export const itensDoPeriodo = (
  itens: readonly ItemDaAgenda[],
  { de, ate }: Periodo,
  filtro: Filtro,
  { perfil, escalas }: QuemVe,
): ItemDaAgenda[] =>
  itensDaAgenda(itens, {
    de,
    ate,
    filtro,
    // The item counts as served when one of the member's schedules matches it, the same test that
    // marks its card.
    sirvo: (item) => escalaNoEvento(item, escalas) !== undefined,
    meuMinisterio: (id) => podeVerAreaDoMembro(perfil, id),
  });
