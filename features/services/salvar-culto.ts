import { readNow } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import {
  type Culto,
  cultoOptions,
  type ItemDoRoteiro,
  type MusicaDoCulto,
  salvarMusicasDoCulto,
  salvarRoteiroDoCulto,
} from '@/core/data/services';
import { juntarListas, type Marcas } from '@/core/domain/juntar-mudancas';
import { prepararEnvio, type Tentativas } from '@/core/domain/tentativas';
import { type Acao, type ResultadoDaAcao, useAcao } from '@/design/feedback/acao';
import { MARCAS_DO_MOMENTO } from '@/features/services/roteiro';
import type { MemberResources } from '@/session/member-watcher';

/** A schedule, and the member who looks at it. */
export type CultoAberto = { resources: MemberResources; ministerioId: string; escalaId: string };

type Lista<T> = readonly T[];

/** An editor of one of the service's lists: what it began with, and what it has sent since. */
export type EdicaoDoCulto = {
  readonly culto: Culto;
  readonly musicas: Tentativas<Lista<MusicaDoCulto>>;
  readonly roteiro: Tentativas<Lista<ItemDoRoteiro>>;
};

/** The service as it stands at this moment. */
const lerCultoAgora = ({
  resources: { api, cache, scope },
  ministerioId,
  escalaId,
}: CultoAberto): Promise<Culto> =>
  readNow(cache, { ...cultoOptions(api, scope, ministerioId, escalaId), retry: false });

export const comecarEdicao = async (aberto: CultoAberto): Promise<EdicaoDoCulto> => ({
  culto: await lerCultoAgora(aberto),
  musicas: [],
  roteiro: [],
});

/** One of the lists that a service is made of, and that go out whole. */
type ListaDoCulto<T> = {
  de: (culto: Culto) => Lista<T>;
  enviadas: (edicao: EdicaoDoCulto) => Tentativas<Lista<T>>;
  /** By which two leaders' items are known as the same. */
  marcas: Marcas<T>;
  salvar: (
    api: MemberResources['api'],
    ministryId: string,
    escalaId: string,
    itens: Lista<T>,
    meuUserId: string | undefined,
  ) => Promise<Culto>;
  aviso: (gravada: Lista<T>) => string;
};

const MUSICAS: ListaDoCulto<MusicaDoCulto> = {
  de: ({ musicas }) => musicas,
  enviadas: ({ musicas }) => musicas,
  marcas: { id: ({ musicaId }) => musicaId },
  salvar: salvarMusicasDoCulto,
  aviso: () => 'Músicas salvas. A equipe já vê.',
};

const ROTEIRO: ListaDoCulto<ItemDoRoteiro> = {
  de: ({ roteiro }) => roteiro,
  enviadas: ({ roteiro }) => roteiro,
  marcas: MARCAS_DO_MOMENTO,
  salvar: salvarRoteiroDoCulto,
  aviso: ({ length }) =>
    length > 0 ? 'Roteiro salvo.' : 'Roteiro limpo. Vale a sugestão pelas músicas.',
};

/**
 * Saves what has become of `antes`, together with what others have made of it meanwhile. Gives the list
 * as it was saved, and as it would be without this save.
 */
async function gravar<T>(
  aberto: CultoAberto,
  lista: ListaDoCulto<T>,
  antes: Lista<T>,
  minha: Lista<T>,
  enviadas: Tentativas<Lista<T>>,
): Promise<{ gravada: Lista<T>; semMim: Lista<T> }> {
  const { resources, ministerioId, escalaId } = aberto;
  const { api, cache, scope } = resources;
  const deles = lista.de(await lerCultoAgora(aberto));
  const { enviada, semMim } = prepararEnvio({ antes, deles, minha }, enviadas, (mudancas) =>
    juntarListas(mudancas, lista.marcas),
  );
  const culto = await lista.salvar(api, ministerioId, escalaId, enviada, scope.userId);
  const queryKey = louvorKeys.culto(scope, ministerioId, escalaId);
  await cache.cancelQueries({ queryKey, exact: true });
  cache.setQueryData(queryKey, culto);
  return { gravada: lista.de(culto), semMim };
}

/** The two ways in which a service is changed. Each gives the notice, with its undo. */
export function gravacoesDoCulto(aberto: CultoAberto) {
  const salvar =
    <T>(lista: ListaDoCulto<T>) =>
    async (edicao: EdicaoDoCulto, minha: Lista<T>): Promise<ResultadoDaAcao> => {
      const antes = lista.de(edicao.culto);
      const { gravada, semMim } = await gravar(aberto, lista, antes, minha, lista.enviadas(edicao));
      const voltas: Tentativas<Lista<T>> = [];
      return {
        texto: lista.aviso(gravada),
        desfazer: async () => {
          await gravar(aberto, lista, gravada, semMim, voltas);
        },
      };
    };
  return { musicas: salvar(MUSICAS), roteiro: salvar(ROTEIRO) };
}

const ERRO = 'Não foi possível salvar. Verifique a conexão e tente de novo.';

type Salvar<T> = (edicao: EdicaoDoCulto, minha: Lista<T>) => Promise<boolean>;

/** Both tell whether the list that the editor has made was saved. */
export type SalvarCulto = {
  acao: Acao;
  salvarMusicas: Salvar<MusicaDoCulto>;
  salvarRoteiro: Salvar<ItemDoRoteiro>;
};

export function useSalvarCulto(aberto: CultoAberto): SalvarCulto {
  const { cache, scope } = aberto.resources;
  const acao = useAcao(async (falha) => {
    // The answer to a write is the record itself. After a failure it is read, while the notice shows.
    cache.invalidateQueries({
      queryKey: louvorKeys.culto(scope, aberto.ministerioId, aberto.escalaId),
      refetchType: falha === undefined ? 'none' : 'active',
    });
  }, ERRO);
  const { musicas, roteiro } = gravacoesDoCulto(aberto);
  return {
    acao,
    salvarMusicas: (edicao, minha) => acao.executar(() => musicas(edicao, minha)),
    salvarRoteiro: (edicao, minha) => acao.executar(() => roteiro(edicao, minha)),
  };
}
