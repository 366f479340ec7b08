/*
 * Draws nothing of its own and sends whoever opens this address on to the index of the member
 * tabs.
 */
import { Redirect } from 'expo-router';

export default function Page() {
  return <Redirect href="/(member)/(tabs)" />;
}
