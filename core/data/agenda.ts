import { CancelledError } from '@tanstack/react-query';
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, textoCru } from '@/core/api/dto';
import { cru, de, dito, registro, umDe } from '@/core/api/registro';
import { type DataCache, KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { churchDay, civilDate, wallHour } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { diaDaSemana, nomeDoMes, somarDias } from '@/core/domain/datas';

/** One entry of the agenda, whether the church or a ministry published it. */
export type ItemDaAgenda = {
  /** "igreja:" or "ministerio:" and the event's id. */
  id: string;
  /** The church day, YYYY-MM-DD: read once, here, so that nobody reads it again. */
  data: string;
  origem: 'igreja' | 'ministerio';
  titulo: string;
  serieId?: string;
  local?: string;
  hora?: string;
  horaFim?: string;
  tipo?: string;
  descricao?: string;
  capa?: string;
  link?: string;
  mapsUrl?: string;
  visibilidade?: 'igreja' | 'ministerio';
  ministerioId?: string;
  ministerioNome?: string;
  ministerioCor?: string;
  cancelado?: true;
};

export type DiaDaFaixa = { dia: string; rotulo: string; numero: number; temItem: boolean };
export type DiaDaAgenda = { dia: string; itens: ItemDaAgenda[] };

export const CHURCH_AGENDA_TABLES = ['eventos'] as const;
export const MINISTRY_AGENDA_TABLES = [
  'eventos_ministerio',
  'eventos_ministerio_confirmadas',
  ...TABELAS_DA_IDENTIDADE,
] as const;

const agendaOptions = (
  api: ApiClient,
  queryKey: readonly unknown[],
  path: string,
  tabelas: readonly string[],
): QueryOptions<Dto[]> => ({
  queryKey,
  queryFn: async ({ signal }) => asDtoList(await lerAgora(api, path, signal)),
  ...KEPT_FRESH,
  meta: { tabelas },
});

export const churchAgendaOptions = (api: ApiClient, scope: MemberScope) =>
  agendaOptions(
    api,
    memberKeys.churchEvents(scope),
    '/api/eventos?orderBy=data',
    CHURCH_AGENDA_TABLES,
  );

export const ministryAgendaOptions = (api: ApiClient, scope: MemberScope) =>
  agendaOptions(
    api,
    memberKeys.ministryEvents(scope),
    '/api/eventos-ministerio?orderBy=data',
    MINISTRY_AGENDA_TABLES,
  );

const cancelado = (valor: unknown): true | undefined => (valor ? true : undefined);

/** What both sorts of events say in the same words. */
const comum = {
  data: (valor: unknown) => churchDay(textoCru(valor)),
  serieId: dito,
  local: dito,
  descricao: dito,
  cancelado,
};

const daIgreja = registro({
  ...comum,
  titulo: de('nome', cru),
  hora: de('hora_inicio', dito),
  horaFim: dito,
  tipo: dito,
  capa: dito,
  link: dito,
});

const doMinisterio = registro({
  ...comum,
  titulo: cru,
  hora: dito,
  mapsUrl: dito,
  visibilidade: umDe('igreja', 'ministerio'),
  ministerioId: dito,
  ministerioNome: dito,
  ministerioCor: dito,
});

const itemDaIgreja = (evento: Dto): ItemDaAgenda => ({
  id: `igreja:${evento.id}`,
  origem: 'igreja',
  ...daIgreja(evento),
});

const itemDoMinisterio = (evento: Dto): ItemDaAgenda => ({
  id: `ministerio:${evento.id}`,
  origem: 'ministerio',
  ...doMinisterio(evento),
});

/** One agenda from both lists, by day; within a day the church's events come first. */
export function selectAgenda(
  churchEvents: readonly Dto[],
  ministryEvents: readonly Dto[],
  access: MemberScope['access'],
): ItemDaAgenda[] {
  const visiveis =
    access === 'member'
      ? ministryEvents
      : ministryEvents.filter((evento) => evento.visibilidade === 'igreja');
  return [...churchEvents.map(itemDaIgreja), ...visiveis.map(itemDoMinisterio)]
    .filter((item) => item.data !== '')
    .sort((a, b) => comparar(a.data, b.data));
}

export type AgendaSession = {
  loadChurchEvents: () => Promise<Dto[]>;
  loadMinistryEvents: () => Promise<Dto[]>;
  /** Marks one of the two lists stale without reading it again. */
  invalidate: (which: 'eventos' | 'eventos_ministerio') => Promise<void>;
};

/** The two agenda lists for code that is no screen and watches nothing. */
export function createAgendaSession(
  cache: DataCache,
  api: ApiClient,
  scope: MemberScope,
  isCurrent: () => boolean,
): AgendaSession {
  const load = async (options: QueryOptions<Dto[]>) => {
    if (!isCurrent()) throw new CancelledError();
    return cache.query(options);
  };
  return {
    loadChurchEvents: () => load(churchAgendaOptions(api, scope)),
    loadMinistryEvents: () => load(ministryAgendaOptions(api, scope)),
    invalidate: async (which) => {
      if (!isCurrent()) return;
      const queryKey =
        which === 'eventos' ? memberKeys.churchEvents(scope) : memberKeys.ministryEvents(scope);
      await cache.cancelQueries({ queryKey, exact: true });
      if (!isCurrent()) return;
      await cache.invalidateQueries({ queryKey, exact: true, refetchType: 'none' });
    },
  };
}

/** The strip of days from the first one on, each with whether anything happens on it. */
export function diasDaFaixa(
  primeiroDia: string,
  itens: readonly Pick<ItemDaAgenda, 'data'>[],
  quantidade = 8,
): DiaDaFaixa[] {
  if (!civilDate(primeiroDia)) return [];
  const comItem = new Set(itens.map(({ data }) => data));
  const dias = Array.from({ length: quantidade }, (_, i) => somarDias(primeiroDia, i));
  return dias.filter(Boolean).map((dia) => ({
    dia,
    rotulo: diaDaSemana(dia).slice(0, 3).toLowerCase(),
    numero: Number(dia.slice(8)),
    temItem: comItem.has(dia),
  }));
}

/** The months that the days touch: "março e abril". */
export function mesesDaJanela(dias: readonly { dia: string }[]): string {
  const nomes = dias.map(({ dia }) => nomeDoMes(dia.slice(0, 7)).split(' ')[0]);
  return [...new Set(nomes)].filter(Boolean).join(' e ');
}

export type FiltroDaAgenda = {
  de: string;
  ate: string;
  /** "cultos", "eventos", "meus", "sirvo"; anything else lets every item pass. */
  filtro: string;
  sirvo?: (item: ItemDaAgenda) => boolean;
  meuMinisterio?: (ministerioId: string) => boolean;
};

export const ehCulto = ({ origem, tipo }: ItemDaAgenda): boolean =>
  origem === 'igreja' && (tipo === undefined || tipo === 'culto');

function passa(item: ItemDaAgenda, { filtro, sirvo, meuMinisterio }: FiltroDaAgenda): boolean {
  const daIgreja = item.origem === 'igreja';
  switch (filtro) {
    case 'cultos':
      return ehCulto(item);
    case 'eventos':
      return daIgreja ? !ehCulto(item) : item.visibilidade === 'igreja';
    case 'meus':
      if (daIgreja) return false;
      if (item.visibilidade === 'ministerio') return true;
      return item.ministerioId !== undefined && meuMinisterio?.(item.ministerioId) === true;
    case 'sirvo':
      return sirvo?.(item) === true;
    default:
      return true;
  }
}

export function itensDaAgenda(
  itens: readonly ItemDaAgenda[],
  filtro: FiltroDaAgenda,
): ItemDaAgenda[] {
  return itens.filter(
    (item) => item.data >= filtro.de && item.data <= filtro.ate && passa(item, filtro),
  );
}

/** The items by day and, within it, by hour; those without an hour open their day. */
export function porDia(itens: readonly ItemDaAgenda[]): DiaDaAgenda[] {
  const ordenados = itens
    .map((item) => ({ item, hora: wallHour(item.hora) ?? '' }))
    .sort((a, b) => comparar(a.item.data, b.item.data) || comparar(a.hora, b.hora));
  const dias: DiaDaAgenda[] = [];
  for (const { item } of ordenados) {
    const ultimo = dias.at(-1);
    if (ultimo?.dia === item.data) ultimo.itens.push(item);
    else dias.push({ dia: item.data, itens: [item] });
  }
  return dias;
}

/** Since midnight; nothing for a text that is no hour of the day. */
export function minutosDaHora(hora: string | undefined): number | undefined {
  const lida = wallHour(hora);
  return lida ? Number(lida.slice(0, 2)) * 60 + Number(lida.slice(3)) : undefined;
}

/** "45min", "2h", "1h05"; nothing when the end isn't after the start. */
export function duracao(inicio: string | undefined, fim: string | undefined): string | undefined {
  const de = minutosDaHora(inicio);
  const ate = minutosDaHora(fim);
  if (de === undefined || ate === undefined || ate <= de) return undefined;
  const horas = Math.floor((ate - de) / 60);
  const resto = (ate - de) % 60;
  if (horas === 0) return `${resto}min`;
  return resto === 0 ? `${horas}h` : `${horas}h${String(resto).padStart(2, '0')}`;
}

export function rotuloDoDia(dia: string, hoje: string): string {
  if (dia === hoje) return 'Hoje';
  if (dia === somarDias(hoje, 1)) return 'Amanhã';
  return diaDaSemana(dia);
}

/** The member's own schedule at a church event; one that looks for a substitute doesn't count. */
export function escalaNoEvento(
  item: ItemDaAgenda,
  escalas: readonly EscalaDoInicio[],
): EscalaDoInicio | undefined {
  const hora = wallHour(item.hora);
  if (item.origem !== 'igreja' || !hora) return undefined;
  return escalas.find(
    (escala) =>
      !escala.precisaSubstituto &&
      churchDay(escala.data) === item.data &&
      wallHour(escala.horaInicio) === hora,
  );
}

type EscalaNoHorario = Pick<EscalaDoInicio, 'data' | 'horaInicio' | 'local'> & {
  /** Left out of one that is known to be for a service. */
  titulo?: string;
};

/**
 * Did the church cancel what the member would serve at? A schedule doesn't name its event: where
 * another one takes place at that hour, it stands. So does a rehearsal that took the hour over, which
 * has neither the service's name nor its place.
 */
export function escalaCancelada(
  { data, horaInicio, titulo, local }: EscalaNoHorario,
  eventos: readonly ItemDaAgenda[],
): boolean {
  const dia = churchDay(data);
  const hora = wallHour(horaInicio);
  const noHorario = eventos.filter(
    (evento) => hora !== undefined && evento.data === dia && wallHour(evento.hora) === hora,
  );
  const ehDele = (evento: ItemDaAgenda) =>
    titulo === undefined || titulo === evento.titulo || local === evento.local;
  return (
    noHorario.some((evento) => evento.origem === 'igreja' && ehDele(evento)) &&
    noHorario.every(({ cancelado }) => cancelado)
  );
}
