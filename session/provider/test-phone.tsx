/*
 * Renders the sign-in provider around one small screen and hands back the means to act on it and
 * to read it. The screen puts its functions into a shared `app` object as it renders, and callers
 * learn the outcome from its text, such as `Conta: nenhuma` once the SDK has loaded with nobody
 * signed in.
 */
import { useAuth } from '@clerk/expo';
import { render } from '@testing-library/react-native/pure';
import { Text } from 'react-native';
import { useSignInForm } from '@/session/auth/login/use-sign-in-form';
import { SignInProvider, useSignInPort } from '@/session/provider/clerk';

type App = {
  signIn?: (email: string, password: string) => Promise<void>;
  signOut?: () => Promise<void>;
  /** What goes along with a request to the church. */
  token?: () => Promise<string | null | undefined>;
};

function Account({ app }: { app: App }) {
  const { isLoaded, userId } = useAuth({ treatPendingAsSignedOut: false });
  const { form, change, actions } = useSignInForm();
  const port = useSignInPort();
  Object.assign(app, {
    signOut: port.signOut,
    // `port.session` is read at each call, so the token follows whoever is signed in then; without
    // a session it gives undefined.
    token: async () => port.session?.getToken(),
    signIn: (email: string, password: string) => {
      change({ email, password });
      return actions.onPasswordSubmit();
    },
  });
  return (
    <>
      <Text>{isLoaded ? `Conta: ${userId ?? 'nenhuma'}` : 'Abrindo'}</Text>
      <Text>{form.error}</Text>
    </>
  );
}

/** The app's sign-in on a phone, with nothing else of the app around it. */
export function openSignIn() {
  const app: App = {};
  const { findByText, unmount } = render(
    <SignInProvider>
      <Account app={app} />
    </SignInProvider>,
  );
  return { app, see: (text: string) => findByText(text, {}, { timeout: 5000 }), close: unmount };
}
