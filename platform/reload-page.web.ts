/**
 * Reloads the page when called; callers must allow for undefined, which is its value on the phone.
 */
export const reloadPage: (() => void) | undefined = () => globalThis.location.reload();
