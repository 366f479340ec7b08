/**
 * The spoken name of a field without a visible one. Of a filled field that has a name, the phone reads
 * only that, and nobody who can't see could check what stands in it.
 */
export const fieldName = (name: string, value: string): string | undefined =>
  value === '' ? name : undefined;
