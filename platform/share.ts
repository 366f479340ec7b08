import { Share } from 'react-native';

/** Opens the phone's share sheet; rejects when it can't be opened, not when it is dismissed. */
export async function compartilhar(texto: string): Promise<void> {
  await Share.share({ message: texto });
}
