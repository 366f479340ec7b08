import type { ApiClient } from '@/core/api/client';
import { texto, textoCru, umRegistro } from '@/core/api/dto';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { corValida } from '@/features/community/aparencia/cores';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';

/** Who may open the ministry's resources, in the order in which they are offered. */
export const MODOS_DE_RECURSOS = [
  {
    id: 'padrao',
    rotulo: 'Padrão da casa',
    descricao:
      'Mantém as regras que já valiam: o nível eclesiástico e, se estiver ligado, a exigência de vínculo.',
  },
  {
    id: 'zarovav_aprovados',
    rotulo: 'Aberto aos membros aprovados',
    descricao:
      'Qualquer membro aprovado da casa abre a área de Recursos, mesmo sem vínculo com este ministério.',
  },
  {
    id: 'vinculados',
    rotulo: 'Somente quem está vinculado',
    descricao:
      'Só quem está vinculado a este ministério abre a área de Recursos, em qualquer nível eclesiástico.',
  },
] as const;

export type PoliticaDeRecursos = (typeof MODOS_DE_RECURSOS)[number]['id'];

export function politicaDaLinha(valor: unknown): PoliticaDeRecursos {
  const escrita = texto(valor)?.toLowerCase();
  return MODOS_DE_RECURSOS.find(({ id }) => id === escrita)?.id ?? 'padrao';
}

export type MinisterioDosAjustes = {
  nome: string;
  servico: boolean;
  /** As the church has it, perhaps no colour at all. */
  cor: string;
  icone: string;
  capa: string;
  logo: string;
  politicaRecursos: PoliticaDeRecursos;
};

/** One property at a time, so that nobody's older copy overwrites the rest. An empty picture takes it away. */
export type MudancaDaAparencia =
  { cor: string } | { capa: string } | { logo: string } | { politicaRecursos: PoliticaDeRecursos };

export async function lerMinisterioDosAjustes(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<MinisterioDosAjustes> {
  const dto = umRegistro(await lerAgora(api, ministryPath(ministerioId), signal));
  return {
    nome: textoCru(dto.nome) ?? '',
    servico: Boolean(dto.servico),
    cor: textoCru(dto.cor) ?? '',
    icone: textoCru(dto.icone) ?? 'Church',
    capa: texto(dto.capa) ?? '',
    logo: texto(dto.logo) ?? '',
    politicaRecursos: politicaDaLinha(dto.politica_recursos),
  };
}

export const ministerioDosAjustesOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<MinisterioDosAjustes> => ({
  queryKey: chaveDaGestao({ scope }, ministerioId, 'ajustes'),
  queryFn: ({ signal }) => lerMinisterioDosAjustes(api, ministerioId, signal),
  ...GOOD_FOR_A_MINUTE,
});

const corpoDaAparencia = (mudanca: MudancaDaAparencia) =>
  'politicaRecursos' in mudanca ? { politica_recursos: mudanca.politicaRecursos } : mudanca;

/** Whether the ministry stands as a change wants it. Colours may come back in other letters. */
export const estaAssim = (ministerio: MinisterioDosAjustes, mudanca: MudancaDaAparencia): boolean =>
  Object.entries({ ...ministerio, ...mudanca }).every(
    ([campo, valor]) =>
      String(valor).toLowerCase() ===
      String(ministerio[campo as keyof MinisterioDosAjustes]).toLowerCase(),
  );

export async function salvarAparencia(
  api: ApiClient,
  ministerioId: string,
  mudanca: MudancaDaAparencia,
): Promise<void> {
  await gravarConferindo(
    () => api.patchPath(ministryPath(ministerioId), corpoDaAparencia(mudanca)),
    async () => estaAssim(await lerMinisterioDosAjustes(api, ministerioId), mudanca),
  );
}

/** What makes the same property again what it was; nothing for a colour that was none. */
export function comoEra(
  antes: MinisterioDosAjustes,
  mudanca: MudancaDaAparencia,
): MudancaDaAparencia | undefined {
  if ('cor' in mudanca) return corValida(antes.cor) ? { cor: antes.cor } : undefined;
  if ('capa' in mudanca) return { capa: antes.capa };
  if ('logo' in mudanca) return { logo: antes.logo };
  return { politicaRecursos: antes.politicaRecursos };
}

/** Takes a change back, unless another leader has made one of the same kind since. */
export async function voltarAparencia(
  api: ApiClient,
  ministerioId: string,
  feita: MudancaDaAparencia,
  antes: MudancaDaAparencia,
): Promise<string | undefined> {
  const agora = await lerMinisterioDosAjustes(api, ministerioId);
  if (estaAssim(agora, antes)) return undefined;
  if (!estaAssim(agora, feita)) return 'Outra pessoa já mudou isto. Ficou como ela deixou.';
  await salvarAparencia(api, ministerioId, antes);
  return undefined;
}
