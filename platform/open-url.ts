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
