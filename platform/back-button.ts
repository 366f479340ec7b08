import { BackHandler } from 'react-native';

/** Answers the phone's back button until the function that this returns is called. */
export function onBackButton(answer: () => void): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    answer();
    return true;
  });
  return () => subscription.remove();
}

/** The phone tells an open sheet of it by itself, and nobody else. */
export const onBackButtonInSheet = (_answer: () => void) => () => {};

/** What the back button does where nothing is left to go back to. */
export const leaveApp = (): void => BackHandler.exitApp();
