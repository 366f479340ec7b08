import { readNow } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import {
  type Culto,
  cultoOptions,
  type ItemDoRoteiro,
  type MusicaDoCulto,
  salvarMusicasDoCulto,
  salvarRoteiroDoCulto,
} from '@/core/data/services';
import { juntarListas, type Marcas, mesmo } from '@/core/domain/juntar-mudancas';
import { prepararEnvio, type Tentativas } from '@/core/domain/tentativas';
import { type Acao, type ResultadoDaAcao, useAcao } from '@/design/feedback/acao';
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

/** An editor of one of the service's lists: what it began with, and what it has sent since. */
export type EdicaoDoCulto<C extends ListasDoCulto = Culto> = {
  readonly culto: C;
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
  de: (culto: ListasDoCulto) => Lista<T>;
  enviadas: (edicao: EdicaoDoCulto<ListasDoCulto>) => Tentativas<Lista<T>>;
  /** By which two leaders' items are known as the same. */
  marcas: Marcas<T>;
  salvar: (
    api: MemberResources['api'],
    ministerioId: string,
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

/** A list as it was saved, and as it would be without this save. */
type Gravada<T> = { gravada: Lista<T>; semMim: Lista<T> };

/**
 * The list that was handed over last, where the church has it, with whatever others have changed since.
 * An earlier try of the editor's may have arrived without it.
 */
async function procurar<T>(
  aberto: CultoAberto,
  { de, marcas }: ListaDoCulto<T>,
  [ultima]: Tentativas<Lista<T>>,
  minha: Lista<T>,
): Promise<Gravada<T> | false> {
  const deles = de(await lerCultoAgora(aberto));
  if (!ultima || !mesmo(ultima.minha, minha)) return false;
  const { semMim, enviada } = ultima;
  const chegou = mesmo(juntarListas({ antes: semMim, deles, minha: enviada }, marcas), deles);
  return chegou && { gravada: enviada, semMim };
}

/** Saves what has become of `antes`, together with what others have made of it meanwhile. */
async function gravar<T>(
  aberto: CultoAberto,
  lista: ListaDoCulto<T>,
  antes: Lista<T>,
  minha: Lista<T>,
  enviadas: Tentativas<Lista<T>>,
): Promise<Gravada<T>> {
  const { resources, ministerioId, escalaId } = aberto;
  const { api, cache, scope } = resources;
  const deles = lista.de(await lerCultoAgora(aberto));
  const { enviada, semMim } = prepararEnvio({ antes, deles, minha }, enviadas, (mudancas) =>
    juntarListas(mudancas, lista.marcas),
  );
  return gravarConferindo(
    async () => {
      const culto = await lista.salvar(api, ministerioId, escalaId, enviada, scope.userId);
      const queryKey = louvorKeys.culto(scope, ministerioId, escalaId);
      await cache.cancelQueries({ queryKey, exact: true });
      cache.setQueryData(queryKey, culto);
      return { gravada: lista.de(culto), semMim };
    },
    () => procurar(aberto, lista, enviadas, minha),
    // Two leaders at once, and not an answer to the first of two presses.
    { recusaVale: true },
  );
}

type Gravar<T, R> = (edicao: EdicaoDoCulto<ListasDoCulto>, minha: Lista<T>) => Promise<R>;

export type Gravacao<T> = {
  /** Gives the notice, with its undo. */
  salvar: Gravar<T, ResultadoDaAcao>;
  /** The same for a save that failed and has arrived all the same. */
  procurar: Gravar<T, ResultadoDaAcao | false>;
};

/** The two ways in which a service is changed. */
export function gravacoesDoCulto(aberto: CultoAberto) {
  const gravacao = <T>(lista: ListaDoCulto<T>): Gravacao<T> => {
    const dizer = ({ gravada, semMim }: Gravada<T>): ResultadoDaAcao => {
      const voltas: Tentativas<Lista<T>> = [];
      return {
        texto: lista.aviso(gravada),
        desfazer: async () => {
          await gravar(aberto, lista, gravada, semMim, voltas);
        },
      };
    };
    return {
      salvar: async (edicao, minha) => {
        const antes = lista.de(edicao.culto);
        return dizer(await gravar(aberto, lista, antes, minha, lista.enviadas(edicao)));
      },
      procurar: async (edicao, minha) => {
        const achada = await procurar(aberto, lista, lista.enviadas(edicao), minha);
        return achada && dizer(achada);
      },
    };
  };
  return { musicas: gravacao(MUSICAS), roteiro: gravacao(ROTEIRO) };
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
  const executar =
    <T>({ salvar, procurar }: Gravacao<T>): Salvar<T> =>
    (edicao, minha) =>
      acao.executar(
        () => salvar(edicao, minha),
        () => procurar(edicao, minha),
      );
  return { acao, salvarMusicas: executar(musicas), salvarRoteiro: executar(roteiro) };
}
