import { createMinistryScheduleStreamAdapter } from '@/core/api/ministry-stream';
import { CartaoDaLideranca } from '@/features/ministry-home/CartaoDaLideranca';
import type { MinistryTabEntry, MinistryTabScreenProps } from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS, temEscalasDoTime } from '@/features/ministry-shell/tab-choice';
import { EscalasDoMinisterioScreen } from '@/features/schedules/equipe/EscalasDoMinisterioScreen';
import { MinhaEscalaScreen } from '@/features/schedules/minha-escala/MinhaEscalaScreen';
import { primeirasLinhas } from '@/features/schedules/use-linhas-da-escala';

/** A ministry's schedules: the whole team's where it has songs or a conversation, else the member's own. */
function MinistryScheduleScreen(props: MinistryTabScreenProps) {
  const { ministry, permissions, highlightedScaleId } = props;
  // A link to another schedule starts anew at that one.
  if (temEscalasDoTime(ministry)) {
    return <EscalasDoMinisterioScreen key={highlightedScaleId} {...props} />;
  }
  return (
    <MinhaEscalaScreen
      key={highlightedScaleId}
      {...props}
      lideranca={
        ministry.servico && permissions.podeEscrever ? (
          <CartaoDaLideranca ministry={ministry} />
        ) : null
      }
    />
  );
}

export const ministryTab: MinistryTabEntry = {
  id: 'escala',
  label: MINISTRY_TAB_LABELS.escala,
  ready: true,
  Screen: MinistryScheduleScreen,
  primeiraLeitura: (context) =>
    primeirasLinhas(context, { incluirVazias: temEscalasDoTime(context.ministry) }),
  // The stream of every open ministry comes through here.
  streamAdapter: createMinistryScheduleStreamAdapter(),
};
