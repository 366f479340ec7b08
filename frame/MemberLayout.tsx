import { usePathname } from 'expo-router';
import { Stack } from 'expo-router/stack';
import { useMemo } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MemberChromeInsetsContext } from '@/design/screen';
import { navigationOptionsForTheme, useTema } from '@/design/theme';
import { useNotificacoesDoMembro } from '@/features/communication/push-notifications';
import { espacoDaBarraDoPad, usePad } from '@/features/music-tools/pad-state';
import { alturaDaBarraDeAbas } from '@/frame/chrome-sizes';
import { MemberTabBar } from '@/frame/MemberTabBar';
import { MemberTopBar } from '@/frame/MemberTopBar';
import { isFullScreen } from '@/frame/tabs';
import { MemberResourcesContext, useMemberResources } from '@/session/member-resources';

export function MemberLayout() {
  const resources = useMemberResources();
  const tema = useTema();
  const safeBottom = useSafeAreaInsets().bottom;
  const { tocando } = usePad();

  const membro = resources?.scope.access === 'member' ? resources : undefined;
  useNotificacoesDoMembro(membro?.api, membro?.cache, membro?.scope);

  // These values are the identity that the whole area below is drawn by.
  const screenOptions = useMemo(
    () => ({ ...navigationOptionsForTheme(tema), header: () => <MemberTopBar /> }),
    [tema],
  );
  const chrome = useMemo(
    () => ({
      topPadding: 0,
      bottomPadding: alturaDaBarraDeAbas(safeBottom) + espacoDaBarraDoPad(tocando),
    }),
    [safeBottom, tocando],
  );

  if (!resources) return null;
  const { sessionId, userId, access } = resources.scope;
  return (
    <MemberResourcesContext value={resources}>
      <MemberChromeInsetsContext value={chrome}>
        <View style={{ flex: 1, backgroundColor: tema.cores.fundo }}>
          <Stack key={JSON.stringify([sessionId, userId, access])} screenOptions={screenOptions}>
            <Stack.Screen name="(tabs)" options={{ headerShown: false }} />
            <Stack.Screen
              name="ministries/piano"
              options={{ headerShown: false, presentation: 'fullScreenModal', animation: 'fade' }}
            />
            <Stack.Protected guard={false}>
              <Stack.Screen name="about" />
            </Stack.Protected>
          </Stack>
          <Barras />
        </View>
      </MemberChromeInsetsContext>
    </MemberResourcesContext>
  );
}

/** What stands above every stacked screen: Android draws even a full-screen one below it. */
function Barras() {
  return isFullScreen(usePathname()) ? null : <MemberTabBar />;
}
