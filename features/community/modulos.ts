import type { ApiClient } from '@/core/api/client';
import { asStringList, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { ministryPath } from '@/core/data/ministries';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';
import type { MemberResources } from '@/session/member-watcher';

/** `ligado` says what switching on does and shows while it is off; `desligado` the other way round. */
export const OPCOES_DE_MODULO = [
  {
    id: 'repertorio',
    rotulo: 'Repertório',
    ligado:
      'Aparece a aba Repertório, com as músicas, versões, tons e pastas, e cada escala ganha as músicas e o roteiro do culto.',
    desligado:
      'Ao desligar, somem a aba Repertório e as músicas e o roteiro dentro das escalas. Nada é apagado: ao ligar de novo, tudo volta.',
  },
  {
    id: 'conversa',
    rotulo: 'Conversa',
    ligado:
      'Aparece a aba Conversa, com o chat geral do ministério e uma conversa em cada escala, só com quem foi escalado. Quem participa recebe notificação das mensagens novas.',
    desligado:
      'Ao desligar, somem a aba Conversa e as conversas das escalas, e ninguém recebe mais notificação delas. As mensagens ficam guardadas e voltam se ligar de novo.',
  },
  {
    id: 'modo_escuro',
    rotulo: 'Modo escuro como padrão',
    ligado:
      'Quem participa do ministério e nunca escolheu o tema começa o app no escuro. Cada pessoa ainda troca quando quiser, no botão ao lado do sino.',
    desligado:
      'Ao desligar, quem nunca escolheu o tema volta a abrir o app no claro. Quem já escolheu continua com a própria escolha.',
  },
] as const;

export type ModuloId = (typeof OPCOES_DE_MODULO)[number]['id'];

/** Only ministries that serve may set the theme that their people start with. */
export const opcoesDeModulo = (servico: boolean) =>
  OPCOES_DE_MODULO.filter(({ id }) => servico || id !== 'modo_escuro');

/** Read as empty, a missing list would be written back without what the ministry has. */
export async function lerAbas(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<{ abas: string[] }> {
  const { abas } = umRegistro(await lerAgora(api, ministryPath(ministerioId), signal));
  if (!Array.isArray(abas)) throw unreadableReply();
  return { abas: asStringList(abas) };
}

export async function gravarAbas(
  api: ApiClient,
  ministerioId: string,
  abas: readonly string[],
): Promise<void> {
  await api.patchPath(ministryPath(ministerioId), { abas });
}

export const abasOptions = (
  { api, scope }: MemberResources,
  ministerioId: string,
): QueryOptions<{ abas: string[] }> => ({
  queryKey: chaveDaGestao({ scope }, ministerioId, 'modulos'),
  queryFn: ({ signal }) => lerAbas(api, ministerioId, signal),
  staleTime: 30_000,
  gcTime: 300_000,
  retry: false,
});

export function abasComModulo(abas: readonly string[], id: string, ligado: boolean): string[] {
  const outras = abas.filter((aba) => aba !== id);
  return ligado ? [...outras, id] : outras;
}

const iguais = (a: readonly string[], b: readonly string[]) =>
  a.length === b.length && a.every((aba, lugar) => aba === b[lugar]);

/**
 * Switches one module. The list goes out whole, so it is read just before, and keeps what others
 * changed meanwhile. Gives the way back.
 */
export async function mudarModulo(
  resources: MemberResources,
  ministerioId: string,
  id: ModuloId,
  ligado: boolean,
): Promise<() => Promise<void>> {
  const { api, cache } = resources;
  const ler = async () => (await lerAbas(api, ministerioId)).abas;
  const gravar = async (abas: readonly string[], fica: boolean) => {
    await gravarConferindo(
      () => gravarAbas(api, ministerioId, abas),
      async () => (await ler()).includes(id) === fica,
    );
    // The switch must show it, also where the list can't be read again just now.
    const { queryKey } = abasOptions(resources, ministerioId);
    await cache.cancelQueries({ queryKey, exact: true });
    cache.setQueryData(queryKey, { abas });
  };

  const antes = await ler();
  // Somebody else may have switched it just before.
  const estava = antes.includes(id);
  const depois = abasComModulo(antes, id, ligado);
  await gravar(depois, ligado);
  return async () => {
    const agora = await ler();
    await gravar(iguais(agora, depois) ? antes : abasComModulo(agora, id, estava), estava);
  };
}
