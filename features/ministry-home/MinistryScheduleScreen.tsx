import { createMinistryScheduleStreamAdapter } from '@/core/api/ministry-stream';
import type { MinistryTabEntry, MinistryTabScreenProps } from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { MinhaEscalaScreen } from '@/features/schedules/MinhaEscalaScreen';

/** A ministry's schedules. */
function MinistryScheduleScreen(props: MinistryTabScreenProps) {
  // A link to another schedule starts anew at that one.
  return <MinhaEscalaScreen key={props.highlightedScaleId} {...props} />;
}

export const ministryTab: MinistryTabEntry = {
  id: 'escala',
  label: MINISTRY_TAB_LABELS.escala,
  ready: true,
  Screen: MinistryScheduleScreen,
  // The stream of every open ministry comes through here.
  streamAdapter: createMinistryScheduleStreamAdapter(),
};
