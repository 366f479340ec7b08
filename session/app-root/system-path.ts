import { ROTA_DA_ENTRADA } from '@/core/rotas';
/** What the router does with a link that opens the app. The session reads the link itself. */
export function redirectSystemPath({ path }: { path: string; initial: boolean }): string {
  return path.includes('oauth-native-callback') ? ROTA_DA_ENTRADA : path;
}
