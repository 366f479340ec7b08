import type { Musica } from '@/core/data/repertoire';
import { type EnviosDoFormulario, novosEnvios } from '@/features/management/criar-conferindo';
import { juntarRascunhos, reconhecerVersoes } from '@/features/repertoire/editor/juntar-rascunhos';
import {
  criarMusicaDoFormulario,
  gravarMusica,
  mesmoConteudo,
} from '@/features/repertoire/gravacoes';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import {
  musicaParaInput,
  type RascunhoDaMusica,
  rascunhoDaMusica,
} from '@/features/repertoire/rascunho';
import type { MemberResources } from '@/session/member-watcher';

/** What a form remembers from one save to the next. */
export type MemoriaDoFormulario = {
  /** Missing until a new song has been created. */
  musicaId?: string;
  /** The draft as it was when the church last held what it says. */
  antes: RascunhoDaMusica;
  /** Sent since then, the last one first. Of none is it known whether it arrived. */
  enviados: RascunhoDaMusica[];
  readonly envios: EnviosDoFormulario<Musica>;
};

export const novaMemoria = (inicial: RascunhoDaMusica, musicaId?: string): MemoriaDoFormulario => ({
  musicaId,
  antes: inicial,
  enviados: [],
  envios: novosEnvios(),
});

/** `antes`, or what has arrived since without an answer: with it the song is as it stands. */
function oQueChegou({ antes, enviados }: MemoriaDoFormulario, musica: Musica): RascunhoDaMusica {
  const agora = rascunhoDaMusica(musica);
  for (const enviado of enviados) {
    const aqui = reconhecerVersoes({ antes, aqui: enviado, agora });
    const comEle = juntarRascunhos({ antes, aqui, agora });
    if (mesmoConteudo(musica, musicaParaInput(comEle))) return aqui;
  }
  return antes;
}

/** The draft with the ids under which its versions stand in the saved song. */
const comIdsSalvos = (
  rascunho: RascunhoDaMusica,
  enviado: RascunhoDaMusica,
  { versoes }: Musica,
): RascunhoDaMusica => ({
  ...rascunho,
  versoes: rascunho.versoes.map((versao) => {
    const lugar = enviado.versoes.findIndex(({ chave }) => chave === versao.chave);
    return { ...versao, id: versoes[lugar]?.id ?? versao.id };
  }),
});

/**
 * Saves a form's song: creates it the first time, and from then on changes it, keeping what others
 * have changed since the form opened.
 */
export async function salvarRascunho(
  resources: MemberResources,
  ministryId: string,
  rascunho: RascunhoDaMusica,
  memoria: MemoriaDoFormulario,
): Promise<Musica> {
  const { musicaId, envios } = memoria;
  let enviado = rascunho;
  let musica: Musica;
  if (musicaId === undefined) {
    const nova = musicaParaInput(rascunho);
    musica = await criarMusicaDoFormulario(resources, ministryId, nova, envios);
  } else {
    const { musicas } = await lerRepertorioAgora(resources, ministryId);
    const atual = musicas.find(({ id }) => id === musicaId);
    if (atual) {
      const antes = oQueChegou(memoria, atual);
      enviado = juntarRascunhos({ antes, aqui: rascunho, agora: rascunhoDaMusica(atual) });
      memoria.antes = antes;
      memoria.enviados.unshift(rascunho);
    }
    musica = await gravarMusica(resources, ministryId, musicaId, musicaParaInput(enviado));
  }
  memoria.musicaId = musica.id;
  memoria.antes = comIdsSalvos(rascunho, enviado, musica);
  memoria.enviados = [];
  return musica;
}
