/*
 * Shows a fixed text about the demonstration, with the brand above it and one button below. The
 * button hands its press to signOut from the session, and the screen itself keeps no state.
 */
import { Brand } from '@/design/brand';
import { Button, Copy, Screen, Title } from '@/design/screen';
import { useSession } from '@/session/session-provider';

/** The member area declares this demonstration screen and keeps it closed. */
export function AboutScreen() {
  // signOut goes to the button as it is, so leaving the demonstration asks for no confirmation
  // here.
  const { signOut } = useSession();
  return (
    <Screen>
      <Brand />
      <Title>Uma igreja, muitas conexões.</Title>
      <Copy>
        Esta demonstração apresenta os espaços do app ORVU. As funcionalidades e o acesso com sua
        conta serão disponibilizados em breve.
      </Copy>
      <Button label="Sair da demonstração" onPress={signOut} />
    </Screen>
  );
}
