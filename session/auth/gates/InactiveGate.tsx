/*
 * Tells a member that the account is inactive, inside the shared centred layout. Unlike the gate
 * for a rejected sign-up, it offers to try again, which asks the session anew, next to signing out
 * and deleting the account.
 */
import { Text, View } from 'react-native';
import { UserX } from '@/design/icons';
import { useCores } from '@/design/theme';
import { ExcluirConta, Sair, TentarDeNovo } from '@/session/auth/gates/gate-buttons';
import { AuthCenteredGate } from '@/session/auth/kit/AuthCenteredGate';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';

export function InactiveGate() {
  // The circle takes its colours from the current scheme here, on top of the shared shape. It is
  // hidden from screen readers, since the heading says the same.
  const { linha, superficie2, textoSecundario } = useCores();
  const estilos = useAuthStyles();
  return (
    <AuthCenteredGate testID="gate-inactive">
      <View
        aria-hidden
        style={[
          estilos.gateCircle,
          { borderWidth: 1, borderColor: linha, backgroundColor: superficie2 },
        ]}
      >
        <UserX size={28} color={textoSecundario} />
      </View>
      <Text role="heading" style={estilos.gateTitle}>
        Conta inativa
      </Text>
      <Text style={estilos.gateBody}>
        Sua conta está inativa. Entre em contato com a equipe da igreja para verificar seu acesso.
      </Text>
      <View style={estilos.gateActions}>
        <TentarDeNovo />
        <Sair comIcone />
        <ExcluirConta />
      </View>
    </AuthCenteredGate>
  );
}
