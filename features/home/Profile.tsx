/*
 * Shows the member which address they are signed in with, says that the rest is still done on the
 * computer, and offers the privacy section and the way out. The data comes from the session, and
 * signOut is called directly on the press.
 */
import { LogOut } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Vazio } from '@/design/kit/Vazio';
import { Copy, Screen, Title } from '@/design/screen';
import { theme, useCores } from '@/design/theme';
import { PrivacidadeEConta } from '@/features/home/PrivacidadeEConta';
import { useSession } from '@/session/session-provider';

export function Profile() {
  const { session, signOut } = useSession();
  const cores = useCores();
  // The profile is read just for an approved session; otherwise the line with the address is left
  // out.
  const email = session.kind === 'approved' ? session.profile.email : '';
  return (
    <Screen>
      <Title>Perfil</Title>
      {email ? <Copy style={{ color: cores.textoSecundario }}>Entra com {email}</Copy> : null}
      <Vazio titulo="Esta parte ainda não está no app">
        Use o painel no computador por enquanto.
      </Vazio>
      <PrivacidadeEConta />
      <BotaoLargo secundaria onPress={signOut} accessibilityLabel="Sair">
        <LogOut size={18} color={cores.texto} />
        <Copy style={{ fontFamily: theme.fonts.bold, fontSize: 15.5 }}>Sair</Copy>
      </BotaoLargo>
    </Screen>
  );
}
