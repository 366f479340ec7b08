/*
 * Turns the home's data into the member's list of news, and remembers which items were seen. Each
 * item gets an id made of its kind and its source, and a list of such ids is what the seen
 * functions keep. They are held twice: in the data cache, which answers at once, and in the
 * phone's secure storage, from which lerVistas fills the cache. marcarVistas changes the cache
 * first and lets the storage follow.
 */
import type { ApiClient } from '@/core/api/client';
import { escalaCancelada, type ItemDaAgenda } from '@/core/data/agenda';
import { KEPT_FRESH, type QueryOptions } from '@/core/data/data-cache';
import type { HomeData } from '@/core/data/home-data';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { churchToday } from '@/core/domain/church-time';
import { diaCurto, horaCurta } from '@/core/domain/datas';
import { enderecoDoMinisterio } from '@/core/domain/ministry-slugs';
import { ehRegistro } from '@/core/domain/registro';
import { ROTA_DO_INICIO, ROTA_DO_KIDS, rotaDoMinisterio } from '@/core/rotas';
import { esperaResposta } from '@/features/home/inicio/momento';
import { read, write } from '@/platform/secure-storage';
import type { MemberResources } from '@/session/member-watcher';

/**
 * One key for the whole phone: the owner's id is inside the value, so saving for one member
 * replaces what was kept for another.
 */
export const NOVIDADES_VISTAS_CHAVE = 'orvu.novidades.vistas.v1';

export type Novidade = {
  id: string;
  icone: 'escala' | 'checkin' | 'aviso';
  titulo: string;
  detalhe?: string;
  destino: typeof ROTA_DO_INICIO | typeof ROTA_DO_KIDS | ReturnType<typeof rotaDoMinisterio>;
};

/**
 * Lets lerVistas and gravarVistas run on another store, as the tests do.
 */
type Armazem = {
  read: (chave: string) => Promise<string | null>;
  write: (chave: string, texto: string) => Promise<void>;
};
const armazemSeguro: Armazem = { read, write };

export function novidadesDe(
  home: HomeData | undefined,
  hoje = churchToday(),
  eventos: readonly ItemDaAgenda[] = [],
): Novidade[] {
  if (!home) return [];
  const novidades: Novidade[] = [];
  for (const escala of home.escalas) {
    if (!esperaResposta(escala) || escalaCancelada(escala, eventos)) continue;
    // The commas belong to the hour: "19:00" gives ", às 19h,", and without an hour the sentence
    // closes up to "de 9/3 espera resposta".
    const hora = escala.horaInicio ? `, às ${horaCurta(escala.horaInicio)},` : '';
    novidades.push({
      id: `escala:${escala.escalaId}`,
      icone: 'escala',
      titulo: `Sua escala de ${diaCurto(escala.data ?? '')}${hora} espera resposta`,
      detalhe: [escala.titulo, escala.funcao].filter(Boolean).join(' · ') || undefined,
      destino: escala.ministerioId
        ? rotaDoMinisterio(
            enderecoDoMinisterio({ id: escala.ministerioId, nome: escala.ministerioNome ?? '' }),
          )
        : ROTA_DO_INICIO,
    });
  }
  // All the children who can check in now share a single item, however many they are.
  const esperando = home.filhos.filter((filho) => filho.motivo === 'disponivel');
  if (esperando.length > 0) {
    // With the day in its id, the item is new again tomorrow: having seen checkin:2027-03-08 says
    // nothing of checkin:2027-03-09.
    novidades.push({
      id: `checkin:${hoje}`,
      icone: 'checkin',
      titulo: 'O check-in do Kids está aberto',
      detalhe: esperando.map((filho) => filho.nome).join(' e '),
      destino: ROTA_DO_KIDS,
    });
  }
  for (const aviso of home.avisos) {
    novidades.push({
      id: `aviso:${aviso.id}`,
      icone: 'aviso',
      titulo: aviso.titulo,
      detalhe: aviso.corpo,
      destino: ROTA_DO_INICIO,
    });
  }
  return novidades;
}

export async function lerVistas(userId: string, armazem = armazemSeguro): Promise<Set<string>> {
  if (!userId) return new Set();
  try {
    return vistasDoTexto(await armazem.read(NOVIDADES_VISTAS_CHAVE), userId);
  } catch {
    // Failed reads and broken JSON end here, so the caller gets an empty set and everything counts
    // as unseen.
    return new Set();
  }
}

/**
 * Throws on text that isn't JSON, and relies on lerVistas to catch it.
 */
function vistasDoTexto(texto: string | null, userId: string): Set<string> {
  const guardado: unknown = texto === null ? null : JSON.parse(texto);
  if (!ehRegistro(guardado) || guardado.userId !== userId) return new Set();
  if (!Array.isArray(guardado.ids)) return new Set();
  // Entries that aren't text are dropped one by one; the rest still count.
  return new Set(guardado.ids.filter((id) => typeof id === 'string'));
}

/**
 * Writes the whole record anew, so ids has to hold everything that should stay seen.
 */
export async function gravarVistas(
  userId: string,
  ids: string[],
  armazem = armazemSeguro,
): Promise<void> {
  if (!userId) return;
  try {
    await armazem.write(NOVIDADES_VISTAS_CHAVE, JSON.stringify({ userId, ids }));
  } catch {
    // The dot then comes back at the next start; nothing else depends on it.
  }
}

/** One for all bells, of which every tab has its own. */
export const vistasOptions = (_api: ApiClient, scope: MemberScope): QueryOptions<Set<string>> => ({
  queryKey: [...memberKeys.scope(scope), 'novidades-vistas'],
  queryFn: () => lerVistas(scope.userId),
  ...KEPT_FRESH,
});

/**
 * The ids replace the earlier ones, they don't add to them: marking only b after a leaves only b.
 */
export function marcarVistas({ api, cache, scope }: MemberResources, ids: string[]): void {
  const { queryKey } = vistasOptions(api, scope);
  // What the phone had kept is older than what has just been seen.
  cache.cancelQueries({ queryKey, exact: true });
  cache.setQueryData(queryKey, new Set(ids));
  // Not awaited, so the bells needn't wait for the phone; gravarVistas catches its own failures,
  // so nothing is left unhandled.
  gravarVistas(scope.userId, ids);
}
