import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import {
  excluirModeloDeRoteiro,
  fetchModelosDeRoteiro,
  type ModeloDeRoteiro,
  salvarModeloDeRoteiro,
} from '@/core/data/services';
import { juntarCampos, juntarListas, type Mudancas } from '@/core/domain/juntar-mudancas';
import { prepararEnvio, type Tentativas } from '@/core/domain/tentativas';
import type { ResultadoDaAcao } from '@/design/feedback/acao';
import { copiarItens, MARCAS_DO_MOMENTO } from '@/features/services/roteiro';
import type { MemberResources } from '@/session/member-watcher';

/** How many letters a template's name may have. */
export const LIMITE_DO_NOME = 60;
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

export function nomeEmUso(nome: string, nomes: readonly string[]): boolean {
  const procurado = nome.trim().toLowerCase();
  return nomes.some((outro) => outro.trim().toLowerCase() === procurado);
}

/** The same moments under ids of their own are the same. */
const iguais = (a: RascunhoDoModelo, b: RascunhoDoModelo) => emTexto(a) === emTexto(b);
const emTexto = ({ nome, itens }: RascunhoDoModelo) =>
  JSON.stringify([nome, itens.map((item) => ({ ...item, id: undefined }))]);

const juntarModelos = (mudancas: Mudancas<RascunhoDoModelo>) =>
  juntarCampos(mudancas, { itens: (itens) => juntarListas(itens, MARCAS_DO_MOMENTO) });

/** What leaders do with their ministry's templates. Each gives the notice, with its undo. */
export function acoesDosModelos({ api, scope }: MemberResources, ministerioId: string) {
  const listar = () => fetchModelosDeRoteiro(api, ministerioId);

  /** As it stands now, which may be otherwise than on this phone. */
  async function lerAgora(id: string) {
    const modelos = await listar();
    const modelo = modelos.find((um) => um.id === id);
    if (!modelo) throw new ApiError(404, 'Este modelo não existe mais.');
    return { modelo, modelos };
  }

  const escritaNova = (
    motivo: string,
    rascunho: RascunhoDoModelo,
    conhecidos: readonly ModeloDeRoteiro[] | undefined,
    envios?: EnviosDoFormulario<ModeloDeRoteiro>,
  ): Escrita<ModeloDeRoteiro> =>
    criarConferindo({
      scope,
      pedido: ['modelo-de-roteiro', ministerioId, motivo, emTexto(rascunho)],
      criar: () => salvarModeloDeRoteiro(api, ministerioId, rascunho),
      listar,
      igual: (modelo) => iguais(modelo, rascunho),
      formulario: envios && {
        envios,
        corrigir: async (enviado) => (await trocar(enviado.id, enviado, rascunho)).novo,
      },
      conhecidos,
    });

  const excluir = async (id: string) => {
    await gravarConferindo(
      () => excluirModeloDeRoteiro(api, ministerioId, id),
      async () => (await listar()).every((modelo) => modelo.id !== id),
    );
  };

  /** Saves what has become of `antes`, together with what others have made of it meanwhile. */
  async function trocar(
    id: string,
    antes: RascunhoDoModelo,
    minha: RascunhoDoModelo,
    enviadas: Tentativas<RascunhoDoModelo> = [],
  ) {
    const { nome, itens } = (await lerAgora(id)).modelo;
    const { enviada, semMim } = prepararEnvio(
      { antes, deles: { nome, itens }, minha },
      enviadas,
      juntarModelos,
    );
    await gravarConferindo(
      () => salvarModeloDeRoteiro(api, ministerioId, { id, ...enviada }),
      async () => iguais((await lerAgora(id)).modelo, enviada),
    );
    return { novo: { id, ...enviada }, semMim };
  }

  /** `novo` as it was saved; `semMim`: as it would be without this save. */
  const mudado = (novo: ModeloDeRoteiro, semMim: RascunhoDoModelo): ResultadoDaAcao => {
    const voltas: Tentativas<RascunhoDoModelo> = [];
    return {
      texto: `${novo.nome} salvo.`,
      desfazer: async () => {
        await trocar(novo.id, novo, semMim, voltas);
      },
    };
  };

  /** `modelos`: the others, as they stood without it. */
  const apagado = (
    { id, nome, itens }: ModeloDeRoteiro,
    modelos: readonly ModeloDeRoteiro[],
  ): ResultadoDaAcao => ({
    texto: `${nome} apagado.`,
    desfazer: async () => {
      await escritaNova(`no lugar de ${id}`, { nome, itens }, modelos).gravar();
    },
  });

  return {
    criar: (
      rascunho: RascunhoDoModelo,
      conhecidos?: readonly ModeloDeRoteiro[],
      envios?: EnviosDoFormulario<ModeloDeRoteiro>,
    ) => escritaNova('novo', rascunho, conhecidos, envios),

    clonar(id: string): Escrita<ModeloDeRoteiro> {
      let copia: Escrita<ModeloDeRoteiro> | undefined;
      return {
        gravar: async () => {
          const { modelo, modelos } = await lerAgora(id);
          const igual = { nome: nomeDaCopia(modelo.nome), itens: copiarItens(modelo.itens) };
          copia = escritaNova(`cópia de ${id}`, igual, modelos);
          return copia.gravar();
        },
        procurar: async () => copia?.procurar(),
        encerrar: () => copia?.encerrar?.(),
      };
    },

    criado: ({ id, nome }: ModeloDeRoteiro): ResultadoDaAcao => ({
      texto: `${nome} criado.`,
      desfazer: () => excluir(id),
    }),

    /** `antes`: the template as the member began to change it; `enviadas`: what the form has sent since. */
    async mudar(
      antes: ModeloDeRoteiro,
      rascunho: RascunhoDoModelo,
      enviadas?: Tentativas<RascunhoDoModelo>,
    ): Promise<ResultadoDaAcao> {
      const { novo, semMim } = await trocar(antes.id, antes, rascunho, enviadas);
      return mudado(novo, semMim);
    },

    /** The same for a save that failed, if it has arrived after all. */
    async procurarMudado(
      { id }: ModeloDeRoteiro,
      rascunho: RascunhoDoModelo,
      [ultima]: Tentativas<RascunhoDoModelo> = [],
    ): Promise<ResultadoDaAcao | false> {
      if (ultima?.minha !== rascunho) return false;
      const { enviada, semMim } = ultima;
      return iguais((await lerAgora(id)).modelo, enviada) && mudado({ id, ...enviada }, semMim);
    },

    /** `antes`: the template as the member last saw it. */
    async apagar(antes: ModeloDeRoteiro): Promise<ResultadoDaAcao> {
      const modelos = await listar();
      const modelo = modelos.find(({ id }) => id === antes.id);
      // It may be gone since a try whose reply was lost, and the way back must not be.
      if (modelo) await excluir(antes.id);
      return apagado(modelo ?? antes, modelos);
    },

    /** The same for a deletion that failed, if it has arrived after all. */
    async procurarApagado(antes: ModeloDeRoteiro): Promise<ResultadoDaAcao | false> {
      const modelos = await listar();
      return modelos.every(({ id }) => id !== antes.id) && apagado(antes, modelos);
    },
  };
}
