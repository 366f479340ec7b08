/** The whole window as a temporary JPEG file. Rejects where the phone can't; sheets are not on it. */
export async function captureWindow(): Promise<string> {
  const { captureScreen } = await import('react-native-view-shot');
  return captureScreen({ format: 'jpg', quality: 0.9, result: 'tmpfile' });
}

export async function releaseCapture(path: string): Promise<void> {
  const viewShot = await import('react-native-view-shot');
  viewShot.releaseCapture(path);
}
