/** Dialogs in front of the app's window, each with the time at which it opened. */
const open = new Set<{ since: number }>();

/** On coming back to the app the window has the focus for a moment, before its dialog gets it. */
const MOMENT_MS = 1000;

/**
 * Every sheet, alert and system dialog that the app itself opens says so here, for it takes the
 * focus from the app's window just as another app does. Returns what says that it has gone.
 */
export function ownDialogOpened(): () => void {
  const dialog = { since: Date.now() };
  open.add(dialog);
  return () => {
    open.delete(dialog);
  };
}

/**
 * Whether it was a dialog of the app's own that took the focus, which the window had since the given
 * time. A dialog whose end was never told explains nothing: no window has the focus behind one.
 */
export function ownDialogTookFocus(focusedSince: number): boolean {
  const since =
    Date.now() - focusedSince < MOMENT_MS ? Number.NEGATIVE_INFINITY : focusedSince - MOMENT_MS;
  return [...open].some((dialog) => dialog.since >= since);
}
