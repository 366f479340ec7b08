import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import type { SignInFormHandle } from '@/session/auth/login/use-sign-in-form';

type StepButtonsProps = Pick<SignInFormHandle, 'form' | 'actions'> & {
  children: string;
  /** What is wrong, where no field shows it. */
  error: string | undefined;
  testID: string;
  onPress: () => void;
};

/** The end of a step with one field: its button, and the way back. */
export function StepButtons({ form, actions, error, children, testID, onPress }: StepButtonsProps) {
  const estilos = useAuthStyles();
  return (
    <>
      <AuthFeedback notice={form.notice} error={error} />
      <BotaoLargo testID={testID} style={estilos.button} ocupado={form.busy} onPress={onPress}>
        {children}
      </BotaoLargo>
      <AuthTextAction
        testID="login-back"
        label="Voltar"
        disabled={form.busy}
        onPress={actions.goBackToStart}
      />
    </>
  );
}
