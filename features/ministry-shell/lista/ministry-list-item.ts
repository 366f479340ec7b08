import type { LiderDoMinisterio, MinistrySummary } from '@/core/data/ministries';
import { enderecoDoMinisterio } from '@/core/domain/ministry-slugs';
import { MODULOS_DO_MINISTERIO } from '@/features/ministry-shell/tab-choice';

export type MinistryListLeader = LiderDoMinisterio;

/** A ministry as its card shows it. */
export type MinistryListItem = {
  id: string;
  nome: string;
  descricao: string;
  cor: string;
  icone: string;
  servico: boolean;
  pessoasCount: number;
  /** What opens this very ministry: its slug, or its id where another one has the same slug. */
  slug: string;
  capa?: string;
  logo?: string;
  lideranca: MinistryListLeader[];
  modulos?: ('repertorio' | 'conversa')[];
};

/** The leaders that can be shown; a telephone number only where it can be called. */
export function sanitizeMinistryLeadership(
  lideranca: readonly LiderDoMinisterio[],
): MinistryListLeader[] {
  return lideranca.flatMap(({ userId, nome, foto, whatsapp }) => {
    const lider = { userId: userId.trim(), nome: nome.trim() };
    if (!lider.userId || !lider.nome) return [];
    const numero = whatsapp?.trim() ?? '';
    return [
      {
        ...lider,
        foto: foto?.trim() || undefined,
        whatsapp: /^\d{10,15}$/.test(numero) ? numero : undefined,
      },
    ];
  });
}

/** `ministerios`: the member's own list, which decides whether the slug is enough. */
export function toMinistryListItem(
  ministerio: MinistrySummary,
  ministerios?: readonly MinistrySummary[],
): MinistryListItem {
  const modulos = MODULOS_DO_MINISTERIO.filter((modulo) => ministerio.abas.includes(modulo));
  return {
    id: ministerio.id,
    nome: ministerio.nome,
    descricao: ministerio.descricao,
    cor: ministerio.cor,
    icone: ministerio.icone,
    servico: ministerio.servico,
    pessoasCount: ministerio.pessoasCount,
    slug: enderecoDoMinisterio(ministerio, ministerios),
    capa: ministerio.capa || undefined,
    logo: ministerio.logo,
    lideranca: sanitizeMinistryLeadership(ministerio.lideranca),
    modulos: modulos.length > 0 ? modulos : undefined,
  };
}
