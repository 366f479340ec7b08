import { clearInitialURL, getLinkingURL } from 'expo-linking';
import { Linking } from 'react-native';

/**
 * The link that launched the app, given out once: the phone keeps it, so that after a restart of
 * the script it would open its screen again.
 */
export async function launchLink(): Promise<string | null> {
  const link = getLinkingURL();
  clearInitialURL();
  return link;
}

/** The links that arrive while the app runs. */
export function onLink(cb: (link: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => {
    clearInitialURL();
    cb(url);
  });
  return () => subscription.remove();
}
