/*
 * Wraps the app's routes in RootLayout, with the two distribution components mounted as its
 * children, and exports the error boundary that the router looks for here.
 */
import { AndroidDistribuicao } from '@/features/distribution/AndroidDistribuicao';
import { PlayHandoffSignIn } from '@/features/distribution/handoff/PlayHandoffSignIn';
import { RootLayout } from '@/session/app-root/RootLayout';

export { ErrorBoundary } from '@/session/app-root/ErrorBoundary';

export default function Layout() {
  return (
    <RootLayout>
      <AndroidDistribuicao />
      <PlayHandoffSignIn />
    </RootLayout>
  );
}
