/*
 * Joins the provider's sign-in attempt, a form store and the sign-in actions into one handle for
 * the screen, which is drawn again when the form changes.
 */
import { useSignIn } from '@clerk/expo';
import { useState, useSyncExternalStore } from 'react';
import { createFormStore } from '@/session/auth/form-store';
import { EMPTY_FORM, signInActions } from '@/session/auth/login/sign-in-flow';
import { useLostSession } from '@/session/provider/clerk';

/** The sign-in form of one screen: its values, and what its buttons do. */
export function useSignInForm() {
  const { signIn } = useSignIn();
  const takeUpSession = useLostSession();
  // Created once per mounted screen; the actions are rebuilt on every render but share it.
  const [store] = useState(() => createFormStore(EMPTY_FORM));
  const form = useSyncExternalStore(store.subscribe, store.read);
  return { form, change: store.change, actions: signInActions(signIn, store, takeUpSession) };
}

export type SignInFormHandle = ReturnType<typeof useSignInForm>;
