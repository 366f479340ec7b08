import * as SecureStore from 'expo-secure-store';

/**
 * Reads without waiting, for what the first picture depends on; null also when the storage fails.
 * It holds up the whole app while the phone's key store works, so use it for one small value.
 */
export function readNow(key: string): string | null {
  try {
    return SecureStore.getItem(key);
  } catch {
    return null;
  }
}

export function read(key: string): Promise<string | null> {
  return SecureStore.getItemAsync(key);
}

export function write(key: string, value: string): Promise<void> {
  return SecureStore.setItemAsync(key, value);
}

export function remove(key: string): Promise<void> {
  return SecureStore.deleteItemAsync(key);
}
