import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { onBackButton } from '@/platform/back-button';
import { AuthLegalLinks } from '@/session/auth/kit/AuthLegalLinks';
import { AuthScreenContainer } from '@/session/auth/kit/AuthScreenContainer';
import { EmailCodeStep } from '@/session/auth/login/EmailCodeStep';
import { ForgotRequestStep } from '@/session/auth/login/ForgotRequestStep';
import { ForgotResetStep } from '@/session/auth/login/ForgotResetStep';
import { SecondFactorStep } from '@/session/auth/login/SecondFactorStep';
import { StartStep } from '@/session/auth/login/StartStep';
import { useSignInForm } from '@/session/auth/login/use-sign-in-form';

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

  // The phone's back button does what "Voltar" does; only the first step lets it leave the app.
  useFocusEffect(
    useCallback(() => {
      if (step === 'start') return;
      return onBackButton(() => {
        if (!busy) goBackToStart();
      });
    }, [step, busy, goBackToStart]),
  );

  return (
    <AuthScreenContainer testID="login-screen" boasVindas={BOAS_VINDAS}>
      <Step {...handle} />
      <AuthLegalLinks />
    </AuthScreenContainer>
  );
}
