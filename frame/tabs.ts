import type { LucideIcon } from 'lucide-react-native';
import { Baby, CalendarDays, Church, House, User } from '@/design/icons';

export type TabName = 'index' | 'agenda' | 'ministries' | 'check-in' | 'profile';

export type MemberTab = {
  name: TabName;
  label: string;
  destination:
    | '/(member)/(tabs)'
    | '/(member)/(tabs)/agenda'
    | '/(member)/(tabs)/ministries'
    | '/(member)/(tabs)/check-in'
    | '/(member)/(tabs)/profile';
  icon: LucideIcon;
};

export const MEMBER_TABS: readonly MemberTab[] = [
  { name: 'index', label: 'Início', destination: '/(member)/(tabs)', icon: House },
  {
    name: 'agenda',
    label: 'Agenda',
    destination: '/(member)/(tabs)/agenda',
    icon: CalendarDays,
  },
  {
    name: 'ministries',
    label: 'Ministérios',
    destination: '/(member)/(tabs)/ministries',
    icon: Church,
  },
  { name: 'check-in', label: 'Kids', destination: '/(member)/(tabs)/check-in', icon: Baby },
  { name: 'profile', label: 'Perfil', destination: '/(member)/(tabs)/profile', icon: User },
];

/** A screen whose controls need the room of the bars at the bottom. */
export const isFullScreen = (path: string): boolean =>
  path === '/ministries/piano' || path === '/ministries/metronomo';

/** Which tab a path belongs to, and whether a screen lies above the tabs. */
export function tabOfPath(path: string): { active: string; deep: boolean } {
  const [first = '', second] = path.split('/').filter((segment) => segment !== '');
  return { active: first || 'index', deep: first === 'presence' || second !== undefined };
}
