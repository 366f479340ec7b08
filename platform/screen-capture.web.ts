/** Drawing the page anew may take long, when it has many pictures. */
const PACIENCIA = 1000;

export async function captureWindow(): Promise<string> {
  const { captureScreen } = await import('react-native-view-shot');
  return new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error('The page took too long to draw')), PACIENCIA);
    captureScreen({ format: 'jpg', quality: 0.9, result: 'data-uri' }).then(resolve, reject);
  });
}

/** A picture inside its own address leaves nothing behind. */
export async function releaseCapture(_path: string): Promise<void> {}
