import type { Musica } from '@/core/data/repertoire';
import type { EnviosDoFormulario } from '@/features/management/criar-conferindo';
import { criarMusicaDoFormulario, gravarMusica } from '@/features/repertoire/gravacoes';
import { juntarRascunhos, reconhecerEnvio } from '@/features/repertoire/juntar-rascunhos';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import {
  musicaParaInput,
  type RascunhoDaMusica,
  rascunhoDaMusica,
} from '@/features/repertoire/rascunho';
import type { MemberResources } from '@/session/member-watcher';

/** What a form remembers from one save to the next. */
export type MemoriaDoFormulario = {
  /** The song as the form began with it; missing until a new one has been created. */
  antes?: Musica;
  /** What it last sent to change the song; nobody may know whether that arrived. */
  enviado?: RascunhoDaMusica;
  readonly envios: EnviosDoFormulario<Musica>;
};

/**
 * Saves a form's song: creates it the first time, and from then on changes it, keeping what others
 * have changed since the form opened. `ids` names the saved versions by their `chave`.
 */
export async function salvarRascunho(
  resources: MemberResources,
  ministryId: string,
  rascunho: RascunhoDaMusica,
  memoria: MemoriaDoFormulario,
): Promise<{ musica: Musica; ids: ReadonlyMap<string, string> }> {
  const { antes } = memoria;
  let enviado = rascunho;
  let musica: Musica;
  if (antes) {
    const { musicas } = await lerRepertorioAgora(resources, ministryId);
    const agora = musicas.find(({ id }) => id === antes.id);
    if (agora) {
      const abertos = {
        antes: rascunhoDaMusica(antes),
        aqui: rascunho,
        agora: rascunhoDaMusica(agora),
      };
      const lados = memoria.enviado ? reconhecerEnvio(memoria.enviado, abertos) : abertos;
      memoria.enviado = lados.aqui;
      enviado = juntarRascunhos(lados);
    }
    musica = await gravarMusica(resources, ministryId, antes.id, musicaParaInput(enviado));
  } else {
    const nova = musicaParaInput(rascunho);
    musica = await criarMusicaDoFormulario(resources, ministryId, nova, memoria.envios);
    memoria.antes = musica;
  }
  const ids = new Map(
    musica.versoes.flatMap(({ id }, indice) => {
      const chave = enviado.versoes[indice]?.chave;
      return chave === undefined ? [] : [[chave, id] as const];
    }),
  );
  memoria.enviado = comIdsSalvos(memoria.enviado ?? rascunho, ids);
  return { musica, ids };
}

/** The draft with the ids that its versions got when they were saved: saved again, they stay the same. */
export const comIdsSalvos = (
  rascunho: RascunhoDaMusica,
  ids: ReadonlyMap<string, string>,
): RascunhoDaMusica => ({
  ...rascunho,
  versoes: rascunho.versoes.map((versao) => ({
    ...versao,
    id: ids.get(versao.chave) ?? versao.id,
  })),
});
