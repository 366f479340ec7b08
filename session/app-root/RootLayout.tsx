/*
 * Builds the frame around the app's screens: the splash screen stays up until the fonts have
 * settled, while the keyboard, sign-in, session and theme-preference providers are already mounted
 * and at work. Then the navigation is drawn inside them. The session's modes decide which of the
 * two guarded route groups is open, and its gate, if there is one, covers whatever is showing.
 * With unusable settings no provider is mounted, and a notice takes the place of it all.
 */
import { useFonts } from 'expo-font';
import { DefaultTheme, ThemeProvider } from 'expo-router';
import { Stack } from 'expo-router/stack';
import * as SplashScreen from 'expo-splash-screen';
import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { reportClientError, safeErrorName } from '@/core/api/client-error-reports';
import { API_BASE_URL, CLERK_PUBLISHABLE_KEY } from '@/core/settings';
import { FONT_FILES } from '@/design/fonts';
import { Copy, Screen, Title } from '@/design/screen';
import { navigationOptionsForTheme, porEsquema, useTema } from '@/design/theme';
import { KeyboardProvider } from '@/platform/keyboard';
import { noteOpenedPage } from '@/session/app-root/opened-page';
import { GateOverScreens } from '@/session/auth/gates/GateOverScreens';
import { reportQuorvaneLaunch } from '@/session/legacy-exchange/QuorvaneStartup';
import { SignInProvider } from '@/session/provider/clerk';
import { SessionProvider, useSession } from '@/session/session-provider';
import { PreferenciaDeTemaProvider } from '@/session/theme-preference';

// Runs as the module loads, before anything is drawn; by the first effect the splash screen could
// already have gone by itself.
SplashScreen.preventAutoHideAsync();

/**
 * Both must hold: a key that starts with pk_test_ or pk_live_, and a base URL with its scheme. A
 * bare host name fails.
 */
const configured =
  /^pk_(test|live)_/.test(CLERK_PUBLISHABLE_KEY) && /^https?:\/\//.test(API_BASE_URL);

function hideStartPicture() {
  // Android 12 and 13 forget how to take it away when the app is left while it starts, and are told
  // again by this. It needs a moment.
  SplashScreen.setOptions({ duration: 400 });
  setTimeout(SplashScreen.hideAsync, 50);
}

type RootLayoutProps = {
  /** What lies over every screen, signed in or not. */
  children?: ReactNode;
};

export function RootLayout({ children }: RootLayoutProps) {
  const [loaded, fontError] = useFonts(FONT_FILES);
  // A font error settles it too, so the app opens without its fonts instead of staying behind the
  // splash screen.
  const settled = loaded || fontError !== null;

  useEffect(reportQuorvaneLaunch, []);
  useEffect(() => {
    if (settled) hideStartPicture();
  }, [settled]);
  useEffect(() => {
    if (!fontError) return;
    reportClientError({
      category: 'boot',
      code: 'FONTS-LOAD-ERROR',
      stage: 'fonts',
      errorName: safeErrorName(fontError),
    });
  }, [fontError]);

  // Stands below the effects, so the splash screen is taken away for the notice as well. Until
  // then this returns false, which draws nothing.
  if (!configured) return settled && <MissingConfiguration />;
  return (
    <KeyboardProvider>
      <SignInProvider>
        <SessionProvider>
          <PreferenciaDeTemaProvider>
            {/* Who is signed in can be found out meanwhile. */}
            {settled && (
              <>
                <Navigation />
                {children}
              </>
            )}
          </PreferenciaDeTemaProvider>
        </SessionProvider>
      </SignInProvider>
    </KeyboardProvider>
  );
}

function MissingConfiguration() {
  return (
    <Screen topInset>
      <Title>Configuração necessária</Title>
      <Copy>
        O app precisa da configuração de acesso. Entre em contato com a equipe responsável.
      </Copy>
    </Screen>
  );
}

/** What shows behind two screens while the phone fades one into the other. */
const atrasDasTelas = porEsquema(({ cores }) => ({
  ...DefaultTheme,
  colors: { ...DefaultTheme.colors, background: cores.fundo },
}));

function Navigation() {
  // A state initialiser runs within the first drawing, ahead of the Stack below; an effect would
  // come too late for the address.
  useState(noteOpenedPage);
  const { modes, gate } = useSession();
  const tema = useTema();
  const screenOptions = useMemo(
    () => ({ ...navigationOptionsForTheme(tema), headerShown: false }),
    [tema],
  );
  // A member without a gate has light status bar icons in both schemes; everyone else gets them
  // light on dark and dark on light.
  const member = modes.includes('member');
  return (
    <ThemeProvider value={atrasDasTelas[tema.esquema]}>
      <StatusBar style={tema.esquema === 'dark' || (member && !gate) ? 'light' : 'dark'} />
      <Stack screenOptions={screenOptions}>
        <Stack.Protected guard={!member}>
          <Stack.Screen name="(auth)" />
        </Stack.Protected>
        <Stack.Protected guard={member}>
          <Stack.Screen name="(member)" />
        </Stack.Protected>
        <Stack.Screen name="oauth-native-callback" />
      </Stack>
      {gate && <GateOverScreens session={gate} />}
    </ThemeProvider>
  );
}
