import { readNow } from '@/core/data/data-cache';
import type { Escrita } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import { type Coisa, type Edicao, type Feita, mudanca, novaEdicao } from '@/core/data/mudanca';
import {
  type Culto,
  cultoOptions,
  type ItemDoRoteiro,
  type MusicaDoCulto,
  salvarMusicasDoCulto,
  salvarRoteiroDoCulto,
} from '@/core/data/services';
import {
  juntarCampos,
  juntarListas,
  type Marcas,
  somarCampos,
} from '@/core/domain/juntar-mudancas';
import { type Acao, escrever, useAcao } from '@/design/feedback/acao';
import { MARCAS_DO_MOMENTO } from '@/features/services/roteiro';
import type { MemberResources } from '@/session/member-watcher';

/** A schedule, and the member who looks at it. */
export type CultoAberto = { resources: MemberResources; ministerioId: string; escalaId: string };

type Lista<T> = readonly T[];

/** What the editors change of a service. */
export type ListasDoCulto = {
  readonly musicas: Lista<MusicaDoCulto>;
  readonly roteiro: Lista<ItemDoRoteiro>;
};

/** The service as an editor began with it, and what it has sent of its lists since. */
export type EdicaoDoCulto = {
  readonly culto: Culto;
  readonly musicas: Edicao<Lista<MusicaDoCulto>>;
  readonly roteiro: Edicao<Lista<ItemDoRoteiro>>;
};

/** The service as it stands at this moment. */
const lerCultoAgora = ({
  resources: { api, cache, scope },
  ministerioId,
  escalaId,
}: CultoAberto): Promise<Culto> =>
  readNow(cache, { ...cultoOptions(api, scope, ministerioId, escalaId), retry: false });

export async function comecarEdicao(aberto: CultoAberto): Promise<EdicaoDoCulto> {
  const culto = await lerCultoAgora(aberto);
  return { culto, musicas: novaEdicao(culto.musicas), roteiro: novaEdicao(culto.roteiro) };
}

/** One of the lists that a service is made of, and that go out whole. */
type ListaDoCulto<T> = {
  de: (culto: ListasDoCulto) => Lista<T>;
  /** By which two leaders' items are known as the same. */
  marcas: Marcas<T>;
  salvar: (
    api: MemberResources['api'],
    ministerioId: string,
    escalaId: string,
    itens: Lista<T>,
    meuUserId: string | undefined,
  ) => Promise<Culto>;
};

const MUSICAS: ListaDoCulto<MusicaDoCulto> = {
  de: ({ musicas }) => musicas,
  marcas: { id: ({ musicaId }) => musicaId, juntar: juntarCampos, somar: somarCampos },
  salvar: salvarMusicasDoCulto,
};

const ROTEIRO: ListaDoCulto<ItemDoRoteiro> = {
  de: ({ roteiro }) => roteiro,
  marcas: MARCAS_DO_MOMENTO,
  salvar: salvarRoteiroDoCulto,
};

/** Changes one of a service's lists, together with what others have made of it meanwhile. */
type MudarLista<T> = (edicao: Edicao<Lista<T>>, minha: Lista<T>) => Escrita<Feita<Lista<T>>>;

/** The two ways in which a service is changed. */
export function mudancasDoCulto(aberto: CultoAberto) {
  const { resources, ministerioId, escalaId } = aberto;
  const { api, cache, scope } = resources;
  const mudancaDe = <T>({ de, marcas, salvar }: ListaDoCulto<T>): MudarLista<T> => {
    const lista: Coisa<Lista<T>> = {
      ler: async () => de(await lerCultoAgora(aberto)),
      gravar: async (fica) => {
        const culto = await salvar(api, ministerioId, escalaId, fica, scope.userId);
        const queryKey = louvorKeys.culto(scope, ministerioId, escalaId);
        await cache.cancelQueries({ queryKey, exact: true });
        cache.setQueryData(queryKey, culto);
      },
      juntar: (mudancas) => juntarListas(mudancas, marcas),
    };
    return (edicao, minha) => mudanca(lista, edicao, minha);
  };
  return { musicas: mudancaDe(MUSICAS), roteiro: mudancaDe(ROTEIRO) };
}

const ERRO = 'Não foi possível salvar. Verifique a conexão e tente de novo.';

/** Both tell whether the list that the editor has made was saved. */
export type SalvarCulto = {
  acao: Acao;
  salvarMusicas: (edicao: EdicaoDoCulto, minha: Lista<MusicaDoCulto>) => Promise<boolean>;
  salvarRoteiro: (edicao: EdicaoDoCulto, minha: Lista<ItemDoRoteiro>) => Promise<boolean>;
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
  const { musicas, roteiro } = mudancasDoCulto(aberto);
  return {
    acao,
    salvarMusicas: (edicao, minha) =>
      escrever(acao, musicas(edicao.musicas, minha), () => 'Músicas salvas. A equipe já vê.'),
    salvarRoteiro: (edicao, minha) =>
      escrever(acao, roteiro(edicao.roteiro, minha), ({ agora }) =>
        agora.length > 0 ? 'Roteiro salvo.' : 'Roteiro limpo. Vale a sugestão pelas músicas.',
      ),
  };
}
