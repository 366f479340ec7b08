import type { EscalaDoInicio } from '@/core/data/home-data';
import { destinoDoLink } from '@/core/domain/link-targets';
import { enderecoDoMinisterio } from '@/core/domain/ministry-slugs';
import { podeVerAreaDoMembro } from '@/core/domain/permissions';
import {
  ROTA_DA_DISPONIBILIDADE,
  ROTA_DA_PRESENCA,
  ROTA_DO_KIDS,
  ROTA_DOS_MINISTERIOS,
  rotaDoMinisterio,
} from '@/core/rotas';
import { type PodeAbrir, rotasDosLinksDoApp } from '@/design/cards/evento';
import { canShowMinistries, type SessionState } from '@/session/session-kinds';

/** The rights that a link of the church's needs, for a screen that isn't everybody's. */
export type BannerAccess = {
  kids: boolean;
  presence: boolean;
  ministries: boolean;
  availability: boolean;
};

const SO_COM: ReadonlyMap<string, keyof BannerAccess> = new Map([
  [ROTA_DO_KIDS, 'kids'],
  [ROTA_DA_PRESENCA, 'presence'],
  [ROTA_DOS_MINISTERIOS, 'ministries'],
  [ROTA_DA_DISPONIBILIDADE, 'availability'],
]);

/** The screens that these rights open. */
export const telasCom =
  (access: BannerAccess): PodeAbrir =>
  (rota) => {
    const direito = SO_COM.get(rota);
    return direito === undefined || access[direito];
  };

type DestinoDoBanner = { tipo: 'app'; route: string } | { tipo: 'externo'; url: string };

/** Where a banner leads this member; nothing when the app has no such screen for him or her. */
export function bannerDestination(
  link: string | undefined,
  access: BannerAccess,
): DestinoDoBanner | null {
  const destino = destinoDoLink(link);
  if (destino?.tipo !== 'app') return destino ?? null;
  const route = rotasDosLinksDoApp.get(destino.caminho);
  return route && telasCom(access)(route) ? { tipo: 'app', route } : null;
}

/** To this schedule in its ministry; nothing when the member can't open the ministry. */
export function scaleRoute(escala: EscalaDoInicio, session: SessionState) {
  const { ministerioId, ministerioNome = '', escalaId } = escala;
  if (!ministerioId || session.kind !== 'approved' || !canShowMinistries(session)) return null;
  if (!podeVerAreaDoMembro(session.profile, ministerioId)) return null;
  const slug = enderecoDoMinisterio({ id: ministerioId, nome: ministerioNome });
  return rotaDoMinisterio(slug, { aba: 'escala', escala: escalaId });
}
