import { Stack } from 'expo-router/stack';
import { useMemo } from 'react';
import { navigationOptionsForTheme, useTema } from '@/design/theme';

export function AuthLayout() {
  const tema = useTema();
  const screenOptions = useMemo(
    () => ({ ...navigationOptionsForTheme(tema), headerShown: false }),
    [tema],
  );
  return (
    <Stack screenOptions={screenOptions}>
      <Stack.Screen name="index" />
      <Stack.Screen name="cadastro" />
      <Stack.Screen name="retorno" />
    </Stack>
  );
}
