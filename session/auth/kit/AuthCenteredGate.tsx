/*
 * Centres a gate's content on a full screen within the safe area, and lets it scroll where it
 * doesn't fit.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useCores } from '@/design/theme';

type AuthCenteredGateProps = { children: ReactNode; testID?: string };

export function AuthCenteredGate({ children, testID }: AuthCenteredGateProps) {
  const { fundo } = useCores();
  return (
    <SafeAreaView style={[estilos.tela, { backgroundColor: fundo }]}>
      <ScrollView testID={testID} contentContainerStyle={estilos.conteudo}>
        <View style={estilos.coluna}>{children}</View>
      </ScrollView>
    </SafeAreaView>
  );
}

/**
 * Growing to the full height is what lets short content be centred; a fixed height would stop long
 * content from scrolling. A 600-wide window leaves 552 inside the padding, capped to 448.
 */
const estilos = StyleSheet.create({
  tela: { flex: 1 },
  conteudo: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 32,
    paddingHorizontal: 24,
  },
  coluna: { width: '100%', maxWidth: 448, alignItems: 'center' },
});
