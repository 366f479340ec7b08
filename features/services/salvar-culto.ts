import { louvorKeys } from '@/core/data/repertoire';
import {
  type Culto,
  cultoOptions,
  type ItemDoRoteiro,
  type MusicaDoCulto,
  salvarMusicasDoCulto,
  salvarRoteiroDoCulto,
} from '@/core/data/services';
import { type Acao, useAcao } from '@/features/management/acao';
import { juntarMudancas } from '@/features/services/juntar-mudancas';
import type { MemberResources } from '@/session/member-watcher';

/** A schedule, and the member who looks at it. */
export type CultoAberto = { resources: MemberResources; ministerioId: string; escalaId: string };

/** The service as it stands at this moment. The screens show it too. */
export async function lerCultoAgora({
  resources: { api, cache, scope },
  ministerioId,
  escalaId,
}: CultoAberto): Promise<Culto> {
  const opcoes = cultoOptions(api, scope, ministerioId, escalaId);
  // One that is under way may have begun before somebody else's change.
  await cache.cancelQueries({ queryKey: opcoes.queryKey, exact: true });
  return cache.fetchQuery({ ...opcoes, staleTime: 0, retry: false });
}

/** One of the lists that a service is made of, and that go out whole. */
type ListaDoCulto<T> = {
  de: (culto: Culto) => readonly T[];
  /** By which two leaders' items are known as the same. */
  nome: (item: T) => string;
  salvar: (
    api: MemberResources['api'],
    ministryId: string,
    escalaId: string,
    itens: readonly T[],
    meuUserId: string | undefined,
  ) => Promise<Culto>;
};

const MUSICAS: ListaDoCulto<MusicaDoCulto> = {
  de: ({ musicas }) => musicas,
  nome: ({ musicaId }) => musicaId,
  salvar: salvarMusicasDoCulto,
};

// Not by id: two leaders who both begin with the suggestion have each made ids of their own.
const ROTEIRO: ListaDoCulto<ItemDoRoteiro> = {
  de: ({ roteiro }) => roteiro,
  nome: ({ titulo, musicaId = '' }) => `${musicaId} ${titulo}`,
  salvar: salvarRoteiroDoCulto,
};

/** Saves what has become of `antes`, together with what others have made of it meanwhile. */
async function gravar<T>(
  aberto: CultoAberto,
  lista: ListaDoCulto<T>,
  antes: readonly T[],
  minha: readonly T[],
): Promise<readonly T[]> {
  const { resources, ministerioId, escalaId } = aberto;
  const { api, cache, scope } = resources;
  const deles = lista.de(await lerCultoAgora(aberto));
  const juntas = juntarMudancas({ antes, deles, minha }, lista.nome);
  const culto = await lista.salvar(api, ministerioId, escalaId, juntas, scope.userId);
  const queryKey = louvorKeys.culto(scope, ministerioId, escalaId);
  await cache.cancelQueries({ queryKey, exact: true });
  cache.setQueryData(queryKey, culto);
  return lista.de(culto);
}

const ERRO = 'Não foi possível salvar. Verifique a conexão e tente de novo.';

type Salvar<T> = (antes: readonly T[], minha: readonly T[]) => Promise<boolean>;

/** Both take the list that the editor began with and what has become of it, and tell whether it was saved. */
export type SalvarCulto = {
  acao: Acao;
  salvarMusicas: Salvar<MusicaDoCulto>;
  salvarRoteiro: Salvar<ItemDoRoteiro>;
};

/** The two ways in which a service is changed, each with its undo. */
export function useSalvarCulto(aberto: CultoAberto): SalvarCulto {
  const { cache, scope } = aberto.resources;
  const acao = useAcao(async (falha) => {
    // The answer to a write is the record itself. After a failure it is read, while the notice shows.
    cache.invalidateQueries({
      queryKey: louvorKeys.culto(scope, aberto.ministerioId, aberto.escalaId),
      refetchType: falha === undefined ? 'none' : 'active',
    });
  }, ERRO);

  const salvar =
    <T>(lista: ListaDoCulto<T>, aviso: (gravada: readonly T[]) => string): Salvar<T> =>
    (antes, minha) =>
      acao.executar(async () => {
        const gravada = await gravar(aberto, lista, antes, minha);
        return {
          texto: aviso(gravada),
          desfazer: async () => {
            await gravar(aberto, lista, minha, antes);
          },
        };
      });

  return {
    acao,
    salvarMusicas: salvar(MUSICAS, () => 'Músicas salvas. A equipe já vê.'),
    salvarRoteiro: salvar(ROTEIRO, ({ length }) =>
      length > 0 ? 'Roteiro salvo.' : 'Roteiro limpo. Vale a sugestão pelas músicas.',
    ),
  };
}
