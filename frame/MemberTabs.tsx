/*
 * Sets up the tab screens, with the shared top bar as their header, and tells them how much room
 * the bars take. The navigator's own tab bar is switched off, because `MemberBars` draws one above
 * the whole stack. Guards take away the routes that the member has no access to, while `community`
 * and `bible` stay reachable without a tab.
 */
import { Tabs } from 'expo-router/tabs';
import { useContext, useMemo } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MemberChromeInsetsContext } from '@/design/screen';
import { useCores } from '@/design/theme';
import { ALTURA_BARRA_SUPERIOR } from '@/frame/chrome-sizes';
import { MemberTopBar } from '@/frame/MemberTopBar';
import { useMemberTabAccess } from '@/frame/member-tab-access';
import { useOpenedPage } from '@/session/app-root/opened-page';

export function MemberTabs() {
  const access = useMemberTabAccess();
  useOpenedPage(access.childrenKnown);
  const cores = useCores();
  const safeTop = useSafeAreaInsets().top;
  // The bottom room comes from the `RoomForBars` further up; only the top is set anew here, as the
  // provider below replaces the outer value for all tabs.
  const bottomPadding = useContext(MemberChromeInsetsContext)?.bottomPadding ?? 0;
  const chrome = useMemo(
    () => ({ topPadding: safeTop + ALTURA_BARRA_SUPERIOR, bottomPadding }),
    [safeTop, bottomPadding],
  );
  return (
    <MemberChromeInsetsContext value={chrome}>
      <Tabs
        backBehavior="history"
        tabBar={() => null}
        screenOptions={{
          // The header is transparent and the pages run beneath it, so they depend on `topPadding`
          // to start below the bar.
          header: () => <MemberTopBar />,
          headerTransparent: true,
          sceneStyle: { backgroundColor: cores.fundo },
        }}
      >
        <Tabs.Screen name="index" options={{ title: 'Início' }} />
        <Tabs.Screen name="agenda" options={{ title: 'Agenda' }} />
        <Tabs.Protected guard={access.ministries}>
          <Tabs.Screen name="ministries" options={{ title: 'Ministérios' }} />
        </Tabs.Protected>
        <Tabs.Protected guard={access['check-in']}>
          <Tabs.Screen name="check-in" options={{ title: 'Kids' }} />
        </Tabs.Protected>
        <Tabs.Screen name="community" options={{ href: null }} />
        <Tabs.Screen name="bible" options={{ href: null }} />
        <Tabs.Screen name="profile" options={{ title: 'Perfil' }} />
      </Tabs>
    </MemberChromeInsetsContext>
  );
}
