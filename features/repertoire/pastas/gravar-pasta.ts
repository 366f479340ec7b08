/*
 * Builds the writes for a folder: changing it, creating it and deleting it, the last with a way
 * back. Each one reads the ministry's repertoire through `pastasDe`, which also remembers the
 * songs of that reading so that folders can be compared by what is visible. Results are put into
 * the repertoire cache after the server has answered. Corrections of a sent form go through the
 * change, and a folder that returns from deletion goes through the creation.
 */
import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import type { Escrita } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import {
  type Coisa,
  type Edicao,
  exclusao,
  existencia,
  mudanca,
  novaEdicao,
  voltaCriando,
} from '@/core/data/mudanca';
import {
  criarPasta,
  excluirPasta,
  type Pasta,
  type PastaParaSalvar,
  pastaDoDto,
  type Repertorio,
  salvarPasta,
} from '@/core/data/repertoire';
import { juntarCampos, juntarListas, mesmo } from '@/core/domain/juntar-mudancas';
import { cacheDoRepertorio } from '@/features/repertoire/cache-do-repertorio';
import { lerRepertorioAgora, repertorioRecente } from '@/features/repertoire/ler-repertorio';
import { comAsDaLixeira, ITEM_DA_PASTA } from '@/features/repertoire/pastas/pastas';
import type { MemberResources } from '@/session/member-watcher';

type LugarDaPasta = { resources: MemberResources; ministerioId: string };

/** The ministry's folders, and which songs there are: the server may hide the entries of all others. */
function pastasDe({ resources, ministerioId }: LugarDaPasta) {
  // Replaced at each reading by `ler` or `recentes`. One of them must have run before `iguais` or
  // `musicas` is used: with an empty list every entry would be filtered out, and two folders with
  // the same name but different songs would look equal.
  let musicas: Repertorio['musicas'] = [];
  const pastasEm = (repertorio: Repertorio) => {
    musicas = repertorio.musicas;
    return repertorio.pastas;
  };
  // Leaves out entries whose song isn't in the last reading. With songs a and b known, a folder
  // sent as a, x, b and one answered as a, b both become a, b, so the hidden x doesn't count as a
  // difference.
  const visivel = ({ nome, descricao, itens }: PastaParaSalvar) => {
    const ids = new Set(musicas.map(({ id }) => id));
    return { nome, descricao, itens: itens.filter(({ musicaId }) => ids.has(musicaId)) };
  };
  return {
    ler: async () => pastasEm(await lerRepertorioAgora(resources, ministerioId)),
    recentes: () => {
      const repertorio = repertorioRecente(resources, ministerioId);
      return repertorio && pastasEm(repertorio);
    },
    musicas: () => musicas,
    iguais: (a: PastaParaSalvar, b: PastaParaSalvar) => mesmo(visivel(a), visivel(b)),
  };
}

type Mudanca = {
  /** Only the songs' order changes, perhaps many times in a row. */
  soOrdem?: boolean;
};

/** Folders are sent back whole, and other leaders put songs in and move them too. */
export function mudancaDaPasta(
  lugar: LugarDaPasta,
  edicao: Edicao<Pasta>,
  minha: Pasta,
  { soOrdem = false }: Mudanca = {},
) {
  const { resources, ministerioId } = lugar;
  const { ler, recentes, iguais } = pastasDe(lugar);
  const { id } = edicao.antes;
  // Found by the id from before the edit, so the lookup doesn't depend on what `minha` carries.
  const esta = (pastas: readonly Pasta[] | undefined) => pastas?.find((pasta) => pasta.id === id);
  const naIgreja: Coisa<Pasta> = {
    ler: async () => {
      const pasta = esta(await ler());
      // A folder deleted by someone else ends the change with a 404 here, before anything is
      // written.
      if (!pasta) throw new ApiError(404, 'Esta pasta não existe mais.');
      return pasta;
    },
    // Offers the recently read folder for changes of order, so that a quick run of moves needn't
    // start from a new reading each time. Other changes get undefined here.
    conhecida: () => (soOrdem ? esta(recentes()) : undefined),
    // The id goes as an argument of its own and is taken out of the body. The cache receives the
    // folder that `salvarPasta` gives back, not the one that was sent.
    gravar: async ({ id: _, ...pasta }) => {
      const salva = await salvarPasta(resources.api, ministerioId, id, pasta);
      cacheDoRepertorio.pasta(resources, ministerioId, salva);
    },
    // Entries are merged as a list, matched by song and version, so that another leader's
    // additions aren't overwritten by this whole-folder save.
    juntar: (mudancas) =>
      juntarCampos(mudancas, { itens: (itens) => juntarListas(itens, ITEM_DA_PASTA) }),
    igual: iguais,
  };
  return mudanca(naIgreja, edicao, minha);
}

/** `envios`: of the form that the folder is typed into. */
export function criacaoDaPasta(
  lugar: LugarDaPasta,
  nova: PastaParaSalvar,
  envios?: EnviosDoFormulario<Pasta>,
): Escrita<Pasta> {
  const { resources, ministerioId } = lugar;
  const { api, cache, scope } = resources;
  const { ler, iguais } = pastasDe(lugar);
  const escrita = criarConferindo({
    scope,
    pedido: ['pasta', ministerioId, nova],
    criar: () => criarPasta(api, ministerioId, nova),
    listar: ler,
    // `listar` is the same `ler` that notes the songs, so folders from that list are compared
    // against an up-to-date set.
    igual: (outra) => iguais(outra, nova),
    formulario: envios && {
      envios,
      // Brings a folder already sent from this form to what is typed now, by a change and not a
      // second creation. The name and description come from `nova`; the entries stay those of the
      // sent folder.
      corrigir: async (enviada) => {
        const corrigida = pastaDoDto.com(enviada, { ...nova, itens: enviada.itens });
        return (await mudancaDaPasta(lugar, novaEdicao(enviada), corrigida).gravar()).agora;
      },
    },
    conhecidos: cache.getQueryData<Repertorio>(louvorKeys.repertorio(scope, ministerioId))?.pastas,
  });
  return {
    ...escrita,
    // Must stand after the spread, which would otherwise put the plain `gravar` back and leave the
    // new folder out of the cache. If creating fails, the cache isn't touched.
    gravar: async () => {
      const pasta = await escrita.gravar();
      cacheDoRepertorio.pasta(resources, ministerioId, pasta);
      return pasta;
    },
  };
}

/** Folders have no trash: one that comes back is a new one, and `aoVoltar` is told which. */
export function exclusaoDaPasta(lugar: LugarDaPasta, pasta: Pasta, aoVoltar: (id: string) => void) {
  const { resources, ministerioId } = lugar;
  const { ler, musicas } = pastasDe(lugar);
  const registro = existencia<Pasta>({
    ler: async () => {
      // This wait has to finish before `musicas()` is called below, because the reading is what
      // fills that list. A folder that is gone gives undefined.
      const atual = (await ler()).find(({ id }) => id === pasta.id);
      return atual && { ...atual, itens: comAsDaLixeira(atual.itens, pasta.itens, musicas()) };
    },
    apagar: async () => {
      await excluirPasta(resources.api, ministerioId, pasta.id);
      cacheDoRepertorio.semPasta(resources, ministerioId, pasta.id);
    },
    // The old id is dropped, since the folder is created again and gets another. No `envios` are
    // passed: this creation doesn't come from a form.
    devolver: ({ id: _, ...antiga }) =>
      voltaCriando(criacaoDaPasta(lugar, antiga), ({ id }) => aoVoltar(id)),
  });
  return exclusao(registro, pasta);
}
