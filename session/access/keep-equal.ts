import { replaceEqualDeep } from '@tanstack/react-query';

/** The earlier value while the later one says the same: what draws it need not draw it again. */
export function keepEqual<T>(earlier: T | undefined, later: T): T {
  return earlier !== undefined && replaceEqualDeep(earlier, later) === earlier ? earlier : later;
}
