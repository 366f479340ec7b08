/*
 * Draws nothing of its own and sends the visitor on at once. An approved profile that passes both
 * permission checks goes to the ministries; a session of any other kind has no profile to show
 * them and is checked with `undefined`.
 */
import { Redirect } from 'expo-router';
import { temAlgumMinisterioVisivel } from '@/core/domain/permissions';
import { ROTA_DO_INICIO, ROTA_DOS_MINISTERIOS } from '@/core/rotas';
import { canAccessMemberMinistryList } from '@/features/ministry-shell/access';
import { useSession } from '@/session/session-provider';

/** Old links open the community; the ministries took its place. */
export function LegacyCommunityRedirect() {
  const { session } = useSession();
  const profile = session.kind === 'approved' ? session.profile : undefined;
  const podeVer = canAccessMemberMinistryList(profile) && temAlgumMinisterioVisivel(profile);
  return <Redirect href={podeVer ? ROTA_DOS_MINISTERIOS : ROTA_DO_INICIO} />;
}
