import { useEffect, useState } from 'react';
import type { ApiClient } from '@/core/api/client';
import { createMobileApi } from '@/core/api/mobile-api';
import { API_BASE_URL } from '@/core/settings';
import { AccountDeletion } from '@/session/account-deletion/AccountDeletion';
import { ACCOUNT_DELETION_INFO } from '@/session/account-deletion/account-deletion';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useSignInPort } from '@/session/provider/clerk';

/** The way out for somebody whom the church has not let in. */
export function GateAccountDeletion() {
  const provider = useSignInPort();
  const [api, setApi] = useState<ApiClient | null>(null);
  const [aberta, setAberta] = useState(false);

  // The session has a client for screens only while it is approved.
  useEffect(() => {
    const mobile = createMobileApi({
      baseUrl: API_BASE_URL,
      getToken: () => provider.session?.getToken(),
    });
    setApi(mobile.api);
    return () => mobile.dispose();
  }, [provider]);

  return (
    <>
      <AuthTextAction
        testID="gate-delete-account"
        label={ACCOUNT_DELETION_INFO.titulo}
        underline
        onPress={() => setAberta(true)}
      />
      <AccountDeletion aberta={aberta} aoMudar={setAberta} api={api} />
    </>
  );
}
