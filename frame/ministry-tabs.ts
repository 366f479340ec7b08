import { ministryTab as avisos } from '@/features/communication/avisos/MinistryNoticesScreen';
import { ministryTab as encontros } from '@/features/communication/encontros/MinistryMeetingsScreen';
import { ministryTab as conversa } from '@/features/communication/MinistryConversaScreen';
import { ministryTab as estudos } from '@/features/community/estudos/MinistryStudiesScreen';
import { ministryTab as contribuicoes } from '@/features/finance/contribuicoes/MinistryContributionsScreen';
import { ministryTab as inicio } from '@/features/ministry-home/InicioDoMinisterioScreen';
import { ministryTab as gestao } from '@/features/ministry-home/MinistryGestaoScreen';
import { ministryTab as escala } from '@/features/ministry-home/MinistryScheduleScreen';
import type { MinistryTabEntry } from '@/features/ministry-shell/context';
import { ministryTab as ferramentas } from '@/features/music-tools/MinistryFerramentasScreen';
import { ministryTab as repertorio } from '@/features/repertoire/lista/MinistryRepertorioScreen';
import { ministryTab as time } from '@/features/team/time/MinistryTeamTabScreen';

/** Every tab that a ministry can have. Which of them show, and in which order: `selectMinistryTabs`. */
export const MINISTRY_TAB_ENTRIES: readonly MinistryTabEntry[] = [
  inicio,
  escala,
  repertorio,
  conversa,
  ferramentas,
  time,
  avisos,
  encontros,
  estudos,
  contribuicoes,
  gestao,
];
