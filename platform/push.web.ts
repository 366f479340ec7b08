/*
 * Answers for the browser as the phone does where the native modules are absent: permission and
 * token are null, and dropping or clearing does nothing.
 */
import type { NotificationLibrary, PushPermission } from './push';

/** A page gets no push notifications. */
export async function readPushPermission(): Promise<PushPermission | null> {
  return null;
}

export async function askPushPermission(): Promise<PushPermission | null> {
  return null;
}

export async function readPushToken(): Promise<string | null> {
  return null;
}

export async function dropPushToken(): Promise<void> {}

export async function clearNotifications(): Promise<void> {}

export async function loadNotifications(): Promise<NotificationLibrary> {
  // Thrown in an async function, this reaches the caller as a rejected promise.
  throw new Error('There are no push notifications in the browser.');
}
