import { router } from 'expo-router';
import { useEffect, useState } from 'react';

const SIGNED_OUT_PAGES = /^\/(cadastro|retorno|oauth-native-callback)?(\?|$)/;

const address = () => `${window.location.pathname}${window.location.search}`;

/**
 * Goes on where a reload or a link left off. The member area is closed while the session is being
 * resolved, so the router itself has given the address up by then.
 */
export function useOpenedPage(member: boolean): void {
  const [openedAt, setOpenedAt] = useState<string | null>(address);

  useEffect(() => {
    if (!member || openedAt === null) return;
    const timer = setTimeout(() => {
      setOpenedAt(null);
      if (!SIGNED_OUT_PAGES.test(openedAt) && openedAt !== address()) router.navigate(openedAt);
    }, 0);
    return () => clearTimeout(timer);
  }, [member, openedAt]);
}
