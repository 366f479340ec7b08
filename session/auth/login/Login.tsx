/*
 * Shows the sign-in screen for whichever step the form is in. useSignInForm is called once here
 * and its handle goes whole to the step, so typed values and progress outlive the change from one
 * step component to the next.
 */
import { AuthLegalLinks } from '@/session/auth/kit/AuthLegalLinks';
import { AuthScreenContainer } from '@/session/auth/kit/AuthScreenContainer';
import { EmailCodeStep } from '@/session/auth/login/EmailCodeStep';
import { ForgotRequestStep } from '@/session/auth/login/ForgotRequestStep';
import { ForgotResetStep } from '@/session/auth/login/ForgotResetStep';
import { SecondFactorStep } from '@/session/auth/login/SecondFactorStep';
import { StartStep } from '@/session/auth/login/StartStep';
import { useSignInForm } from '@/session/auth/login/use-sign-in-form';
import { useBackButton } from '@/session/use-back-button';

/**
 * Each value that form.step can take needs an entry here; without one, Step would be undefined and
 * rendering would throw.
 */
const STEPS = {
  start: StartStep,
  emailCode: EmailCodeStep,
  secondFactor: SecondFactorStep,
  forgotRequest: ForgotRequestStep,
  forgotReset: ForgotResetStep,
};

const BOAS_VINDAS = {
  titulo: 'Que bom ter você aqui',
  subtitulo: 'Entre para ver suas escalas, a agenda da igreja e os seus ministérios.',
};

export function Login() {
  const handle = useSignInForm();
  const { step, busy } = handle.form;
  const { goBackToStart } = handle.actions;
  const Step = STEPS[step];

  // Only the first step lets the phone's back button leave the app.
  useBackButton(
    step === 'start'
      ? undefined
      : () => {
          // While busy the press does nothing, so a running request isn't cut off from its step.
          if (!busy) goBackToStart();
        },
  );

  return (
    <AuthScreenContainer testID="login-screen" boasVindas={BOAS_VINDAS}>
      <Step {...handle} />
      <AuthLegalLinks />
    </AuthScreenContainer>
  );
}
