import type { ComponentProps } from 'react';
import { mostrarAviso } from '@/platform/alerts';
import { AccountDeletionSheet } from '@/session/account-deletion/AccountDeletionSheet';
import { finishAccountDeletion } from '@/session/account-deletion/account-deletion';
import { useSession } from '@/session/session-provider';

type Props = Pick<ComponentProps<typeof AccountDeletionSheet>, 'aberta' | 'aoMudar' | 'api'>;

/** The deletion sheet, and what follows it: the outcome is told and the person signed out. */
export function AccountDeletion({ aberta, aoMudar, api }: Props) {
  const { signOut } = useSession();
  return (
    <AccountDeletionSheet
      aberta={aberta}
      aoMudar={aoMudar}
      api={api}
      aoExcluir={(mensagem) =>
        finishAccountDeletion(mensagem, {
          close: () => aoMudar(false),
          alert: mostrarAviso,
          signOut,
        })
      }
    />
  );
}
