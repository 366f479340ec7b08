/** What the router does with a link that opens the app. The session reads the link itself. */
export function redirectSystemPath({ path }: { path: string; initial: boolean }): string {
  return path.includes('oauth-native-callback') ? '/(auth)' : path;
}
