import { Linking } from 'react-native';

/** Opens an address outside the app; false when nothing on the phone can open it. */
export async function abrirEndereco(url: string): Promise<boolean> {
  try {
    await Linking.openURL(url);
    return true;
  } catch {
    return false;
  }
}

/** Opens an app's page in the store's own app, or on the web where the phone has no store. */
export const openStorePage = async ({ market, web }: { market: string; web: string }) =>
  (await abrirEndereco(market)) || abrirEndereco(web);
