import { useSignUp } from '@clerk/expo';
import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { loadSignupInvite } from '@/core/data/signup-calls';
import { ROTA_DA_ENTRADA } from '@/core/rotas';
import { API_BASE_URL } from '@/core/settings';
import { createFormStore } from '@/session/auth/form-store';
import { checkInvitation, readPendingSignup } from '@/session/auth/signup/opening';
import { newForm, signUpActions, stepInProgress } from '@/session/auth/signup/sign-up-flow';
import { signupRecovery } from '@/session/pending-signup';
import { useLostSession } from '@/session/provider/clerk';
import { useSession } from '@/session/session-provider';

/** The sign-up form of one screen: its values, and what its buttons do. */
export function useSignUpForm() {
  const { signUp } = useSignUp();
  const takeUpSession = useLostSession();
  const { cancelEntry } = useSession();
  const { convite: parametro } = useLocalSearchParams<{ convite?: string | string[] }>();
  // Several invitations at once are none that can be read.
  const convite = Array.isArray(parametro) ? '' : parametro;

  const [store] = useState(() => createFormStore(newForm(convite)));
  const form = useSyncExternalStore(store.subscribe, store.read);
  const [invitationTries, setInvitationTries] = useState(0);

  useEffect(() => readPendingSignup(convite, store, signupRecovery), [convite, store]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each try asks again.
  useEffect(
    () =>
      checkInvitation(convite, store, (token, signal) =>
        loadSignupInvite(token, signal, { baseUrl: API_BASE_URL }),
      ),
    [convite, store, invitationTries],
  );

  // The provider changes this object in place, so each of its values is read anew.
  const { id, status, hasPassword, emailAddress } = signUp;
  const begun = stepInProgress({ id, status, hasPassword, emailAddress }, form.pendingEmail);
  useEffect(() => {
    if (begun) store.change({ step: begun });
  }, [begun, store]);

  const actions = signUpActions(signUp, store, {
    recovery: signupRecovery,
    cancelEntry,
    takeUpSession,
    // `replace` would lay a second sign-in screen over the one that is already below.
    openSignIn: () => router.dismissTo(ROTA_DA_ENTRADA),
  });
  return {
    form,
    change: store.change,
    actions,
    codeEmail: emailAddress || form.email,
    retryInvitation: () => setInvitationTries((tries) => tries + 1),
  };
}

export type SignUpFormHandle = ReturnType<typeof useSignUpForm>;
