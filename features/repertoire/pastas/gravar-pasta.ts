import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import {
  criarPasta,
  excluirPasta,
  type Musica,
  type Pasta,
  type PastaParaSalvar,
  type Repertorio,
  salvarPasta,
} from '@/core/data/repertoire';
import { cacheDoRepertorio } from '@/features/repertoire/cache-do-repertorio';
import { lerRepertorioAgora, lerRepertorioRecente } from '@/features/repertoire/ler-repertorio';
import { comAsDaLixeira } from '@/features/repertoire/pastas/pastas';
import type { MemberResources } from '@/session/member-watcher';

type Lugar = { resources: MemberResources; ministerioId: string };

/** Whether a stored folder is what was sent. The server may hide the entries of songs in the trash. */
function mesmaPasta(
  { musicas }: Pick<Repertorio, 'musicas'>,
  guardada: Pasta,
  enviada: PastaParaSalvar,
): boolean {
  const visiveis = new Set(musicas.map(({ id }) => id));
  const conteudo = ({ nome, descricao, itens }: PastaParaSalvar) =>
    JSON.stringify([
      nome,
      descricao ?? null,
      itens.flatMap(({ musicaId, versaoId = null }) =>
        visiveis.has(musicaId) ? [[musicaId, versaoId]] : [],
      ),
    ]);
  return conteudo(guardada) === conteudo(enviada);
}

async function lerPasta(
  { resources, ministerioId }: Lugar,
  id: string,
  ler: typeof lerRepertorioAgora = lerRepertorioAgora,
) {
  const { pastas, musicas } = await ler(resources, ministerioId);
  return { pasta: pastas.find((pasta) => pasta.id === id), musicas };
}

/** `envios`: of the form that the folder is typed into. */
export function criacaoDaPasta(
  lugar: Lugar,
  nova: PastaParaSalvar,
  envios?: EnviosDoFormulario<Pasta>,
): Escrita<Pasta> {
  const { resources, ministerioId } = lugar;
  const { api, cache, scope } = resources;
  let lido: Pick<Repertorio, 'musicas'> = { musicas: [] };
  const escrita = criarConferindo({
    scope,
    pedido: ['pasta', ministerioId, nova],
    criar: () => criarPasta(api, ministerioId, nova),
    listar: async () => {
      const repertorio = await lerRepertorioAgora(resources, ministerioId);
      lido = repertorio;
      return repertorio.pastas;
    },
    igual: (outra) => mesmaPasta(lido, outra, nova),
    formulario: envios && {
      envios,
      corrigir: async (enviada) => {
        const { nome, descricao } = nova;
        await mudarPasta(lugar, enviada.id, () => ({ nome, descricao }));
        return { ...enviada, nome, descricao: descricao ?? undefined };
      },
    },
    conhecidos: cache.getQueryData<Repertorio>(louvorKeys.repertorio(scope, ministerioId))?.pastas,
  });
  return {
    ...escrita,
    gravar: async () => {
      const pasta = await escrita.gravar();
      cacheDoRepertorio.pasta(resources, ministerioId, pasta);
      return pasta;
    },
  };
}

/** What a change has sent, to find out later whether it has arrived. */
export type EnvioDaPasta = { antes?: Pasta; depois?: PastaParaSalvar };

type ModoDeMudar = {
  /** Only the songs' order changes, perhaps many times in a row. */
  soOrdem?: boolean;
  envio?: EnvioDaPasta;
};

/** The folder as it was before a change that failed, where the change has arrived all the same. */
export async function procurarMudanca(
  lugar: Lugar,
  id: string,
  { antes, depois }: EnvioDaPasta,
): Promise<Pasta | undefined> {
  const lida = await lerPasta(lugar, id);
  return lida.pasta && depois && mesmaPasta(lida, lida.pasta, depois) ? antes : undefined;
}

export type MudancaDaPasta = (pasta: Pasta, musicas: readonly Musica[]) => Partial<PastaParaSalvar>;

/**
 * Changes a folder, and gives it as it was before. Folders are sent back whole, so each change, an
 * undo too, is made to what stands on the server at that moment: the songs that another leader has
 * put in or moved since stay as they are.
 */
export async function mudarPasta(
  lugar: Lugar,
  id: string,
  mudanca: MudancaDaPasta,
  { soOrdem = false, envio = {} }: ModoDeMudar = {},
): Promise<Pasta> {
  const { resources, ministerioId } = lugar;
  const ler = soOrdem ? lerRepertorioRecente : lerRepertorioAgora;
  const { pasta: antes, musicas } = await lerPasta(lugar, id, ler);
  if (!antes) throw new ApiError(404, 'Esta pasta não existe mais.');
  const depois: PastaParaSalvar = { ...antes, ...mudanca(antes, musicas) };
  Object.assign(envio, { antes, depois });
  await gravarConferindo(
    async () => {
      const salva = await salvarPasta(resources.api, ministerioId, id, depois);
      cacheDoRepertorio.pasta(resources, ministerioId, salva);
    },
    () => procurarMudanca(lugar, id, envio),
  );
  return antes;
}

/** Whether a deletion that failed has arrived all the same. */
export const pastaSumiu = async (lugar: Lugar, id: string): Promise<boolean> =>
  !(await lerPasta(lugar, id)).pasta;

/** Deletes a folder for good, and gives it as it last stood. */
export async function apagarPasta(lugar: Lugar, conhecida: Pasta): Promise<Pasta> {
  const { resources, ministerioId } = lugar;
  const { id } = conhecida;
  const { pasta, musicas } = await lerPasta(lugar, id);
  // Gone already: an earlier try may have arrived, its answer not.
  if (!pasta) return conhecida;
  await gravarConferindo(
    () => excluirPasta(resources.api, ministerioId, id),
    () => pastaSumiu(lugar, id),
  );
  cacheDoRepertorio.semPasta(resources, ministerioId, id);
  return { ...pasta, itens: comAsDaLixeira(pasta.itens, conhecida.itens, musicas) };
}
