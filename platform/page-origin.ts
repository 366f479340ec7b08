/** The address that served the app, where a page did; the phone has none. */
export const pageOrigin: string | undefined = undefined;
