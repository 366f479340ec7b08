/*
 * Holds the actions that the gates share, so that each gate only chooses which to show. Retrying
 * and signing out come straight from the session, which means these buttons work only below its
 * provider.
 */
import { StyleSheet, View } from 'react-native';
import { LogOut } from '@/design/icons';
import { useCores } from '@/design/theme';
import { GateAccountDeletion } from '@/session/account-deletion/GateAccountDeletion';
import { AuthGateButton } from '@/session/auth/kit/AuthGateButton';
import { useSession } from '@/session/session-provider';

export function TentarDeNovo() {
  const { retry } = useSession();
  return <AuthGateButton testID="gate-retry" label="Tentar de novo" onPress={retry} />;
}

/**
 * Without the icon, false is passed on, which React draws as nothing.
 */
export function Sair({ comIcone = false }: { comIcone?: boolean }) {
  const { signOut } = useSession();
  const { texto } = useCores();
  return (
    <AuthGateButton
      testID="gate-signout"
      variant="outline"
      label="Sair"
      icon={comIcone && <LogOut size={16} color={texto} aria-hidden />}
      onPress={signOut}
    />
  );
}

/** Stands on a line of its own, out of reach of a thumb that aims at "Sair". */
export function ExcluirConta() {
  // The full width is what forces the line break in a row that wraps.
  return (
    <View style={estilos.linhaPropria}>
      <GateAccountDeletion />
    </View>
  );
}

const estilos = StyleSheet.create({
  linhaPropria: { width: '100%', paddingVertical: 12 },
});
