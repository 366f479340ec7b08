/** Whether a browser knows that it is offline. The phone finds out when a request fails. */
export const browserIsOffline = (): boolean => false;
