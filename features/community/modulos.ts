import type { ApiClient } from '@/core/api/client';
import { asStringList, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import {
  amend,
  GOOD_FOR_A_MINUTE,
  lerAgora,
  type QueryOptions,
  readNow,
} from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { type Coisa, mudanca, novaEdicao } from '@/core/data/mudanca';
import { juntarListas } from '@/core/domain/juntar-mudancas';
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

export async function lerAbas(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<{ abas: string[] }> {
  const { id, abas } = umRegistro(await lerAgora(api, ministryPath(ministerioId), signal));
  // A ministry may have none at all. Another reply, read as none, would be written back without what it has.
  if (abas === undefined && id !== ministerioId) throw unreadableReply();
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
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<{ abas: string[] }> => ({
  ...GOOD_FOR_A_MINUTE,
  staleTime: 30_000,
  meta: { tabelas: ['ministerios'] },
  queryKey: chaveDaGestao({ scope }, ministerioId, 'modulos'),
  queryFn: ({ signal }) => lerAbas(api, ministerioId, signal),
});

export function abasComModulo(abas: readonly string[], id: string, ligado: boolean): string[] {
  const outras = abas.filter((aba) => aba !== id);
  return ligado ? [...outras, id] : outras;
}

const MODULO = { id: (aba: string) => aba };

/** Switches one module in the list that the screen shows. The others in it belong to other people too. */
export const mudancaDoModulo = (
  { api, cache, scope }: MemberResources,
  ministerioId: string,
  abas: readonly string[],
  id: ModuloId,
  ligado: boolean,
) => {
  const opcoes = abasOptions(api, scope, ministerioId);
  const naIgreja: Coisa<readonly string[]> = {
    ler: async () => (await readNow(cache, opcoes)).abas,
    gravar: async (fica) => {
      await gravarAbas(api, ministerioId, fica);
      // The switch must show it, also where the list can't be read again just now.
      amend(cache, opcoes.queryKey, () => ({ abas: fica }));
    },
    juntar: (mudancas) => juntarListas(mudancas, MODULO),
  };
  return mudanca(naIgreja, novaEdicao(abas), abasComModulo(abas, id, ligado));
};
