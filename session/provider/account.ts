import { useAuth, useClerk, useSignIn } from '@clerk/expo';

export type ProviderAccount = {
  readonly loaded: boolean;
  /** Who is signed in at the provider, whatever the church says of that person. */
  readonly userId: string | null;
  readonly getToken: () => Promise<string | null>;
};

export function useProviderAccount(): ProviderAccount {
  const { isLoaded, userId, getToken } = useAuth({ treatPendingAsSignedOut: false });
  return { loaded: isLoaded, userId: userId ?? null, getToken };
}

type SignIn = ReturnType<typeof useSignIn>['signIn'];

async function redeem(signIn: SignIn, ticket: string): Promise<boolean> {
  if ((await signIn.ticket({ ticket })).error || signIn.status !== 'complete') return false;
  return !(await signIn.finalize()).error;
}

/** Signs in with a ticket that the church has issued; whether that has worked. */
export function useTicketSignIn() {
  const { signIn } = useSignIn();
  const clerk = useClerk();
  return {
    /** At this very moment. */
    hasSession: () => Boolean(clerk.session),
    redeem: (ticket: string) => redeem(signIn, ticket),
  };
}
