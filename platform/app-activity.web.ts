/*
 * Tells the app about visibility, window focus and network from the browser's own events. Each
 * subscription returns the function that ends it.
 */
import type { AppActivity, NetworkState } from './app-activity';

function listen(target: EventTarget, events: string[], cb: () => void): () => void {
  for (const event of events) target.addEventListener(event, cb);
  return () => {
    for (const event of events) target.removeEventListener(event, cb);
  };
}

export function appActivity(): AppActivity {
  // Without a document, as outside a browser page, the app counts as active.
  return globalThis.document?.visibilityState === 'hidden' ? 'background' : 'active';
}

export function onAppActivity(cb: (activity: AppActivity) => void): () => void {
  return listen(document, ['visibilitychange'], () => cb(appActivity()));
}

export function onWindowFocus(cb: (focused: boolean) => void): () => void {
  const stopFocus = listen(window, ['focus'], () => cb(true));
  const stopBlur = listen(window, ['blur'], () => cb(false));
  return () => {
    stopFocus();
    stopBlur();
  };
}

export async function readNetwork(): Promise<NetworkState> {
  // The browser has one flag for both answers. True only means that there is some network, not
  // that the internet can be reached.
  return { isConnected: navigator.onLine, isInternetReachable: navigator.onLine };
}

export function onNetwork(cb: (state: NetworkState) => void): () => void {
  return listen(window, ['online', 'offline'], () =>
    cb({ isConnected: navigator.onLine, isInternetReachable: navigator.onLine }),
  );
}
