import { useLayoutEffect } from 'react';
import { Modal } from 'react-native';
import { leaveApp } from '@/platform/back-button';
import { ownDialogOpened } from '@/platform/own-dialogs';
import { ErrorGate } from '@/session/auth/gates/ErrorGate';
import { LoadingGate } from '@/session/auth/gates/LoadingGate';
import type { SessionState } from '@/session/session-kinds';

/**
 * Hides the member area for as long as nobody can confirm the access. A window of its own covers an
 * open sheet as well, and leaves everything behind it as it was, down to a half-written text.
 */
export function GateOverScreens({ session }: { session: SessionState }) {
  // Before the phone tells that the app's window has lost the focus to it.
  useLayoutEffect(ownDialogOpened, []);
  return (
    <Modal
      visible
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={leaveApp}
    >
      {session.kind === 'error' ? <ErrorGate session={session} /> : <LoadingGate />}
    </Modal>
  );
}
