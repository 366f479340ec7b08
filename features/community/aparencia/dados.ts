/*
 * Reads the settings a ministry can adjust and prepares a change to its looks or to its resource
 * policy. One record description turns the church's row into settings and also works out, through
 * diferenca, which fields differ when a change is saved. The cached query and the edit share the
 * same read, so both see the same defaults.
 */
import type { ApiClient } from '@/core/api/client';
import { texto, textoCru, umRegistro } from '@/core/api/dto';
import { cru, type Lido, registro, verdadeiro } from '@/core/api/registro';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { type Coisa, mudanca, novaEdicao } from '@/core/data/mudanca';
import { juntarCampos } from '@/core/domain/juntar-mudancas';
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

/**
 * Taken from the list above, so a mode added or removed there changes this type as well.
 */
export type PoliticaDeRecursos = (typeof MODOS_DE_RECURSOS)[number]['id'];

/**
 * Letter case does not matter: "Vinculados" is compared as "vinculados" and matches. A missing or
 * unknown value falls back to "padrao", so callers always get one of the listed modes.
 */
export function politicaDaLinha(valor: unknown): PoliticaDeRecursos {
  const escrita = texto(valor)?.toLowerCase();
  return MODOS_DE_RECURSOS.find(({ id }) => id === escrita)?.id ?? 'padrao';
}

const aparado = (valor: unknown) => texto(valor) ?? '';

const ajustes = registro({
  nome: cru,
  servico: verdadeiro,
  /** As the church has it, perhaps no colour at all. */
  cor: cru,
  // The default stands in for null or undefined, not for an empty string.
  icone: (valor) => textoCru(valor) ?? 'Church',
  /** Empty for none, as the logo. */
  capa: aparado,
  logo: aparado,
  politicaRecursos: politicaDaLinha,
});
export type MinisterioDosAjustes = Lido<typeof ajustes>;

const ler = async (api: ApiClient, ministerioId: string, signal?: AbortSignal) =>
  ajustes(umRegistro(await lerAgora(api, ministryPath(ministerioId), signal)));

export const ministerioDosAjustesOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<MinisterioDosAjustes> => ({
  queryKey: chaveDaGestao({ scope }, ministerioId, 'ajustes'),
  // The query's signal is passed on so that an abandoned read can be cancelled; the read made
  // while saving has none.
  queryFn: ({ signal }) => ler(api, ministerioId, signal),
  ...GOOD_FOR_A_MINUTE,
  meta: { tabelas: ['ministerios'] },
});

export type MudancaDaAparencia = Partial<
  Pick<MinisterioDosAjustes, 'cor' | 'capa' | 'logo' | 'politicaRecursos'>
>;

/** A colour may come back from the church in other letters. */
const emMinusculas = (ministerio: MinisterioDosAjustes) => ({
  ...ministerio,
  cor: ministerio.cor.toLowerCase(),
});

/** Only what is changed goes out, so that nobody's older copy overwrites the rest. */
export const mudancaDaAparencia = (
  api: ApiClient,
  ministerioId: string,
  mostrado: MinisterioDosAjustes,
  mudados: MudancaDaAparencia,
) => {
  const naIgreja: Coisa<MinisterioDosAjustes> = {
    // Lowercased just like the copy shown on screen, so "#B0579C" against "#b0579c" does not count
    // as somebody else's change.
    ler: async () => emMinusculas(await ler(api, ministerioId)),
    gravar: (fica, era) => api.patchPath(ministryPath(ministerioId), ajustes.diferenca(fica, era)),
    juntar: juntarCampos,
  };
  const antes = emMinusculas(mostrado);
  // Fields absent from mudados keep the value that was shown and so do not differ from it. A key
  // present with undefined would replace that value, so leave unchanged fields out altogether.
  return mudanca(naIgreja, novaEdicao(antes), { ...antes, ...mudados });
};
