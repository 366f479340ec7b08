import type { MinistrySummary } from '@/core/data/ministries';
import type {
  MinistryPermissions,
  MinistryTabEntry,
  MinistryTabId,
} from '@/features/ministry-shell/context';

export const MINISTRY_TAB_LABELS: Readonly<Record<MinistryTabId, string>> = {
  inicio: 'Início',
  escala: 'Minha escala',
  repertorio: 'Repertório',
  conversa: 'Conversa',
  ferramentas: 'Ferramentas',
  time: 'Time',
  avisos: 'Avisos',
  encontros: 'Encontros',
  estudos: 'Estudos',
  contribuicoes: 'Contribuições',
  gestao: 'Gestão',
};

/** What a ministry can switch on. Any other word in its `abas` names a section of its own. */
export const MODULOS_DO_MINISTERIO = ['repertorio', 'conversa'] as const;

type ComAbas = Pick<MinistrySummary, 'abas'>;

export const temEscalasDoTime = (ministerio: ComAbas | null | undefined): boolean =>
  MODULOS_DO_MINISTERIO.some((modulo) => ministerio?.abas.includes(modulo));

export const rotuloDaAba = (id: MinistryTabId, ministerio: ComAbas | null | undefined): string =>
  id === 'escala' && temEscalasDoTime(ministerio) ? 'Escalas' : MINISTRY_TAB_LABELS[id];

/** The tabs that a member sees in a ministry, in the order in which they show. */
export function selectMinistryTabs({
  ministry,
  permissions,
  temAlgo,
  gestaoKids,
}: {
  ministry: Pick<MinistrySummary, 'abas' | 'servico'>;
  permissions: MinistryPermissions;
  /** The member has dues or payments here. */
  temAlgo: boolean;
  /** This is the kids' ministry, and the member manages it. */
  gestaoKids: boolean;
}): MinistryTabId[] {
  const { recursos, listaParticipantes, podeEscrever, financeiro } = permissions;
  if (!permissions.areaDoMembro) return [];
  const { abas } = ministry;
  const repertorio = abas.includes('repertorio');
  const secoes = abas.filter((aba) => !MODULOS_DO_MINISTERIO.some((modulo) => modulo === aba));

  const tabs: [MinistryTabId, boolean][] = ministry.servico
    ? [
        ['inicio', recursos && temEscalasDoTime(ministry)],
        ['escala', recursos],
      ]
    : [
        ['avisos', true],
        ['encontros', true],
        ['estudos', secoes.length === 0 || secoes.includes('estudos')],
      ];
  tabs.push(
    ['repertorio', repertorio],
    ['conversa', abas.includes('conversa')],
    ['ferramentas', repertorio],
    ['time', ministry.servico && recursos && listaParticipantes],
    ['avisos', ministry.servico],
    ['contribuicoes', temAlgo],
    ['gestao', podeEscrever || financeiro || gestaoKids],
  );
  return tabs.filter(([, shows]) => shows).map(([id]) => id);
}

/** The wanted tab where it is there, else the first one. */
export const resolveRequestedTabId = <Id extends string>(
  allowed: readonly Id[],
  wanted: string | null | undefined,
): Id | undefined => allowed.find((id) => id === wanted) ?? allowed[0];

type Entrada = Pick<MinistryTabEntry, 'id' | 'ready'>;

export function resolveActiveMinistryTab<E extends Entrada>(
  entries: readonly E[],
  allowedIds: readonly MinistryTabId[],
  wanted: string | null | undefined,
) {
  const allowedTabs = allowedIds.flatMap((id) => entries.filter((entry) => entry.id === id));
  const readyTabs = allowedTabs.filter((entry): entry is E & { ready: true } => entry.ready);
  const activeId = resolveRequestedTabId(
    readyTabs.map(({ id }) => id),
    wanted,
  );
  return { allowedTabs, readyTabs, activeTab: readyTabs.find(({ id }) => id === activeId) ?? null };
}
