import { router } from 'expo-router';
import { useEffect } from 'react';

const SIGNED_OUT_PAGES = /^\/(cadastro|retorno|oauth-native-callback)?$/;
const KIDS_TAB = /^\/check-in\b/;

/** Where a reload or a link left off, until the member area has opened there. */
let opened: string | null = null;

/**
 * To be called before the first drawing. The member area is closed while the session is being
 * resolved, and the router gives the address up by then.
 */
export function noteOpenedPage(): void {
  const { pathname, search } = window.location;
  opened = SIGNED_OUT_PAGES.test(pathname) ? null : `${pathname}${search}`;
}

function goOn(): void {
  const page = opened;
  opened = null;
  // Whoever has gone somewhere meanwhile stays there.
  if (page !== null && window.location.pathname === '/') router.navigate(page);
}

/** Goes on there. The Kids tab exists only once the member's children are known. */
export function useOpenedPage(childrenKnown: boolean): void {
  useEffect(() => {
    if (opened === null || (KIDS_TAB.test(opened) && !childrenKnown)) return;
    const timer = setTimeout(goOn, 0);
    return () => clearTimeout(timer);
  }, [childrenKnown]);
}
