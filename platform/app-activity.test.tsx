import { addNetworkStateListener, type NetworkState, NetworkStateType } from 'expo-network';
import { AppState } from 'react-native';
import { onAppActivity, onNetwork } from '@/platform/app-activity';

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
  announce?.({ type: NetworkStateType.UNKNOWN, isConnected: false, isInternetReachable: false });
  expect(heard).toEqual([{ isConnected: true, isInternetReachable: true }, {}]);
});
