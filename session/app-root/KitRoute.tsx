import { UnknownAddress } from '@/session/app-root/redirects';

/** The kit is looked at in the browser. The phone's build leaves it out and knows no such address. */
export const KitRoute = UnknownAddress;
export const KitListRoute = UnknownAddress;
