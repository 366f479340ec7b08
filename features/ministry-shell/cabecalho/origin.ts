import { ROTA_DO_INICIO, ROTA_DOS_MINISTERIOS } from '@/core/rotas';
/** The tab from which a ministry was opened. */
export type MinistryOrigin = 'inicio' | 'ministerios' | 'agenda' | 'perfil';

export const MINISTRY_ORIGIN_LABELS: Readonly<Record<MinistryOrigin, string>> = {
  inicio: 'Início',
  ministerios: 'Ministérios',
  agenda: 'Agenda',
  perfil: 'Perfil',
};

const PALAVRAS: ReadonlyMap<string, MinistryOrigin> = new Map([
  ['inicio', 'inicio'],
  ['home', 'inicio'],
  ['app', 'inicio'],
  ['ministerios', 'ministerios'],
  ['ministries', 'ministerios'],
  ['agenda', 'agenda'],
  ['programacao', 'agenda'],
  ['perfil', 'perfil'],
  ['profile', 'perfil'],
]);

export const parseMinistryOriginParam = (valor: unknown): MinistryOrigin | undefined =>
  typeof valor === 'string' ? PALAVRAS.get(valor.trim().toLowerCase()) : undefined;

/** The ministry opened last from a list that says so, until it is closed. */
let ultimo: { readonly origin: MinistryOrigin; readonly slug: string } | undefined;

/** `slug`: what the ministry is opened with, as `enderecoDoMinisterio` gives it. */
export function recordMinistryOrigin(origin: MinistryOrigin, slug: string): void {
  const limpo = slug.trim();
  ultimo = limpo ? { origin, slug: limpo } : undefined;
}

export const getMinistryOrigin = (slug: string | null): MinistryOrigin | undefined =>
  ultimo && ultimo.slug === slug ? ultimo.origin : undefined;

export function clearMinistryOrigins(): void {
  ultimo = undefined;
}

/** Once the ministry is closed, it may be opened again from anywhere. */
export function forgetMinistryOrigin(slug: string | null): void {
  if (ultimo?.slug === slug) ultimo = undefined;
}

export type MinistryBackAction = {
  /** "replace": there is nothing to go back to, so `targetRoute` takes the screen's place. */
  readonly mode: 'back' | 'replace';
  readonly label: string;
  readonly accessibilityLabel: string;
  readonly targetRoute: typeof ROTA_DOS_MINISTERIOS | typeof ROTA_DO_INICIO;
};

export function resolveMinistryBackAction({
  canGoBack,
  origin,
  canAccessMinistriesList,
}: {
  canGoBack: boolean;
  origin: MinistryOrigin | undefined;
  canAccessMinistriesList: boolean;
}): MinistryBackAction {
  const targetRoute = canAccessMinistriesList ? ROTA_DOS_MINISTERIOS : ROTA_DO_INICIO;
  if (canGoBack && !origin) {
    return {
      mode: 'back',
      label: 'Voltar',
      accessibilityLabel: 'Voltar para a tela anterior',
      targetRoute,
    };
  }
  const destino = canAccessMinistriesList ? 'ministerios' : 'inicio';
  const label = MINISTRY_ORIGIN_LABELS[(canGoBack && origin) || destino];
  return {
    mode: canGoBack ? 'back' : 'replace',
    label,
    accessibilityLabel: `Voltar para ${label}`,
    targetRoute,
  };
}
