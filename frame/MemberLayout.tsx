/*
 * Frames the member area: it hands the member resources down, reserves room for the bars, and
 * stacks the screens with the bars drawn above them. What the session identifies decides when the
 * stack starts afresh and when the pad's sound stops. The theme feeds the header options and the
 * background.
 */
import { Stack } from 'expo-router/stack';
import { useEffect, useMemo } from 'react';
import { View } from 'react-native';
import type { MemberScope } from '@/core/data/member-keys';
import { navigationOptionsForTheme, useTema } from '@/design/theme';
import { useNotificacoesDoMembro } from '@/features/communication/push-notifications';
import { pararPad } from '@/features/music-tools/pad';
import { MemberBars, RoomForBars, roomForBars } from '@/frame/MemberBars';
import { MemberTopBar } from '@/frame/MemberTopBar';
import { MemberResourcesContext, useMemberResources } from '@/session/member-resources';

/**
 * A string compares by value, so a new scope object with the same session, user and access keeps
 * the stack as it is.
 */
const identidadeDe = ({ sessionId, userId, access }: MemberScope) =>
  JSON.stringify([sessionId, userId, access]);

export function MemberLayout() {
  const resources = useMemberResources();
  const tema = useTema();

  // Notifications get undefined for any access other than 'member', while the screens below still
  // get the resources.
  const membro = resources?.scope.access === 'member' ? resources : undefined;
  useNotificacoesDoMembro(membro?.api, membro?.cache, membro?.scope);

  // These values are the identity that the whole area below is drawn by.
  const screenOptions = useMemo(
    () => ({ ...navigationOptionsForTheme(tema), header: () => <MemberTopBar /> }),
    [tema],
  );
  // Used as the stack's key too: another identity mounts a new stack, and no screen of the former
  // one stays open.
  const identidade = resources && identidadeDe(resources.scope);
  // Who signs out, or may no longer come in, takes the sound along.
  useEffect(() => (identidade ? pararPad : undefined), [identidade]);

  // This return has to stay below the hooks, which must run in the same order on every render.
  if (!resources) return null;
  return (
    <MemberResourcesContext value={resources}>
      <RoomForBars>
        <View style={{ flex: 1, backgroundColor: tema.cores.fundo }}>
          <Stack key={identidade} screenOptions={screenOptions} screenLayout={roomForBars}>
            <Stack.Screen name="(tabs)" options={{ headerShown: false }} />
            <Stack.Screen
              name="ministries/piano"
              options={{ headerShown: false, presentation: 'fullScreenModal', animation: 'fade' }}
            />
            <Stack.Protected guard={false}>
              <Stack.Screen name="about" />
            </Stack.Protected>
          </Stack>
          <MemberBars />
        </View>
      </RoomForBars>
    </MemberResourcesContext>
  );
}
