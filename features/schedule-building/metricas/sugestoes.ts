import type { ApiClient } from '@/core/api/client';
import { umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { cru, type Lido, lista, quanto, registro, sim, talvez } from '@/core/api/registro';
import {
  amend,
  type DataCache,
  GOOD_FOR_FIVE_MINUTES,
  lerAgora,
  type QueryOptions,
} from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { escalasPath } from '@/core/data/schedule-months';
import { churchDay, churchHour } from '@/core/domain/church-time';
import { diaDeMes, somarDias } from '@/core/domain/datas';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';
import type { MemberResources } from '@/session/member-watcher';

export type TipoDeSugestao = 'equipe' | 'repertorio';

/** Where a suggestion leads, and what the link says. */
export const ACAO_DA_SUGESTAO = {
  escalar: 'Abrir Escalar',
  quantas: 'Quantas vezes',
  equipe: 'Ver equipe',
  disponibilidade: 'Ver disponibilidade',
  'resumo-presenca': 'Ver presença',
  repertorio: 'Ver no repertório',
} as const;

export type SecaoDaSugestao = keyof typeof ACAO_DA_SUGESTAO;

const ehSecao = (valor: unknown): valor is SecaoDaSugestao =>
  typeof valor === 'string' && Object.hasOwn(ACAO_DA_SUGESTAO, valor);

const itemDaSugestao = registro({
  titulo: cru,
  motivo: cru,
  secao: (valor): SecaoDaSugestao => (ehSecao(valor) ? valor : 'escalar'),
  /** Whether it has helped; null until a leader says so. */
  util: (valor) => (typeof valor === 'boolean' ? valor : null),
});
export type ItemDaSugestao = Lido<typeof itemDaSugestao>;

/** A time that names no zone is meant as UTC. */
const comZona = (quando: string) => (/(z|[+-]\d{2}:?\d{2})$/i.test(quando) ? quando : `${quando}Z`);

const sugestaoDaIA = registro({
  id: cru,
  /** From how many months' figures it was made. */
  meses: quanto,
  geradaEm: (valor) => comZona(cru(valor)),
  /** The very text that was sent for it. */
  enviado: cru,
  itens: (valor) => {
    if (!Array.isArray(valor)) throw unreadableReply();
    return lista(itemDaSugestao)(valor);
  },
});
export type SugestaoDaIA = Lido<typeof sugestaoDaIA>;

const sugestoesDoPeriodo = registro({
  /** The church offers them to this ministry. */
  disponivel: sim,
  restantesHoje: quanto,
  sugestao: talvez(sugestaoDaIA),
});
export type SugestoesDoPeriodo = Lido<typeof sugestoesDoPeriodo>;

/** What suggestions are for. */
export type SobreOQue = { ministerioId: string; meses: number; tipo: TipoDeSugestao };

const caminho = ({ ministerioId }: SobreOQue) => `${escalasPath(ministerioId)}/sugestoes`;

const comPeriodo = (sobre: SobreOQue) =>
  `${caminho(sobre)}?meses=${sobre.meses}&tipo=${sobre.tipo}`;

const ler = async (api: ApiClient, sobre: SobreOQue, signal?: AbortSignal) =>
  sugestoesDoPeriodo(umRegistro(await lerAgora(api, comPeriodo(sobre), signal)));

const todas = ({ scope }: Pick<MemberResources, 'scope'>, ministerioId: string) =>
  chaveDaGestao({ scope }, ministerioId, 'sugestoes');

export const sugestoesOptions = (
  { api, scope }: Pick<MemberResources, 'api' | 'scope'>,
  sobre: SobreOQue,
): QueryOptions<SugestoesDoPeriodo> => ({
  ...GOOD_FOR_FIVE_MINUTES,
  queryKey: [...todas({ scope }, sobre.ministerioId), sobre.tipo, sobre.meses],
  queryFn: ({ signal }) => ler(api, sobre, signal),
});

/** They take some twenty seconds to make, and the connection its time. */
const ESPERA_MS = 60_000;

async function mostrar(
  resources: MemberResources,
  sobre: SobreOQue,
  novas: SugestoesDoPeriodo,
): Promise<void> {
  const { cache } = resources;
  const { queryKey } = sugestoesOptions(resources, sobre);
  await cache.cancelQueries({ queryKey, exact: true });
  cache.setQueryData(queryKey, novas);
  // One count for the whole ministry.
  const { restantesHoje } = novas;
  cache.setQueriesData<SugestoesDoPeriodo>(
    { queryKey: todas(resources, sobre.ministerioId) },
    (dados) => dados && { ...dados, restantesHoje },
  );
}

/** Shows those that have come since `atual`. Tells whether there are any. */
export async function procurarSugestoes(
  resources: MemberResources,
  sobre: SobreOQue,
  atual: SugestaoDaIA | undefined,
): Promise<boolean> {
  const agora = await ler(resources.api, sobre);
  if (!agora.sugestao || agora.sugestao.id === atual?.id) return false;
  await mostrar(resources, sobre, agora);
  return true;
}

/** Asks for new ones. Each request counts, so one whose reply was lost is looked for, also later. */
export async function pedirSugestoes(
  resources: MemberResources,
  sobre: SobreOQue,
  atual: SugestaoDaIA | undefined,
): Promise<void> {
  const procurar = () => procurarSugestoes(resources, sobre, atual);
  if (await procurar()) return;
  await gravarConferindo(async () => {
    const novas = await resources.api.post(comPeriodo(sobre), undefined, { limitMs: ESPERA_MS });
    await mostrar(resources, sobre, sugestoesDoPeriodo(umRegistro(novas)));
  }, procurar);
}

/** The items whose ratings are on their way: what the church has of them, and how often each was tapped. */
const aCaminho = new Map<string, { gravada: boolean | null; toques: number; faltam: number }>();

type Avaliacao = { sugestaoId: string; indice: number; util: boolean | null };

/** Shows at once what a leader thinks of one item; a failure takes back that alone. */
export async function avaliarSugestao(
  resources: MemberResources,
  sobre: SobreOQue,
  { sugestaoId, indice, util }: Avaliacao,
): Promise<void> {
  const { api, cache } = resources;
  const { queryKey } = sugestoesOptions(resources, sobre);
  const qual = JSON.stringify([sugestaoId, indice]);
  const item = aCaminho.get(qual) ?? { gravada: null, toques: 0, faltam: 0 };
  aCaminho.set(qual, item);
  const mudar = (para: (agora: boolean | null) => boolean | null) =>
    mudarItem(cache, queryKey, sugestaoId, indice, para);
  mudar((agora) => {
    if (item.faltam === 0) item.gravada = agora;
    return util;
  });
  item.faltam += 1;
  item.toques += 1;
  const este = item.toques;
  const itens = `${caminho(sobre)}/${segmento(sugestaoId)}/itens`;
  try {
    await gravarConferindo(
      () => api.put(`${itens}/${indice}/avaliacao`, { util }),
      async () => (await ler(api, sobre)).sugestao?.itens[indice]?.util === util,
    );
    item.gravada = util;
  } catch {
    // Unless it was tapped again since.
    if (este === item.toques) mudar(() => item.gravada);
  } finally {
    item.faltam -= 1;
    if (item.faltam === 0) aCaminho.delete(qual);
  }
}

const mudarItem = (
  cache: DataCache,
  queryKey: readonly unknown[],
  sugestaoId: string,
  indice: number,
  para: (util: boolean | null) => boolean | null,
) =>
  amend<SugestoesDoPeriodo>(cache, queryKey, (dados) => {
    const { sugestao } = dados;
    if (sugestao?.id !== sugestaoId) return dados;
    const itens = sugestao.itens.map((item, lugar) =>
      lugar === indice ? { ...item, util: para(item.util) } : item,
    );
    return { ...dados, sugestao: { ...sugestao, itens } };
  });

/** "Hoje às 9h05", "Ontem às 0h30", "7 de dez. às 19h00" */
export function quandoFoiGerada(quando: string, hoje: string): string {
  const dia = churchDay(quando);
  const hora = churchHour(quando);
  if (!dia || !hora) return '';
  const qual = dia === hoje ? 'Hoje' : dia === somarDias(hoje, -1) ? 'Ontem' : `${diaDeMes(dia)}.`;
  return `${qual} às ${Number(hora.slice(0, 2))}h${hora.slice(3)}`;
}

export function textoDosRestantes(restantes: number): string {
  if (restantes <= 0) return 'Amanhã dá para pedir de novo';
  return restantes === 1 ? 'Último pedido de hoje' : `Mais ${restantes} pedidos hoje`;
}
