/*
 * Prepares the writes on a ministry's templates, each of which can be undone; nothing is sent
 * before `gravar` is called. A change goes through `mudanca`, which gets the means to read, merge,
 * save and compare. Creating, cloning and deleting share `criacao` and `existe`: what was created
 * is undone by a deletion, and what was deleted by a creation. No tries are remembered here, so
 * the caller has to pass the same `Edicao` or `EnviosDoFormulario` again when it repeats a save.
 */
import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import type { Escrita } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import {
  type Coisa,
  comVolta,
  type Edicao,
  exclusao,
  existencia,
  type Feita,
  mudanca,
  novaEdicao,
  voltaCriando,
} from '@/core/data/mudanca';
import {
  excluirModeloDeRoteiro,
  fetchModelosDeRoteiro,
  type ModeloDeRoteiro,
  salvarModeloDeRoteiro,
} from '@/core/data/services';
import { juntarCampos, juntarListas } from '@/core/domain/juntar-mudancas';
import { copiarItens, MARCAS_DO_MOMENTO } from '@/features/services/roteiro';
import type { MemberResources } from '@/session/member-watcher';

/** How many letters a template's name may have. */
export const LIMITE_DO_NOME = 60;
/**
 * Eight characters, which leave 52 of the 60 to the name itself.
 */
const COPIA = ' (cópia)';

/** What a template is made of. */
export type RascunhoDoModelo = Omit<ModeloDeRoteiro, 'id'>;

/** Half an emoji is no text, and strict servers refuse it. */
const EMOJI_CORTADO = /[\ud800-\udbff\u200d]+$/;

/** Marked as a copy however long the name is, so that nobody takes one for the other. */
export const nomeDaCopia = (nome: string): string =>
  nome
    .slice(0, LIMITE_DO_NOME - COPIA.length)
    .replace(EMOJI_CORTADO, '')
    .trimEnd() + COPIA;

/**
 * Case and outer spaces don't count, so " culto" clashes with "Culto"; accents do.
 */
export function nomeEmUso(nome: string, nomes: readonly string[]): boolean {
  const procurado = nome.trim().toLowerCase();
  return nomes.some((outro) => outro.trim().toLowerCase() === procurado);
}

/** The same moments under ids of their own are the same. */
const iguais = (a: RascunhoDoModelo, b: RascunhoDoModelo) => emTexto(a) === emTexto(b);
/**
 * `JSON.stringify` leaves out keys that are undefined, so ids don't count, but the order of the
 * moments does. The text also tells one request from another in `criacao`.
 */
const emTexto = ({ nome, itens }: RascunhoDoModelo) =>
  JSON.stringify([nome, itens.map((item) => ({ ...item, id: undefined }))]);

/** What leaders do with their ministry's templates. */
export function modelosDe({ api, cache, scope }: MemberResources, ministerioId: string) {
  const listar = () => fetchModelosDeRoteiro(api, ministerioId);
  // Undefined if it is gone, which `existe` needs to know; `lerUm` makes an error of it instead.
  const achar = async (id: string) => (await listar()).find((modelo) => modelo.id === id);
  /** As it stands now, which may be otherwise than on this phone. */
  const lerUm = async (id: string) => {
    const modelo = await achar(id);
    if (!modelo) throw new ApiError(404, 'Este modelo não existe mais.');
    return modelo;
  };

  const mudar = (edicao: Edicao<ModeloDeRoteiro>, minha: ModeloDeRoteiro) => {
    const naIgreja: Coisa<ModeloDeRoteiro> = {
      ler: () => lerUm(minha.id),
      gravar: (fica) => salvarModeloDeRoteiro(api, ministerioId, fica),
      // Moments are merged as a list, so that one added by another leader meanwhile isn't
      // overwritten.
      juntar: (mudancas) =>
        juntarCampos(mudancas, { itens: (itens) => juntarListas(itens, MARCAS_DO_MOMENTO) }),
      igual: iguais,
    };
    return mudanca(naIgreja, edicao, minha);
  };

  // `motivo` is part of the request, so a new template and a copy with the same contents are still
  // two requests.
  const criacao = (
    motivo: string,
    rascunho: RascunhoDoModelo,
    envios?: EnviosDoFormulario<ModeloDeRoteiro>,
  ) =>
    criarConferindo({
      scope,
      pedido: ['modelo-de-roteiro', ministerioId, motivo, emTexto(rascunho)],
      criar: () => salvarModeloDeRoteiro(api, ministerioId, rascunho),
      listar,
      igual: (modelo) => iguais(modelo, rascunho),
      formulario: envios && {
        envios,
        // For a template that the form has already sent: it is changed to the present draft under
        // its own id, and no second one is made.
        corrigir: async (enviado) =>
          (await mudar(novaEdicao(enviado), { ...enviado, ...rascunho }).gravar()).agora,
      },
      conhecidos: cache.getQueryData<ModeloDeRoteiro[]>(louvorKeys.modelos(scope, ministerioId)),
    });

  const existe = ({ id }: ModeloDeRoteiro) =>
    existencia<ModeloDeRoteiro>({
      ler: () => achar(id),
      apagar: () => excluirModeloDeRoteiro(api, ministerioId, id),
      // Without its id it comes back as a new template; the old id stays only in `motivo`.
      devolver: ({ id: _, ...antigo }) => voltaCriando(criacao(`no lugar de ${id}`, antigo)),
    });

  return {
    mudar,
    criar: (rascunho: RascunhoDoModelo, envios?: EnviosDoFormulario<ModeloDeRoteiro>) =>
      comVolta(criacao('novo', rascunho, envios), existe),
    // What is to be written is known only once the original has been read, so the creation is made
    // inside `gravar`. Before that, `procurar` and `encerrar` have nothing to ask and give
    // undefined.
    clonar({ id }: ModeloDeRoteiro): Escrita<Feita<ModeloDeRoteiro>> {
      let copia: Escrita<Feita<ModeloDeRoteiro>> | undefined;
      return {
        gravar: async () => {
          const { nome, itens } = await lerUm(id);
          const igual = { nome: nomeDaCopia(nome), itens: copiarItens(itens) };
          copia = comVolta(criacao(`cópia de ${id}`, igual), existe);
          return copia.gravar();
        },
        procurar: async () => copia?.procurar(),
        encerrar: () => copia?.encerrar?.(),
      };
    },
    apagar: (modelo: ModeloDeRoteiro) => exclusao(existe(modelo), modelo),
  };
}
