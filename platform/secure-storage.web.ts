/**
 * Keeps the values in `localStorage`. Here a failure reads as null; the other three functions are
 * async, so theirs rejects.
 */
export function readNow(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

export async function read(key: string): Promise<string | null> {
  return localStorage.getItem(key);
}

export async function write(key: string, value: string): Promise<void> {
  localStorage.setItem(key, value);
}

export async function remove(key: string): Promise<void> {
  localStorage.removeItem(key);
}
