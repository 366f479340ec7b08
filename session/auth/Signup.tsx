/*
 * Shows the sign-up form to whoever is signed out, one step at a time, and hands every other
 * session state to the welcome screen. The form's hook holds the state, and its current step picks
 * the component that draws it.
 */
import { AuthCard } from '@/session/auth/kit/AuthCard';
import { AuthLegalLinks } from '@/session/auth/kit/AuthLegalLinks';
import { AuthScreenContainer } from '@/session/auth/kit/AuthScreenContainer';
import { ActivationStep } from '@/session/auth/signup/ActivationStep';
import { CodeStep } from '@/session/auth/signup/CodeStep';
import { DataStep } from '@/session/auth/signup/DataStep';
import { useSignUpForm } from '@/session/auth/signup/use-sign-up-form';
import { Welcome } from '@/session/auth/Welcome';
import { useSession } from '@/session/session-provider';

const STEPS = { data: DataStep, code: CodeStep, activate: ActivationStep };

/**
 * Made once out here, so the container gets the same object at each drawing.
 */
const SO_O_LOGO = {};

/** Creates an account; once that is signed in, the way into the church takes over. */
export function Signup() {
  const { session } = useSession();
  return session.kind === 'signedOut' ? <SignupForm /> : <Welcome />;
}

function SignupForm() {
  const handle = useSignUpForm();
  // The whole handle goes to whichever step is current, so all three must accept the same props.
  const Step = STEPS[handle.form.step];
  return (
    <AuthScreenContainer testID="signup-screen" boasVindas={SO_O_LOGO}>
      <AuthCard>
        <Step {...handle} />
      </AuthCard>
      <AuthLegalLinks />
    </AuthScreenContainer>
  );
}
