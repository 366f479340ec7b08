import { useSyncExternalStore } from 'react';
import { deviceTimeZone } from '@/core/domain/church-time';
import { onAppActivity } from '@/platform/app-activity';

/** The phone's time zone, also after a journey with the app open. */
export const useDeviceTimeZone = (): string => useSyncExternalStore(onAppActivity, deviceTimeZone);
