import type { ApiClient } from '@/core/api/client';
import { numero, textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { cru, type Lido, lista, quanto, registro } from '@/core/api/registro';
import {
  type CultoDoMes,
  escalaPath,
  escalasPath,
  type ItemDoCulto,
  itemDoCulto,
  type PostoDoCulto,
  postoDoCulto,
} from '@/core/data/schedule-months';
import { ehRegistro } from '@/core/domain/registro';

/** How a service's schedule was before a change, to take the change back. */
export type RetratoDoCulto = {
  /** False where the change made the schedule. */
  existia: boolean;
  status?: 'publicada' | 'rascunho';
  postos: PostoDoCulto[];
  itens: ItemDoCulto[];
};

export const retratoDe = ({ escalaId, status, postos, itens }: CultoDoMes): RetratoDoCulto => ({
  existia: escalaId !== undefined,
  status,
  postos: postos.map((posto) => ({ ...posto })),
  itens: itens.map((item) => ({ ...item })),
});

const pessoaMovida = registro({ pessoaId: cru, funcao: cru });
const movida = (valor: unknown) => (ehRegistro(valor) ? pessoaMovida(valor) : undefined);

/** What placing somebody has moved besides. */
const resultadoDoPosto = registro({
  /** Who was in the place, and now has the one that the person left. */
  trocouCom: movida,
  /** The role that the person left in this service, and that nobody has now. */
  saiuDe: textoCru,
  /** The spouse, placed together with the person. */
  conjuge: movida,
});
export type ResultadoDoPosto = Lido<typeof resultadoDoPosto>;

const resultadoDoAjuste = registro({ removidos: quanto, aplicadoEmOutros: quanto });
export type ResultadoDoAjuste = Lido<typeof resultadoDoAjuste>;

/** What an automatic month has filled, and what it had to leave open. */
const resultadoDaAutomatica = registro({
  preenchidos: quanto,
  total: quanto,
  /** How often one person serves at most. */
  teto: numero,
  vagas: lista(registro({ eventoId: cru, funcao: cru, motivo: cru })),
  novos: lista(registro({ eventoId: cru, funcao: cru, pessoaId: cru })),
});
export type ResultadoDaAutomatica = Lido<typeof resultadoDaAutomatica>;

const cultoPath = (ministerioId: string, eventoId: string) =>
  `${escalasPath(ministerioId)}/culto/${segmento(eventoId)}`;

/** `substituir`: who is in the place now; nobody for an open one. */
export async function colocarNoPosto(
  api: ApiClient,
  ministerioId: string,
  eventoId: string,
  { funcao, pessoaId, substituir }: { funcao: string; pessoaId: string; substituir?: string },
): Promise<ResultadoDoPosto> {
  const reply = await api.put(`${cultoPath(ministerioId, eventoId)}/posto`, {
    funcao,
    pessoa_id: pessoaId,
    substituir: substituir ?? null,
  });
  return resultadoDoPosto(ehRegistro(reply) ? reply : {});
}

export async function tirarDoPosto(
  api: ApiClient,
  ministerioId: string,
  eventoId: string,
  funcao: string,
  pessoaId: string,
): Promise<void> {
  const lugar = `funcao=${encodeURIComponent(funcao)}&pessoa_id=${encodeURIComponent(pessoaId)}`;
  await api.delete(`${cultoPath(ministerioId, eventoId)}/posto?${lugar}`);
}

/** How many people a service needs in a role. */
export async function ajustarPostoDoCulto(
  api: ApiClient,
  ministerioId: string,
  eventoId: string,
  posto: PostoDoCulto & { mesmoDiaNoMes?: boolean },
): Promise<ResultadoDoAjuste> {
  const reply = await api.put(`${cultoPath(ministerioId, eventoId)}/postos`, {
    funcao: posto.funcao,
    quantidade: posto.quantidade,
    mesmo_dia_no_mes: posto.mesmoDiaNoMes ?? false,
  });
  return resultadoDoAjuste(umRegistro(reply));
}

/** From then on the team sees it. */
export async function publicarEscala(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
): Promise<void> {
  await api.post(`${escalaPath(ministerioId, escalaId)}/publicar`);
}

/** Says how many services were published. */
export async function publicarMesDeEscalas(
  api: ApiClient,
  ministerioId: string,
  mes: string,
): Promise<number> {
  const publicados = numero(await api.post(`${escalasPath(ministerioId)}/publicar-mes`, { mes }));
  if (publicados === undefined) throw unreadableReply();
  return publicados;
}

export async function apagarEscalaDoCulto(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
): Promise<void> {
  await api.delete(escalaPath(ministerioId, escalaId));
}

/**
 * Gives a service the people, places and state of the picture. A schedule that was deleted meanwhile
 * comes back whole, with its songs; one that the change had made goes, unless others have put
 * something into it. A second time it does no harm.
 */
export async function restaurarCulto(
  api: ApiClient,
  ministerioId: string,
  eventoId: string,
  { existia, status, postos, itens }: RetratoDoCulto,
): Promise<void> {
  await api.put(`${cultoPath(ministerioId, eventoId)}/restaurar`, {
    existia,
    status: status ?? null,
    postos: postos.map(postoDoCulto.linha),
    itens: itens.map(itemDoCulto.inteira),
  });
}

/**
 * The server fills the month's services that the team hasn't seen yet. With `dividirPorIgual` nobody
 * serves more often than the others, and places may stay open for it.
 */
export async function montarEscalaAutomatica(
  api: ApiClient,
  ministerioId: string,
  mes: string,
  dividirPorIgual: boolean,
): Promise<ResultadoDaAutomatica> {
  const reply = await api.post(`${escalasPath(ministerioId)}/automatica`, {
    mes,
    dividir_por_igual: dividirPorIgual,
  });
  return resultadoDaAutomatica(umRegistro(reply));
}
