/*
 * Tells that the sign-up was not approved, inside the shared centred layout. The ways on are
 * signing out and deleting the account; there is no button to try again.
 */
import { Text, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { CircleX } from '@/design/icons';
import { useCores } from '@/design/theme';
import { ExcluirConta, Sair } from '@/session/auth/gates/gate-buttons';
import { AuthCenteredGate } from '@/session/auth/kit/AuthCenteredGate';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';

export function RejectedGate() {
  // One colour serves twice: in full for the icon, and at a tenth of its opacity for the circle
  // behind it, so the two match in either scheme.
  const { destrutivo } = useCores();
  const estilos = useAuthStyles();
  return (
    <AuthCenteredGate testID="gate-rejected">
      <View
        aria-hidden
        style={[estilos.gateCircle, { backgroundColor: corComOpacidade(destrutivo, 0.1) }]}
      >
        <CircleX size={28} color={destrutivo} />
      </View>
      <Text role="heading" style={estilos.gateTitle}>
        Cadastro não aprovado
      </Text>
      <Text style={estilos.gateBody}>
        Seu cadastro não foi aprovado. Se você acredita que houve um engano, procure a secretaria da
        igreja.
      </Text>
      <View style={estilos.gateActions}>
        <Sair comIcone />
        <ExcluirConta />
      </View>
    </AuthCenteredGate>
  );
}
