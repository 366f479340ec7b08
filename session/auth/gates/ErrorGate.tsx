/*
 * Tells that the account could not be connected or the session not loaded, and offers a way on.
 * The kind of session picks between the two sets of words.
 */
import { Text, View } from 'react-native';
import { Sair, TentarDeNovo } from '@/session/auth/gates/gate-buttons';
import { AuthCenteredGate } from '@/session/auth/kit/AuthCenteredGate';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import type { SessionState } from '@/session/session-kinds';

/** The provider can't be reached, or the church did not confirm who is signed in. */
export function ErrorGate({ session }: { session: SessionState }) {
  const estilos = useAuthStyles();
  // Signing out is offered only where the provider was reached; otherwise trying again is the one
  // button.
  const semProvedor = session.kind === 'clerkUnavailable';
  // Only the 'error' kind carries a message. For other kinds this stays empty, and the detail line
  // is left out.
  const detalhe = session.kind === 'error' ? session.message : '';
  return (
    <AuthCenteredGate testID="gate-error">
      <Text role="heading" style={estilos.gateTitle}>
        {semProvedor
          ? 'Não foi possível conectar sua conta'
          : 'Não foi possível carregar sua sessão'}
      </Text>
      <Text style={estilos.gateBody}>
        {semProvedor
          ? 'Verifique a conexão e tente novamente.'
          : 'Você está autenticado, mas não conseguimos carregar seu perfil agora. Isso costuma ser temporário.'}
      </Text>
      {detalhe ? <Text style={estilos.gateDetail}>{detalhe}</Text> : null}
      <View style={estilos.gateActions}>
        <TentarDeNovo />
        {!semProvedor && <Sair />}
      </View>
    </AuthCenteredGate>
  );
}
