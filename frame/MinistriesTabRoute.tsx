/*
 * Shows the list of ministries with their unread counts, or a notice with a way home where the
 * profile has no access to it.
 */
import { router } from 'expo-router';
import { useIsFocused } from 'expo-router/react-navigation';
import { ROTA_DO_INICIO } from '@/core/rotas';
import { useNaoLidas } from '@/features/communication/unread';
import { canAccessMemberMinistryList } from '@/features/ministry-shell/access';
import { MinistryListScreen } from '@/features/ministry-shell/lista/MinistryListScreen';
import { RestrictedMinistriesNotice } from '@/features/ministry-shell/lista/RestrictedMinistriesNotice';
import { useSession } from '@/session/session-provider';

export function MinistriesTabRoute() {
  const { session } = useSession();
  // Hooks can't stand behind the access check, so the count is asked for in both cases, with word
  // of whether this tab is in front.
  const naoLidas = useNaoLidas(useIsFocused());
  // `replace` puts the home in the notice's place, so going back doesn't return to it.
  return canAccessMemberMinistryList(session.kind === 'approved' ? session.profile : null) ? (
    <MinistryListScreen naoLidas={naoLidas?.porMinisterio} />
  ) : (
    <RestrictedMinistriesNotice onGoHome={() => router.replace(ROTA_DO_INICIO)} />
  );
}
