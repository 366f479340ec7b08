import { useLocalSearchParams, useNavigation } from 'expo-router';
import type { NavigationProp, ParamListBase } from 'expo-router/react-navigation';
import { useEffect, useState } from 'react';
import { CamadaFlutuante } from '@/features/ministry-shell/CamadaFlutuante';
import type { MinistryTabId } from '@/features/ministry-shell/context';
import { MinistryShellScreen } from '@/features/ministry-shell/MinistryShellScreen';
import { parseMinistryRouteParams } from '@/features/ministry-shell/route-params';
import { MINISTRY_TAB_ENTRIES } from '@/frame/ministry-tabs';

export function MinistrySlugRoute() {
  return (
    <CamadaFlutuante>
      <MinistryShellScreen
        {...parseMinistryRouteParams(useLocalSearchParams())}
        entries={MINISTRY_TAB_ENTRIES}
        onTabChange={useAbaNoEndereco()}
      />
    </CamadaFlutuante>
  );
}

/**
 * Keeps the chosen tab in the address, for a reload. A change of the address goes through the whole
 * member area, so it waits until the tab has answered the finger.
 */
function useAbaNoEndereco(): (aba: MinistryTabId) => void {
  const navegacao = useNavigation<NavigationProp<ParamListBase>>();
  // A new one each time: a link may have changed the address since the same tab was last chosen.
  const [escolha, setEscolha] = useState<{ aba: MinistryTabId }>();
  useEffect(() => {
    if (!escolha) return;
    // Whoever goes on to another tab has seen the schedule that the address named.
    const espera = setTimeout(() => navegacao.setParams({ ...escolha, escala: undefined }), 300);
    return () => clearTimeout(espera);
  }, [escolha, navegacao]);
  return (aba) => setEscolha({ aba });
}
