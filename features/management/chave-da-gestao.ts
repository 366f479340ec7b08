import { ministryShellKeys } from '@/core/data/ministries';
import type { MemberResources } from '@/session/member-watcher';

type Chave = readonly unknown[];

/** Below everything of the ministry, so that `useReler` reads it again. */
export const chaveDaGestao = (
  { scope }: Pick<MemberResources, 'scope'>,
  ministerioId: string,
  ...partes: Chave
): Chave => [...ministryShellKeys.ministry(scope, ministerioId), 'gestao', ...partes];
