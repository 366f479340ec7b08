import { hashKey } from '@tanstack/react-query';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import {
  criarMusica,
  type Musica,
  type MusicaInput,
  type Repertorio,
  salvarClassificacoes,
  salvarMusica,
} from '@/core/data/repertoire';
import { semAcento } from '@/core/domain/sem-acento';
import { cacheDoRepertorio } from '@/features/repertoire/cache-do-repertorio';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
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

/** Saves the whole list, in its order. */
export async function gravarClassificacoes(
  resources: MemberResources,
  ministerioId: string,
  nomes: readonly string[],
): Promise<void> {
  const gravadas = await gravarConferindo(
    () => salvarClassificacoes(resources.api, ministerioId, nomes),
    async () => {
      const { classificacoes } = await lerRepertorioAgora(resources, ministerioId);
      return hashKey(classificacoes) === hashKey(nomes) && classificacoes;
    },
  );
  cacheDoRepertorio.classificacoes(resources, ministerioId, gravadas);
}

/** Adds those that the list doesn't have, in any spelling, behind what others have put there. */
export async function acrescentarClassificacoes(
  resources: MemberResources,
  ministerioId: string,
  nomes: readonly string[],
): Promise<void> {
  const { cache, scope } = resources;
  const queFaltam = (lista: readonly string[]) => {
    const conhecidas = new Set(lista.map(semAcento));
    return nomes.filter((nome) => {
      const dobrado = semAcento(nome);
      return !conhecidas.has(dobrado) && conhecidas.add(dobrado);
    });
  };
  const lidas = cache.getQueryData<Repertorio>(louvorKeys.repertorio(scope, ministerioId));
  if (lidas && queFaltam(lidas.classificacoes).length === 0) return;
  const { classificacoes } = await lerRepertorioAgora(resources, ministerioId);
  const novas = queFaltam(classificacoes);
  if (novas.length > 0) {
    await gravarClassificacoes(resources, ministerioId, [...classificacoes, ...novas]);
  }
}
