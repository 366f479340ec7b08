import type { WatcherLifecycle } from '@/core/data/version-watcher';
import {
  appActivity,
  type NetworkState,
  onAppActivity,
  onNetwork,
  onWindowFocus,
  readNetwork,
} from '@/platform/app-activity';

export function addWindowFocusListener(callback: (focused: boolean) => void): {
  remove: () => void;
} {
  return { remove: onWindowFocus(callback) };
}

const isUp = ({ isConnected, isInternetReachable }: NetworkState) =>
  isConnected !== false && isInternetReachable !== false;

/**
 * Says when a watcher may read: while the app is in front, its window has the focus and the
 * network is up. One for each watcher.
 */
export function createAppLifecycle(): WatcherLifecycle {
  let online = true;
  let focused = true;
  return {
    isActive: () => appActivity() === 'active' && online && focused,
    subscribe: (onChange) => {
      let subscribed = true;
      const hear = (state: NetworkState) => {
        if (!subscribed) return;
        online = isUp(state);
        onChange();
      };
      const endActivity = onAppActivity(onChange);
      const focus = addWindowFocusListener((now) => {
        focused = now;
        onChange();
      });
      const endNetwork = onNetwork(hear);
      readNetwork().then(
        (state) => {
          // That the network is up is no news, and each piece of news costs a read of the profile.
          if (isUp(state) !== online) hear(state);
        },
        () => {},
      );
      return () => {
        subscribed = false;
        endActivity();
        focus.remove();
        endNetwork();
      };
    },
  };
}
