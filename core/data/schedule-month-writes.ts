import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { ministryPath } from '@/core/data/ministries';
import type { CultoDoMes, ItemDoCulto, PostoDoCulto } from '@/core/data/schedule-months';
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

export type PessoaMovida = { pessoaId: string; funcao: string };

/** What placing somebody has moved besides. */
export type ResultadoDoPosto = {
  /** Who was in the place, and now has the one that the person left. */
  trocouCom?: PessoaMovida;
  /** The role that the person left in this service, and that nobody has now. */
  saiuDe?: string;
  /** The spouse, placed together with the person. */
  conjuge?: PessoaMovida;
};

export type ResultadoDoAjuste = { removidos: number; aplicadoEmOutros: number };

export type VagaDaAutomatica = { eventoId: string; funcao: string; motivo: string };
export type EscolhaDaAutomatica = { eventoId: string; funcao: string; pessoaId: string };

/** What an automatic month has filled, and what it had to leave open. */
export type ResultadoDaAutomatica = {
  preenchidos: number;
  total: number;
  /** How often one person serves at most. */
  teto?: number;
  vagas: VagaDaAutomatica[];
  novos: EscolhaDaAutomatica[];
};

const escalasPath = (ministryId: string) => `${ministryPath(ministryId)}/escalas`;
const cultoPath = (ministryId: string, eventoId: string) =>
  `${escalasPath(ministryId)}/culto/${segmento(eventoId)}`;
const escalaPath = (ministryId: string, escalaId: string) =>
  `${escalasPath(ministryId)}/${segmento(escalaId)}`;

const pessoaMovida = (valor: unknown): PessoaMovida | undefined =>
  ehRegistro(valor)
    ? { pessoaId: textoCru(valor.pessoa_id) ?? '', funcao: textoCru(valor.funcao) ?? '' }
    : undefined;

/** `substituir`: who is in the place now; nobody for an open one. */
export async function colocarNoPosto(
  api: ApiClient,
  ministryId: string,
  eventoId: string,
  { funcao, pessoaId, substituir }: { funcao: string; pessoaId: string; substituir?: string },
): Promise<ResultadoDoPosto> {
  const reply = await api.put(`${cultoPath(ministryId, eventoId)}/posto`, {
    funcao,
    pessoa_id: pessoaId,
    substituir: substituir ?? null,
  });
  const dto: Dto = ehRegistro(reply) ? reply : {};
  return {
    trocouCom: pessoaMovida(dto.trocou_com),
    saiuDe: textoCru(dto.saiu_de),
    conjuge: pessoaMovida(dto.conjuge),
  };
}

export async function tirarDoPosto(
  api: ApiClient,
  ministryId: string,
  eventoId: string,
  funcao: string,
  pessoaId: string,
): Promise<void> {
  const lugar = `funcao=${encodeURIComponent(funcao)}&pessoa_id=${encodeURIComponent(pessoaId)}`;
  await api.delete(`${cultoPath(ministryId, eventoId)}/posto?${lugar}`);
}

/** How many people a service needs in a role. */
export async function ajustarPostoDoCulto(
  api: ApiClient,
  ministryId: string,
  eventoId: string,
  posto: PostoDoCulto & { mesmoDiaNoMes?: boolean },
): Promise<ResultadoDoAjuste> {
  const reply = await api.put(`${cultoPath(ministryId, eventoId)}/postos`, {
    funcao: posto.funcao,
    quantidade: posto.quantidade,
    mesmo_dia_no_mes: posto.mesmoDiaNoMes ?? false,
  });
  const dto = umRegistro(reply);
  return {
    removidos: numero(dto.removidos) ?? 0,
    aplicadoEmOutros: numero(dto.aplicado_em_outros) ?? 0,
  };
}

/** From then on the team sees it. */
export async function publicarEscala(
  api: ApiClient,
  ministryId: string,
  escalaId: string,
): Promise<void> {
  await api.post(`${escalaPath(ministryId, escalaId)}/publicar`);
}

/** Says how many services were published. */
export async function publicarMesDeEscalas(
  api: ApiClient,
  ministryId: string,
  mes: string,
): Promise<number> {
  const publicados = numero(await api.post(`${escalasPath(ministryId)}/publicar-mes`, { mes }));
  if (publicados === undefined) throw unreadableReply();
  return publicados;
}

export async function apagarEscalaDoCulto(
  api: ApiClient,
  ministryId: string,
  escalaId: string,
): Promise<void> {
  await api.delete(escalaPath(ministryId, escalaId));
}

/**
 * Gives a service the people, places and state of the picture. A schedule that was deleted meanwhile
 * comes back whole, with its songs; one that the change had made goes, unless others have put
 * something into it. A second time it does no harm.
 */
export async function restaurarCulto(
  api: ApiClient,
  ministryId: string,
  eventoId: string,
  { existia, status, postos, itens }: RetratoDoCulto,
): Promise<void> {
  await api.put(`${cultoPath(ministryId, eventoId)}/restaurar`, {
    existia,
    status: status ?? null,
    postos: postos.map(({ funcao, quantidade }) => ({ funcao, quantidade })),
    itens: itens.map((item) => ({
      pessoa_id: item.pessoaId,
      funcao: item.funcao,
      confirmada: item.confirmada ?? null,
      precisa_substituto: item.precisaSubstituto,
      motivo_substituto: item.motivoSubstituto ?? null,
      manual: item.manual,
    })),
  });
}

/**
 * The server fills the month's services that the team hasn't seen yet. With `dividirPorIgual` nobody
 * serves more often than the others, and places may stay open for it.
 */
export async function montarEscalaAutomatica(
  api: ApiClient,
  ministryId: string,
  mes: string,
  dividirPorIgual: boolean,
): Promise<ResultadoDaAutomatica> {
  const dto = umRegistro(
    await api.post(`${escalasPath(ministryId)}/automatica`, {
      mes,
      dividir_por_igual: dividirPorIgual,
    }),
  );
  return {
    preenchidos: numero(dto.preenchidos) ?? 0,
    total: numero(dto.total) ?? 0,
    teto: numero(dto.teto),
    vagas: asDtoList(dto.vagas).map((vaga) => ({
      eventoId: textoCru(vaga.evento_id) ?? '',
      funcao: textoCru(vaga.funcao) ?? '',
      motivo: textoCru(vaga.motivo) ?? '',
    })),
    novos: asDtoList(dto.novos).map((novo) => ({
      eventoId: textoCru(novo.evento_id) ?? '',
      funcao: textoCru(novo.funcao) ?? '',
      pessoaId: textoCru(novo.pessoa_id) ?? '',
    })),
  };
}
