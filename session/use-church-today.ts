import { useSyncExternalStore } from 'react';
import { churchToday } from '@/core/domain/church-time';
import { appActivity, onAppActivity } from '@/platform/app-activity';

function watchTheDay(check: () => void): () => void {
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

const today = () => churchToday();

/** The church's today, also after a midnight with the app open. */
export const useChurchToday = (): string => useSyncExternalStore(watchTheDay, today);
