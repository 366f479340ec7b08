/*
 * Lists the tabs of the member area and works out from a path which of them is selected. The tab
 * bar draws the list in this order, after leaving out what the member may not see. A `name` has to
 * equal the first segment of its tab's path, because `tabOfPath` answers with that segment.
 */
import type { LucideIcon } from 'lucide-react-native';
import {
  ROTA_DA_AGENDA,
  ROTA_DO_INICIO,
  ROTA_DO_KIDS,
  ROTA_DO_PERFIL,
  ROTA_DOS_MINISTERIOS,
} from '@/core/rotas';
import { Baby, CalendarDays, Church, House, User } from '@/design/icons';

export type TabName = 'index' | 'agenda' | 'ministries' | 'check-in' | 'profile';

export type MemberTab = {
  name: TabName;
  label: string;
  destination:
    | typeof ROTA_DO_INICIO
    | typeof ROTA_DA_AGENDA
    | typeof ROTA_DOS_MINISTERIOS
    | typeof ROTA_DO_KIDS
    | typeof ROTA_DO_PERFIL;
  icon: LucideIcon;
};

export const MEMBER_TABS: readonly MemberTab[] = [
  { name: 'index', label: 'Início', destination: ROTA_DO_INICIO, icon: House },
  {
    name: 'agenda',
    label: 'Agenda',
    destination: ROTA_DA_AGENDA,
    icon: CalendarDays,
  },
  {
    name: 'ministries',
    label: 'Ministérios',
    destination: ROTA_DOS_MINISTERIOS,
    icon: Church,
  },
  { name: 'check-in', label: 'Kids', destination: ROTA_DO_KIDS, icon: Baby },
  { name: 'profile', label: 'Perfil', destination: ROTA_DO_PERFIL, icon: User },
];

/** Which tab a path belongs to, and whether a screen lies above the tabs. */
export function tabOfPath(path: string): { active: string; deep: boolean } {
  // Empty segments drop out, so "/" gives `index` and "/agenda/" is not deep. "/ministries/abc"
  // gives `ministries` and deep; "/presence" is deep with one segment, as it lies above the tabs
  // without belonging to one.
  const [first = '', second] = path.split('/').filter((segment) => segment !== '');
  return { active: first || 'index', deep: first === 'presence' || second !== undefined };
}
