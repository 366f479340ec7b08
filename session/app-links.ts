import { ROTA_DA_AGENDA, ROTA_DO_INICIO, ROTA_DO_PERFIL } from '@/core/rotas';

const ROTAS = {
  '/app': ROTA_DO_INICIO,
  '/app/agenda': ROTA_DA_AGENDA,
  '/app/perfil': ROTA_DO_PERFIL,
} as const;

/** A place inside the member area that links and notices may point to. */
export type InternalDestination = keyof typeof ROTAS;

/** What a link from outside asks for. */
export type ExternalEntry = { destination: InternalDestination | null };

const ehDestino = (valor: unknown): valor is InternalDestination =>
  typeof valor === 'string' && Object.hasOwn(ROTAS, valor);

export const internalDestination = (valor: unknown): InternalDestination | null =>
  ehDestino(valor) ? valor : null;

export const destinationRoute = (destino: InternalDestination) => ROTAS[destino];

/** Reads a link of the app's own scheme; null for any that the app does not open. */
export function externalEntry(link: string): ExternalEntry | null {
  if (!URL.canParse(link)) return null;
  const url = new URL(link);
  if (url.protocol !== 'orvu:') return null;
  if (url.username || url.password || url.port || url.hash) return null;
  const lugar = `${url.host}${url.pathname}`.replace(/^\//, '');
  if (lugar !== 'cadastro' && lugar !== 'retorno') return null;
  const destinos = url.searchParams.getAll('destino');
  return { destination: destinos.length === 1 ? internalDestination(destinos[0]) : null };
}

export const inviteToken = (valor: unknown): string | null =>
  typeof valor === 'string' && /^[\w-]{1,200}$/.test(valor) ? valor : null;
