/**
 * Types the cached browser build, which resolves to its folder's path.
 */
export function webBuild(): Promise<string>;
