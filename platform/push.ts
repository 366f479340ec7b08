import { requireOptionalNativeModule } from 'expo';

export type PushPermission = { readonly granted: boolean; readonly canAskAgain: boolean };

type Permissions = {
  getPermissionsAsync: () => Promise<PushPermission>;
  requestPermissionsAsync: () => Promise<PushPermission>;
};

type Tokens = {
  getDevicePushTokenAsync: () => Promise<string>;
  unregisterForNotificationsAsync: () => Promise<void>;
};

type Shown = { dismissAllNotificationsAsync: () => Promise<void> };

/*
 * Asked directly, without the library above them: most starts need no more than the permission, and
 * the library gives the first failed token read again and again for as long as the app runs.
 */
const permissions = () =>
  requireOptionalNativeModule<Permissions>('ExpoNotificationPermissionsModule');
const tokens = () => requireOptionalNativeModule<Tokens>('ExpoPushTokenManager');
const shown = () => requireOptionalNativeModule<Shown>('ExpoNotificationPresenter');

/** Null where there are no push notifications. */
export async function readPushPermission(): Promise<PushPermission | null> {
  return permissions()?.getPermissionsAsync() ?? null;
}

export async function askPushPermission(): Promise<PushPermission | null> {
  return permissions()?.requestPermissionsAsync() ?? null;
}

export async function readPushToken(): Promise<string | null> {
  return tokens()?.getDevicePushTokenAsync() ?? null;
}

/** The token reaches nobody any more; the next read makes another one. */
export async function dropPushToken(): Promise<void> {
  await tokens()?.unregisterForNotificationsAsync();
}

/** Takes away what the app has told so far, from the lock screen too. */
export async function clearNotifications(): Promise<void> {
  await shown()?.dismissAllNotificationsAsync();
}

export type NotificationLibrary = typeof import('expo-notifications');

export function loadNotifications(): Promise<NotificationLibrary> {
  return import('expo-notifications');
}
