/**
 * Looks up and replaces headers whatever the letter case of their names, leaving the record it is
 * given unchanged.
 */
export type HeaderRecord = Readonly<Record<string, string>>;

/** Header names are the same in any letter case. */
export function headerOf(headers: HeaderRecord | undefined, name: string): string | undefined {
  const wanted = name.toLowerCase();
  return Object.entries(headers ?? {}).find(([key]) => key.toLowerCase() === wanted)?.[1];
}

export function withHeader(
  headers: HeaderRecord,
  name: string,
  value: string,
): Record<string, string> {
  const replaced = name.toLowerCase();
  // Dropping every spelling keeps "accept" and "Accept" from standing side by side.
  const others = Object.entries(headers).filter(([key]) => key.toLowerCase() !== replaced);
  return { ...Object.fromEntries(others), [name]: value };
}
