/**
 * Only an explicit `false` counts as offline; where there is no `navigator`, the answer is false.
 */
export const browserIsOffline = (): boolean => globalThis.navigator?.onLine === false;
