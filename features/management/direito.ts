import type { User } from '@/core/domain/user';
import { podeGerenciarKids } from '@/features/ministry-shell/access';
import type { MinistryPermissions } from '@/features/ministry-shell/context';

/** The right that a management screen asks for; "kids" holds for the whole church. */
export type Exigencia = 'escrever' | 'financeiro' | 'kids';

type QuemGere = { readonly user: User; readonly permissoes: MinistryPermissions };

/** False also while the ministry isn't known yet. */
export function temDireito(gestao: QuemGere | null, exige: Exigencia = 'escrever'): boolean {
  if (!gestao) return false;
  if (exige === 'kids') return podeGerenciarKids(gestao.user);
  return exige === 'financeiro' ? gestao.permissoes.financeiro : gestao.permissoes.podeEscrever;
}
