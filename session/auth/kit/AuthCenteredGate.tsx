import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useCores } from '@/design/theme';

type AuthCenteredGateProps = { children: ReactNode; testID?: string };

export function AuthCenteredGate({ children, testID }: AuthCenteredGateProps) {
  const { fundo } = useCores();
  return (
    <SafeAreaView style={[styles.tela, { backgroundColor: fundo }]}>
      <ScrollView testID={testID} contentContainerStyle={styles.conteudo}>
        <View style={styles.coluna}>{children}</View>
      </ScrollView>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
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
