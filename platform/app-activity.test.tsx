/*
 * Checks which of the phone's announcements reach the app's listeners and which are held back. The
 * fakes keep the listener that the code under test registers, and each test then calls it by hand
 * in the order that a phone might.
 */
import { addNetworkStateListener, type NetworkState, NetworkStateType } from 'expo-network';
import { AppState } from 'react-native';
import { onAppActivity, onNetwork, onWindowFocus } from '@/platform/app-activity';
import { ownDialogOpened } from '@/platform/own-dialogs';

// The types module stays real, since both the code and the test need the values of
// `NetworkStateType`.
jest.mock('expo-network', () => ({
  ...jest.requireActual('expo-network/build/Network.types'),
  addNetworkStateListener: jest.fn(),
}));

test('the same activity is not announced twice', () => {
  let change = () => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    change = () => listener(AppState.currentState);
    return { remove() {} };
  });
  const heard: string[] = [];
  // Set before subscribing, because `onAppActivity` takes the state at that moment as its starting
  // point; the first "active" below is then no change.
  AppState.currentState = 'active';
  onAppActivity((activity) => heard.push(activity));
  for (const state of ['active', 'background', 'background', 'active'] as const) {
    AppState.currentState = state;
    change();
  }
  expect(heard).toEqual(['background', 'active']);
});

test('a network that Android can not name counts as unknown, not as down', () => {
  const heard: object[] = [];
  onNetwork((state) => heard.push(state));
  const [announce] = jest.mocked(addNetworkStateListener).mock.calls[0] ?? [];
  const wifi: NetworkState = {
    type: NetworkStateType.WIFI,
    isConnected: true,
    isInternetReachable: true,
  };
  announce?.(wifi);
  announce?.(wifi);
  // The second wifi event repeats the first and is dropped; this one arrives as an empty object,
  // though it says `isConnected: false`.
  announce?.({ type: NetworkStateType.UNKNOWN, isConnected: false, isInternetReachable: false });
  expect(heard).toEqual([{ isConnected: true, isInternetReachable: true }, {}]);
});

test('only what comes in front of the app from outside takes the focus away', () => {
  // The fake clock also moves `Date.now`, by which `onWindowFocus` notes when the focus came.
  jest.useFakeTimers();
  const events: Record<string, () => void> = {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((event, listener) => {
    events[event] = () => listener(AppState.currentState);
    return { remove() {} };
  });
  const heard: boolean[] = [];
  onWindowFocus((focused) => heard.push(focused));
  const [focus, blur] = [() => events.focus?.(), () => events.blur?.()];
  // `splice(0)` empties the list, so each check sees only what was heard since the last one.
  const hears = (...expected: boolean[]) => expect(heard.splice(0)).toEqual(expected);

  const closed = ownDialogOpened();
  blur();
  jest.advanceTimersByTime(60_000);
  // Away and back with the sheet still open: the window has the focus for a moment.
  focus();
  blur();
  hears();
  // A second one opens while the first goes.
  jest.advanceTimersByTime(60_000);
  // Opened before `closed()` runs, so that one dialog is still open when the first ends.
  ownDialogOpened();
  closed();
  focus();
  jest.advanceTimersByTime(2000);
  blur();
  hears();
  // The second one's end never came, but behind it the window would have had no focus.
  focus();
  jest.advanceTimersByTime(2000);
  blur();
  focus();
  // The app had the focus for two seconds, so this blur counts although the second dialog was
  // never reported closed.
  hears(false, true);
  jest.useRealTimers();
});
