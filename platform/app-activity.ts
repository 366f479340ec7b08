import {
  addNetworkStateListener,
  getNetworkStateAsync,
  NetworkStateType,
  type NetworkState as PhoneNetworkState,
} from 'expo-network';
import { AppState } from 'react-native';
import { ownDialogTookFocus } from '@/platform/own-dialogs';

export type AppActivity = 'active' | 'background';

/** What is absent is unknown, and unknown counts as up. */
export type NetworkState = { isConnected?: boolean; isInternetReachable?: boolean };

export function appActivity(): AppActivity {
  return AppState.currentState === 'active' ? 'active' : 'background';
}

export function onAppActivity(cb: (activity: AppActivity) => void): () => void {
  let last = appActivity();
  const subscription = AppState.addEventListener('change', () => {
    // Android may announce the same state again.
    const now = appActivity();
    if (now === last) return;
    last = now;
    cb(now);
  });
  return () => subscription.remove();
}

/** Tells when something else comes in front of the app; its own sheets and dialogs don't count. */
export function onWindowFocus(cb: (focused: boolean) => void): () => void {
  let focused = true;
  let focusedSince = Number.NEGATIVE_INFINITY;
  const hear = (now: boolean) => {
    if (now === focused) return;
    focused = now;
    cb(now);
  };
  const focus = AppState.addEventListener('focus', () => {
    focusedSince = Date.now();
    hear(true);
  });
  const blur = AppState.addEventListener('blur', () => {
    if (!ownDialogTookFocus(focusedSince)) hear(false);
  });
  return () => {
    focus.remove();
    blur.remove();
  };
}

function known({ type, isConnected, isInternetReachable }: PhoneNetworkState): NetworkState {
  // A network that Android can't name, such as one over USB, is reported as not connected.
  return type === NetworkStateType.UNKNOWN ? {} : { isConnected, isInternetReachable };
}

export async function readNetwork(): Promise<NetworkState> {
  return known(await getNetworkStateAsync());
}

export function onNetwork(cb: (state: NetworkState) => void): () => void {
  let last: NetworkState | undefined;
  const subscription = addNetworkStateListener((event) => {
    const now = known(event);
    const unchanged =
      last !== undefined &&
      last.isConnected === now.isConnected &&
      last.isInternetReachable === now.isInternetReachable;
    last = now;
    if (!unchanged) cb(now);
  });
  return () => subscription.remove();
}
