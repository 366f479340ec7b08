import { useSyncExternalStore } from 'react';
import { churchToday } from '@/core/domain/church-time';
import { appActivity, onAppActivity } from '@/platform/app-activity';

function watchTheClock(check: () => void): () => void {
  const checkInUse = () => {
    if (appActivity() === 'active') check();
  };
  const timer = setInterval(checkInUse, 15_000);
  const endActivity = onAppActivity(checkInUse);
  return () => {
    clearInterval(timer);
    endActivity();
  };
}

/**
 * Something that changes by the clock alone, such as whether a window is open, while the app is in use.
 * What `read` gives must be plain: a text, a number.
 */
export const useByTheClock = <T extends string | number | boolean>(read: () => T): T =>
  useSyncExternalStore(watchTheClock, read);

const today = () => churchToday();

/** The church's today, also after a midnight with the app open. */
export const useChurchToday = (): string => useByTheClock(today);
