import { hashKey } from '@tanstack/react-query';
import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import { type Coisa, type Edicao, mudanca, novaEdicao } from '@/core/data/mudanca';
import {
  criarMusica,
  type Musica,
  type MusicaInput,
  type Repertorio,
  salvarClassificacoes,
  salvarMusica,
} from '@/core/data/repertoire';
import { juntarListas } from '@/core/domain/juntar-mudancas';
import { semAcento } from '@/core/domain/sem-acento';
import { cacheDoRepertorio } from '@/features/repertoire/cache-do-repertorio';
import { lerRepertorioAgora, repertorioRecente } from '@/features/repertoire/ler-repertorio';
import { musicaComoInput } from '@/features/repertoire/rascunho';
import type { MemberResources } from '@/session/member-watcher';

// Each write leaves its answer in the repertoire on the phone. Where the answer is lost, what stands
// on the server decides whether it was done.

/** By it two songs are known as the same. New versions have their ids from the church alone. */
export const conteudoDaMusica = ({ versoes, ...musica }: MusicaInput): string =>
  hashKey([musica, versoes.map(({ id: _, ...versao }) => versao)]);

/** Whether a stored song is what was sent, or needs no sending. */
export const mesmoConteudo = (musica: Musica, input: MusicaInput): boolean =>
  conteudoDaMusica(musicaComoInput(musica)) === conteudoDaMusica(input);

/** Saves the whole song, every version of it. */
export async function gravarMusica(
  resources: MemberResources,
  ministerioId: string,
  id: string,
  musica: MusicaInput,
): Promise<Musica> {
  const salva = await gravarConferindo(
    () => salvarMusica(resources.api, ministerioId, id, musica),
    async () => {
      const { musicas } = await lerRepertorioAgora(resources, ministerioId);
      return musicas.find((outra) => outra.id === id && mesmoConteudo(outra, musica));
    },
  );
  cacheDoRepertorio.musica(resources, ministerioId, salva);
  return salva;
}

/** Creates the song of a form, once. */
export function criacaoDaMusica(
  resources: MemberResources,
  ministerioId: string,
  musica: MusicaInput,
  envios: EnviosDoFormulario<Musica>,
): Escrita<Musica> {
  const { api, cache, scope } = resources;
  const escrita = criarConferindo({
    scope,
    pedido: [ministerioId, 'musica', conteudoDaMusica(musica)],
    criar: () => criarMusica(api, ministerioId, musica),
    listar: async () => (await lerRepertorioAgora(resources, ministerioId)).musicas,
    igual: (outra) => mesmoConteudo(outra, musica),
    formulario: {
      envios,
      corrigir: ({ id }) => gravarMusica(resources, ministerioId, id, musica),
    },
    conhecidos: cache.getQueryData<Repertorio>(louvorKeys.repertorio(scope, ministerioId))?.musicas,
  });
  return {
    ...escrita,
    gravar: async () => {
      const criada = await escrita.gravar();
      cacheDoRepertorio.musica(resources, ministerioId, criada);
      return criada;
    },
  };
}

type Nomes = readonly string[];

async function salvarLista(resources: MemberResources, ministerioId: string, nomes: Nomes) {
  const salvas = await salvarClassificacoes(resources.api, ministerioId, nomes);
  cacheDoRepertorio.classificacoes(resources, ministerioId, salvas);
}

/** Saves the whole list, in its order. */
export async function gravarClassificacoes(
  resources: MemberResources,
  ministerioId: string,
  nomes: Nomes,
): Promise<void> {
  await gravarConferindo(
    () => salvarLista(resources, ministerioId, nomes),
    async () => {
      const { classificacoes } = await lerRepertorioAgora(resources, ministerioId);
      return hashKey(classificacoes) === hashKey(nomes);
    },
  );
}

/** Puts the ministry's list in order, or adds to it. `movida`: the one that changes its place. */
export function mudancaDaLista(
  resources: MemberResources,
  ministerioId: string,
  edicao: Edicao<Nomes>,
  minha: Nomes,
  movida?: string,
) {
  const lista: Coisa<Nomes> = {
    ler: async () => {
      const { classificacoes } = await lerRepertorioAgora(resources, ministerioId);
      if (movida && !classificacoes.map(semAcento).includes(semAcento(movida))) {
        throw new ApiError(404, 'Esta classificação não está mais na lista.');
      }
      return classificacoes;
    },
    // Arrows are pressed many times in a row.
    conhecida: () =>
      movida ? repertorioRecente(resources, ministerioId)?.classificacoes : undefined,
    gravar: (nomes) => salvarLista(resources, ministerioId, nomes),
    juntar: (nomes) =>
      // In whatever spelling it stands there.
      juntarListas(nomes, { id: semAcento, minhaDepois: true, juntar: ({ deles }) => deles }),
  };
  return mudanca(lista, edicao, minha);
}

/** Adds those that the list doesn't have, in any spelling, behind what others have put there. */
export async function acrescentarClassificacoes(
  resources: MemberResources,
  ministerioId: string,
  nomes: Nomes,
): Promise<void> {
  const { cache, scope } = resources;
  const lido = cache.getQueryData<Repertorio>(louvorKeys.repertorio(scope, ministerioId));
  const { classificacoes } = lido ?? (await lerRepertorioAgora(resources, ministerioId));
  const conhecidas = new Set(classificacoes.map(semAcento));
  const novas = nomes.filter((nome) => {
    const dobrado = semAcento(nome);
    return !conhecidas.has(dobrado) && conhecidas.add(dobrado);
  });
  if (novas.length === 0) return;
  const edicao = novaEdicao<Nomes>(classificacoes);
  await mudancaDaLista(resources, ministerioId, edicao, [...classificacoes, ...novas]).gravar();
}
