/*
 * Reads and writes what the children's ministry keeps at the church: children, classes, rooms,
 * presence, guardians, the printer and the QR code of the entrance. A reader fetches a path and
 * turns each row into a record with a converter from registros. A writer sends a whole record,
 * turned back with inteira, or just the changed fields. The options at the end join a key, a
 * reader and a freshness for the query cache, and their keys share one beginning per ministry.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, umRegistro } from '@/core/api/dto';
import { checkAborted } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { ALWAYS_OLD, GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import {
  type Crianca,
  criancaDaLinha,
  type ImpressoraKids,
  impressoraDaLinha,
  type PessoaParaVincular,
  type PresencaDaSala,
  pessoaDaLinha,
  presencaDaLinha,
  type QrCodeDaEntrada,
  qrCodeDaLinha,
  type Sala,
  salaDaLinha,
  type Turma,
  turmaDaLinha,
  type VinculoDoResponsavel,
  vinculoDaLinha,
} from '@/features/kids/gestao/registros';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

/**
 * The children's ministry has one set of records for the whole church. They are kept with the ministry
 * from which the screens were opened, and go with it.
 */

/** Each child may bring a photo along. */
const LISTA_DE_CRIANCAS_MS = 60_000;

/**
 * Gives back a reader and asks for nothing yet, so the readers below can be plain constants. The
 * map hands the index to the converter as well; one with an optional second parameter would take
 * it by mistake.
 */
const lista =
  <T>(caminho: string, daLinha: (dto: Dto) => T) =>
  async (api: ApiClient, signal?: AbortSignal): Promise<T[]> =>
    asDtoList(await lerAgora(api, caminho, signal)).map(daLinha);

/**
 * Doesn't go through lista, because it needs a time limit of its own: 60,000 ms, a whole minute,
 * for a list that grows with the photos in it.
 */
export async function lerCriancas(api: ApiClient, signal?: AbortSignal): Promise<Crianca[]> {
  const resposta = await api.getPath('/api/criancas?orderBy=nome', {
    signal,
    headers: { 'Cache-Control': 'no-store' },
    limitMs: LISTA_DE_CRIANCAS_MS,
  });
  // Looked at again after the wait, so that a read given up meanwhile isn't converted.
  checkAborted(signal);
  return asDtoList(resposta).map(criancaDaLinha);
}

export const lerTurmas = lista('/api/turmas?orderBy=faixa_min', turmaDaLinha);

export const lerSalas = lista('/api/salas?orderBy=data', salaDaLinha);

/**
 * A room's own address, shared by its presence, change, removal and exits. The id goes through
 * segmento, as do the other ids put into a path here.
 */
const daSala = (salaId: string) => `/api/salas/${segmento(salaId)}`;

export const lerPresencaDaSala = async (
  api: ApiClient,
  salaId: string,
  signal?: AbortSignal,
): Promise<PresencaDaSala> =>
  presencaDaLinha(await lerAgora(api, `${daSala(salaId)}/presenca`, signal));

/**
 * The path holds the child, so the reader is built anew at each call and run at once.
 */
export const lerResponsaveis = (
  api: ApiClient,
  criancaId: string,
  signal?: AbortSignal,
): Promise<VinculoDoResponsavel[]> =>
  lista(`/api/crianca-responsaveis?criancaId=${segmento(criancaId)}`, vinculoDaLinha)(api, signal);

export const lerImpressora = async (
  api: ApiClient,
  signal?: AbortSignal,
): Promise<ImpressoraKids> =>
  impressoraDaLinha(await lerAgora(api, '/api/kids/impressora', signal));

export const lerQrCodeDaEntrada = async (
  api: ApiClient,
  signal?: AbortSignal,
): Promise<QrCodeDaEntrada> =>
  qrCodeDaLinha(await api.getPath('/api/kids/impressora/qrcode', { signal }));

/**
 * Searches at the server by a typed name and keeps nothing: there is no key or option for it
 * below.
 */
export const buscarPessoasParaVincular = async (
  api: ApiClient,
  nome: string,
  signal?: AbortSignal,
): Promise<PessoaParaVincular[]> => {
  // Without the encoding, a typed “Ana & Rui” would end the search at the “&”; it goes out as
  // Ana%20%26%20Rui.
  const caminho = `/api/crianca-responsaveis/candidatas?q=${encodeURIComponent(nome)}`;
  return asDtoList(await api.getPath(caminho, { signal })).map(pessoaDaLinha);
};

/** Part of a record, as it goes over the wire. */
type Linha = Record<string, unknown>;

/**
 * Whatever id the caller's record has is dropped before sending. The one that counts comes back in
 * the answer, so go on with the returned record and not with the one passed in.
 */
export const criarCrianca = async (api: ApiClient, { id: _, ...ficha }: Crianca) =>
  criancaDaLinha(umRegistro(await api.post('/api/criancas', criancaDaLinha.inteira(ficha))));

/**
 * The fields go out as they come, so they must already have the wire's names: turma_id, not
 * turmaId.
 */
export const alterarCrianca = async (api: ApiClient, criancaId: string, mudados: Linha) =>
  criancaDaLinha(umRegistro(await api.patchPath(`/api/criancas/${segmento(criancaId)}`, mudados)));

export const criarTurma = async (api: ApiClient, { id: _, ...turma }: Turma) =>
  turmaDaLinha(umRegistro(await api.post('/api/turmas', turmaDaLinha.inteira(turma))));

/**
 * Unlike a child's change, the answer isn't converted. Whoever needs the class as it now stands
 * has to read it again.
 */
export const alterarTurma = (api: ApiClient, turmaId: string, mudados: Linha): Promise<unknown> =>
  api.patchPath(`/api/turmas/${segmento(turmaId)}`, mudados);

export const abrirSala = (api: ApiClient, { id: _, ...sala }: Sala): Promise<unknown> =>
  api.post('/api/salas', salaDaLinha.inteira(sala));

export const alterarSala = (api: ApiClient, salaId: string, mudados: Linha): Promise<unknown> =>
  api.patchPath(daSala(salaId), mudados);

export const apagarSala = (api: ApiClient, salaId: string): Promise<unknown> =>
  api.delete(daSala(salaId));

/**
 * The path says who leaves which room, so the body is empty.
 */
export const darSaidaNaSala = (
  api: ApiClient,
  salaId: string,
  criancaId: string,
): Promise<unknown> => api.post(`${daSala(salaId)}/presenca/${segmento(criancaId)}/saida`, {});

/**
 * One request for the whole group, rather than one for each child.
 */
export const darSaidaDoGrupo = (
  api: ApiClient,
  salaId: string,
  grupoId: string,
): Promise<unknown> => api.post(`${daSala(salaId)}/presenca/grupos/${segmento(grupoId)}/saida`, {});

/**
 * Left out, or undefined, podeRetirar becomes true: the person may take the child out. Whoever
 * links somebody without that right must pass false. The right to edit isn't sent here;
 * permitirEdicaoNaFamilia gives it to a link that exists.
 */
export const vincularResponsavel = async (
  api: ApiClient,
  criancaId: string,
  pessoaId: string,
  { parentesco = 'responsavel', podeRetirar = true } = {},
): Promise<VinculoDoResponsavel> =>
  vinculoDaLinha(
    umRegistro(
      await api.post('/api/crianca-responsaveis', {
        crianca_id: criancaId,
        pessoa_id: pessoaId,
        parentesco,
        pode_retirar: podeRetirar,
      }),
    ),
  );

/**
 * A link is addressed by its two ends, the child first. Both are strings, so the compiler won't
 * notice an exchange.
 */
const doVinculo = (criancaId: string, pessoaId: string) =>
  `/api/crianca-responsaveis/${segmento(criancaId)}/${segmento(pessoaId)}`;

/**
 * Sends the wanted state and not a switch to the opposite, so saying it twice means the same as
 * once.
 */
export const permitirEdicaoNaFamilia = (
  api: ApiClient,
  criancaId: string,
  pessoaId: string,
  podeEditar: boolean,
): Promise<unknown> =>
  api.putPath(`${doVinculo(criancaId, pessoaId)}/edicao`, { pode_editar: podeEditar });

export const desvincularResponsavel = (
  api: ApiClient,
  criancaId: string,
  pessoaId: string,
): Promise<unknown> => api.delete(doVinculo(criancaId, pessoaId));

export const ligarImpressora = async (api: ApiClient, ativa: boolean): Promise<ImpressoraKids> =>
  impressoraDaLinha(await api.post('/api/kids/impressora', { ativa }));

const chave = (scope: MemberScope, ministerioId: string, ...partes: readonly string[]) =>
  chaveDaGestao({ scope }, ministerioId, 'kids', ...partes);

/**
 * Use tudo to reach all of these at once: it adds no part of its own, so the others begin with it.
 * Presence and guardians need one more id, or two rooms or children would share an entry.
 */
export const gestaoKidsKeys = {
  tudo: (scope: MemberScope, ministerioId: string) => chave(scope, ministerioId),
  criancas: (scope: MemberScope, ministerioId: string) => chave(scope, ministerioId, 'criancas'),
  turmas: (scope: MemberScope, ministerioId: string) => chave(scope, ministerioId, 'turmas'),
  salas: (scope: MemberScope, ministerioId: string) => chave(scope, ministerioId, 'salas'),
  presenca: (scope: MemberScope, ministerioId: string, salaId: string) =>
    chave(scope, ministerioId, 'presenca', salaId),
  responsaveis: (scope: MemberScope, ministerioId: string, criancaId: string) =>
    chave(scope, ministerioId, 'responsaveis', criancaId),
  impressora: (scope: MemberScope, ministerioId: string) =>
    chave(scope, ministerioId, 'impressora'),
  qrcode: (scope: MemberScope, ministerioId: string) => chave(scope, ministerioId, 'qrcode'),
};

type Opcoes<T> = (api: ApiClient, scope: MemberScope, ministerioId: string) => QueryOptions<T>;

/**
 * The table in meta says whose changes concern this list.
 */
export const criancasKidsOptions: Opcoes<Crianca[]> = (api, scope, ministerioId) => ({
  queryKey: gestaoKidsKeys.criancas(scope, ministerioId),
  queryFn: ({ signal }) => lerCriancas(api, signal),
  ...GOOD_FOR_A_MINUTE,
  meta: { tabelas: ['criancas'] },
});

export const turmasKidsOptions: Opcoes<Turma[]> = (api, scope, ministerioId) => ({
  queryKey: gestaoKidsKeys.turmas(scope, ministerioId),
  queryFn: ({ signal }) => lerTurmas(api, signal),
  ...GOOD_FOR_A_MINUTE,
});

export const salasKidsOptions: Opcoes<Sala[]> = (api, scope, ministerioId) => ({
  queryKey: gestaoKidsKeys.salas(scope, ministerioId),
  queryFn: ({ signal }) => lerSalas(api, signal),
  ...GOOD_FOR_A_MINUTE,
});

/** Read each time, and again when a child comes or goes. */
export const presencaDaSalaOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  salaId: string,
): QueryOptions<PresencaDaSala> => ({
  queryKey: gestaoKidsKeys.presenca(scope, ministerioId, salaId),
  // The staleTime has to stay below the spread: the later property wins, and presence must count
  // as old at once.
  queryFn: ({ signal }) => lerPresencaDaSala(api, salaId, signal),
  ...GOOD_FOR_A_MINUTE,
  staleTime: ALWAYS_OLD,
  meta: { tabelas: ['checkins', 'salas', 'sala_criancas', 'criancas'] },
});

/**
 * Who may take a child out is read at each opening, and nothing shows until then: a minute is time enough
 * to withdraw the right. A record may also stand open at the door.
 */
export const responsaveisDaCriancaOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  criancaId: string,
): QueryOptions<VinculoDoResponsavel[]> => ({
  queryKey: gestaoKidsKeys.responsaveis(scope, ministerioId, criancaId),
  // With gcTime at 0 the answer is dropped once no screen uses it, and a failed read is told
  // without a second try.
  queryFn: ({ signal }) => lerResponsaveis(api, criancaId, signal),
  staleTime: ALWAYS_OLD,
  gcTime: 0,
  retry: false,
  meta: { tabelas: ['crianca_responsaveis', 'pessoas'] },
});

export const impressoraKidsOptions: Opcoes<ImpressoraKids> = (api, scope, ministerioId) => ({
  queryKey: gestaoKidsKeys.impressora(scope, ministerioId),
  queryFn: ({ signal }) => lerImpressora(api, signal),
  ...GOOD_FOR_A_MINUTE,
  staleTime: ALWAYS_OLD,
});

/**
 * Kept fresh for 600,000 ms, ten minutes, which again overrides what the spread says.
 */
export const qrCodeDaEntradaOptions: Opcoes<QrCodeDaEntrada> = (api, scope, ministerioId) => ({
  queryKey: gestaoKidsKeys.qrcode(scope, ministerioId),
  queryFn: ({ signal }) => lerQrCodeDaEntrada(api, signal),
  ...GOOD_FOR_A_MINUTE,
  staleTime: 600_000,
});
