import { isSafeMinistrySlug } from '@/core/domain/ministry-slugs';

/** A parameter given twice arrives as a list, and counts for nothing. */
function parametro(valor: unknown): string | null {
  const texto = typeof valor === 'string' ? valor.trim() : '';
  return texto !== '' && texto.length <= 200 ? texto : null;
}

type Parametros = Readonly<Record<string, unknown>>;

export type MinistryRouteParams = {
  readonly slug: string | null;
  readonly requestedTab: string | null;
  /** A schedule to point out in the schedule tab. */
  readonly highlightedScaleId: string | null;
};

export function parseMinistryRouteParams({ slug, aba, escala }: Parametros): MinistryRouteParams {
  const nome = parametro(slug);
  return {
    slug: isSafeMinistrySlug(nome) ? nome : null,
    requestedTab: parametro(aba),
    highlightedScaleId: parametro(escala),
  };
}

/** Where "Minha disponibilidade" was opened from. */
export function parseAvailabilityRouteParams({ de, from }: Parametros): {
  from: 'perfil' | 'ministries';
} {
  return { from: (parametro(de) ?? parametro(from)) === 'perfil' ? 'perfil' : 'ministries' };
}
