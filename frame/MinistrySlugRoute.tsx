import { router, useLocalSearchParams } from 'expo-router';
import { CamadaFlutuante } from '@/features/ministry-shell/CamadaFlutuante';
import { MinistryShellScreen } from '@/features/ministry-shell/MinistryShellScreen';
import { parseMinistryRouteParams } from '@/features/ministry-shell/route-params';
import { MINISTRY_TAB_ENTRIES } from '@/frame/ministry-tabs';

export function MinistrySlugRoute() {
  return (
    <CamadaFlutuante>
      <MinistryShellScreen
        {...parseMinistryRouteParams(useLocalSearchParams())}
        entries={MINISTRY_TAB_ENTRIES}
        onTabChange={(aba) => router.setParams({ aba })}
      />
    </CamadaFlutuante>
  );
}
