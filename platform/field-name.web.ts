/**
 * Gives the name whatever the value, so a filled field keeps it too.
 */
export const fieldName = (name: string, _value: string): string | undefined => name;
