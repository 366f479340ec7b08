import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { type Escrita, Pergunta } from '@/core/data/escrita';
import type { Musica } from '@/core/data/repertoire';
import type { Tentativas } from '@/core/domain/tentativas';
import { juntarRascunhos } from '@/features/repertoire/editor/juntar-rascunhos';
import {
  acrescentarClassificacoes,
  conteudoDaMusica,
  criacaoDaMusica,
  gravarMusica,
  mesmoConteudo,
} from '@/features/repertoire/gravar-musica';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import { voltaDaLixeira } from '@/features/repertoire/lixeira';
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
  /** Sent since then. */
  tentativas: Tentativas<RascunhoDaMusica>;
  readonly envios: EnviosDoFormulario<Musica>;
  /** Another leader has deleted the song, and it is to come back. */
  trazer?: boolean;
};

export const novaMemoria = (inicial: RascunhoDaMusica, musicaId?: string): MemoriaDoFormulario => ({
  musicaId,
  antes: inicial,
  tentativas: [],
  envios: novosEnvios(),
});

const EXCLUIDA = 'Outra pessoa excluiu esta música. Trazer de volta com o que está aqui?';

const dizOMesmo = (um: RascunhoDaMusica, outro: RascunhoDaMusica) =>
  conteudoDaMusica(musicaParaInput(um)) === conteudoDaMusica(musicaParaInput(outro));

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
 * What to send, together with what others have made of the song. An earlier try that has arrived without a
 * reply is no other leader's work. A draft's new versions are known by what they say alone, so that a try can
 * only be found whole.
 */
function juntarAoQueHa(
  deles: RascunhoDaMusica,
  minha: RascunhoDaMusica,
  { antes, tentativas }: MemoriaDoFormulario,
): RascunhoDaMusica {
  const chegou = tentativas.find(({ havia, enviada }) =>
    dizOMesmo(juntarRascunhos({ antes: havia, deles, minha: enviada }), deles),
  );
  const enviada = juntarRascunhos({ antes: chegou?.minha ?? antes, deles, minha });
  const semMim = chegou
    ? juntarRascunhos({ antes: chegou.enviada, deles, minha: chegou.semMim })
    : deles;
  tentativas.unshift({ minha, enviada, semMim, havia: deles });
  return enviada;
}

/**
 * Saves a form's song: creates it the first time, and from then on changes it, keeping what others
 * have changed since the form opened.
 */
export async function salvarRascunho(
  resources: MemberResources,
  ministerioId: string,
  rascunho: RascunhoDaMusica,
  memoria: MemoriaDoFormulario,
): Promise<Musica> {
  const { musicaId, envios } = memoria;
  let enviado = rascunho;
  let musica: Musica;
  if (musicaId === undefined) {
    const nova = musicaParaInput(rascunho);
    musica = await criacaoDaMusica(resources, ministerioId, nova, envios).gravar();
  } else {
    const { musicas } = await lerRepertorioAgora(resources, ministerioId);
    const atual = musicas.find(({ id }) => id === musicaId);
    if (!atual) {
      if (!memoria.trazer) {
        throw new Pergunta(EXCLUIDA, 'Trazer de volta', () => {
          memoria.trazer = true;
        });
      }
      memoria.trazer = false;
      await voltaDaLixeira(resources, ministerioId, { id: musicaId }).gravar();
      return salvarRascunho(resources, ministerioId, rascunho, memoria);
    }
    enviado = juntarAoQueHa(rascunhoDaMusica(atual), rascunho, memoria);
    musica = await gravarMusica(resources, ministerioId, musicaId, musicaParaInput(enviado));
  }
  return lembrar(memoria, { rascunho, enviado, musica });
}

/** The song that a save has left on the server although it failed; sends nothing. */
export async function procurarRascunho(
  resources: MemberResources,
  ministerioId: string,
  rascunho: RascunhoDaMusica,
  memoria: MemoriaDoFormulario,
): Promise<Musica | undefined> {
  const { musicaId, envios, tentativas } = memoria;
  if (musicaId === undefined) {
    const nova = musicaParaInput(rascunho);
    const escrita = criacaoDaMusica(resources, ministerioId, nova, envios);
    const musica = await escrita.procurar();
    if (musica) escrita.encerrar?.();
    return musica && lembrar(memoria, { rascunho, enviado: rascunho, musica });
  }
  const [ultima] = tentativas;
  if (ultima?.minha !== rascunho) return undefined;
  const enviado = ultima.enviada;
  const { musicas } = await lerRepertorioAgora(resources, ministerioId);
  const musica = musicas.find(({ id }) => id === musicaId);
  return musica && mesmoConteudo(musica, musicaParaInput(enviado))
    ? lembrar(memoria, { rascunho, enviado, musica })
    : undefined;
}

/** Saves a form's song, and whichever of its classifications the ministry doesn't have yet. */
export function escritaDoRascunho(...deQue: Parameters<typeof salvarRascunho>): Escrita<Musica> {
  const [resources, ministerioId] = deQue;
  const concluir = async (salva: Musica) => {
    const nomes = salva.versoes.flatMap(({ classificacoes }) => classificacoes);
    await acrescentarClassificacoes(resources, ministerioId, nomes);
    return salva;
  };
  return {
    gravar: async () => concluir(await salvarRascunho(...deQue)),
    procurar: async () => {
      const salva = await procurarRascunho(...deQue);
      return salva && concluir(salva);
    },
  };
}

type Salvo = { rascunho: RascunhoDaMusica; enviado: RascunhoDaMusica; musica: Musica };

function lembrar(memoria: MemoriaDoFormulario, { rascunho, enviado, musica }: Salvo): Musica {
  memoria.musicaId = musica.id;
  memoria.antes = comIdsSalvos(rascunho, enviado, musica);
  memoria.tentativas = [];
  return musica;
}
