export async function abrirEndereco(url: string): Promise<boolean> {
  try {
    // "tel:", "mailto:" and the like start a program and leave the page where it is.
    if (/^https?:$/.test(new URL(url).protocol)) window.open(url, '_blank', 'noopener');
    else window.location.assign(url);
    return true;
  } catch {
    return false;
  }
}

/** A browser says nothing when it can't open the store's app. */
export const openStorePage = ({ web }: { market: string; web: string }) => abrirEndereco(web);
