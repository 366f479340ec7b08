/*
 * Sends a check-in or a check-out and turns what comes of it into a `Retorno`: the banner,
 * together with what `aindaVale` later needs to judge whether it still holds. Both actions run
 * alike: send, stop if the screen has gone, then read the cache through `retornoDe`. A failure
 * ends in the catch block with an error banner, so callers needn't handle a rejected promise.
 */
import { ApiError, isAmbiguousWriteError } from '@/core/api/errors';
import type { QuemEnvia } from '@/core/data/checkin/checkin-writes';
import {
  type CheckinDeHoje,
  type CriancaNaSala,
  checkinKeys,
  kidsOptionsQueryOptions,
  kidsTodayQueryOptions,
  type OpcaoCheckin,
} from '@/core/data/checkin/kids-checkin';
import { KIDS_CHECKOUT_SUCCESS, kidsAvailableIds } from '@/core/data/checkin/kids-checkin-rules';
import { submitKidsCheckin, submitKidsCheckout } from '@/core/data/checkin/kids-checkin-writes';
import { readNow } from '@/core/data/data-cache';
import { triggerLightHaptic } from '@/design/haptic';
import type { Retorno } from '@/features/kids/checkin/retorno';
import {
  criancasQueEntraram,
  describeKidsOutcome,
  type KidsOutcomeBanner,
  shouldTriggerKidsHaptic,
} from '@/features/kids/checkin/visao';

/**
 * An `ApiError` gets to show its own words; other errors give the fixed title and `reserva`. `||`
 * makes an empty message fall back to `reserva` too.
 */
export function comoErro(erro: unknown, reserva: string): { titulo: string; texto: string } {
  const daIgreja = erro instanceof ApiError ? erro : undefined;
  return { titulo: daIgreja?.titulo ?? 'Algo deu errado', texto: daIgreja?.message || reserva };
}

/** Reads who is inside and who can go in; fails while the church can't be asked. */
export const relerKids = ({ client, cache, scope }: QuemEnvia) =>
  Promise.all([
    readNow(cache, kidsOptionsQueryOptions(client, scope)),
    readNow(cache, kidsTodayQueryOptions(client, scope)),
  ]);

function retornoDe(
  { cache, scope }: QuemEnvia,
  banner: KidsOutcomeBanner,
  entraram: readonly string[] = [],
): Retorno {
  // Read after the sending, so `podiam` and `sabido` describe what the cache holds when the banner
  // is made. Without today's read `podiam` is empty, and the first child found available later
  // ends the banner.
  const opcoes = cache.getQueryData<OpcaoCheckin[]>(checkinKeys.kidsOptions(scope)) ?? [];
  const hoje = cache.getQueryData<CheckinDeHoje>(checkinKeys.kidsToday(scope));
  const podiam = hoje ? kidsAvailableIds(opcoes, hoje) : new Set<string>();
  return { banner, entraram, podiam, sabido: hoje };
}

/** Checks these children in; nothing for a screen that has gone. Never rejects. */
export async function fazerCheckin(
  quem: QuemEnvia,
  criancaIds: readonly string[],
): Promise<Retorno | undefined> {
  try {
    const resultado = await submitKidsCheckin({ ...quem, criancaIds });
    // Asked after the wait, since the screen can go while the request runs, and before the haptic,
    // which would otherwise be felt on another screen.
    if (!quem.isActive()) return undefined;
    if (shouldTriggerKidsHaptic(resultado)) triggerLightHaptic();
    const opcoes =
      resultado.opcoes ?? quem.cache.getQueryData(checkinKeys.kidsOptions(quem.scope)) ?? [];
    return retornoDe(quem, describeKidsOutcome(resultado, opcoes), criancasQueEntraram(resultado));
  } catch (erro) {
    if (!quem.isActive()) return undefined;
    const { texto } = comoErro(erro, 'Não foi possível fazer o check-in agora. Tente de novo.');
    const title = 'Não foi possível fazer o check-in';
    // An ambiguous error may hide a check-in that went through. If ana and bia were sent, a later
    // read with ana inside is enough for `chegou` to be true, and the error banner goes.
    return {
      ...retornoDe(quem, { tone: 'error', title, details: [texto] }),
      chegou: isAmbiguousWriteError(erro)
        ? (hoje) => hoje.criancas.some(({ criancaId }) => criancaIds.includes(criancaId))
        : undefined,
    };
  }
}

/** Takes these children out; nothing for a screen that has gone. Never rejects. */
export async function registrarSaida(
  quem: QuemEnvia,
  criancas: readonly CriancaNaSala[],
): Promise<Retorno | undefined> {
  try {
    await submitKidsCheckout({ ...quem, criancas });
    if (!quem.isActive()) return undefined;
    triggerLightHaptic();
    const retorno = retornoDe(quem, {
      tone: 'success',
      title: KIDS_CHECKOUT_SUCCESS,
      details: [],
    });
    // The church may let them in again, which says nothing against it.
    const sairam = criancas.map(({ criancaId }) => criancaId);
    // With ana taken out and bia waiting, `podiam` becomes bia and ana, so ana's being available
    // again doesn't count as a newly opened room in `aindaVale`.
    return { ...retorno, podiam: new Set([...retorno.podiam, ...sairam]) };
  } catch (erro) {
    if (!quem.isActive()) return undefined;
    const title = 'Não foi possível registrar a saída';
    const { texto } = comoErro(erro, 'Tente de novo.');
    // Here every child must show among the departures. They are matched by `checkinId` and not by
    // child, so that a departure from another check-in of the same child doesn't count.
    return {
      ...retornoDe(quem, { tone: 'error', title, details: [texto] }),
      chegou: isAmbiguousWriteError(erro)
        ? ({ saidas = [] }) =>
            criancas.every(({ checkinId }) => saidas.some((saida) => saida.checkinId === checkinId))
        : undefined,
    };
  }
}
