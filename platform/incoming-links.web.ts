/**
 * A page opened at "/cadastro?convite=…" stands for the phone's "orvu://cadastro?convite=…".
 */
export async function launchLink(): Promise<string | null> {
  const { pathname, search, hash } = window.location;
  return pathname === '/' ? null : `orvu:/${pathname}${search}${hash}`;
}

/** A link opens a page of its own in the browser; none reaches a page that is open. */
export function onLink(_cb: (link: string) => void): () => void {
  return () => {};
}
