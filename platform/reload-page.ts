/** Starts the page anew; the phone has none. */
export const reloadPage: (() => void) | undefined = undefined;
