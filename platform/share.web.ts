/**
 * Opens the browser's share sheet, or copies the text and says so where there is none. A dismissed
 * sheet counts as done; other failures reject.
 */
export async function compartilhar(texto: string): Promise<void> {
  if (typeof navigator.share !== 'function') {
    await navigator.clipboard.writeText(texto);
    window.alert('Copiado. Agora é só colar onde quiser compartilhar.');
    return;
  }
  try {
    await navigator.share({ text: texto });
  } catch (error) {
    const dismissed = error instanceof DOMException && error.name === 'AbortError';
    if (!dismissed) throw error;
  }
}
