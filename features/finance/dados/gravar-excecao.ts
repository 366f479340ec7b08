/*
 * Creates and deletes exceptions of a ministry, both as writes that can be undone. For a creation,
 * criarConferindo gets the request, the list to look in and the test for an equal one, and
 * comVolta then pairs the result with naIgreja. A deletion starts from that same naIgreja, so both
 * directions find, remove and recreate an exception alike.
 */
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { comVolta, exclusao, existencia } from '@/core/data/mudanca';
import { mesmo } from '@/core/domain/juntar-mudancas';
import { envelhecer, lerAqui, mensalidadesOptions } from '@/features/finance/dados/leituras';
import { apagarExcecao, criarExcecao } from '@/features/finance/dados/requisicoes';
import type { Excecao, NovaExcecao } from '@/features/finance/registros';
import type { MemberResources } from '@/session/member-watcher';

type Recursos = Pick<MemberResources, 'api' | 'cache' | 'scope'>;

/**
 * Drops the id and whatever else a stored exception carries, so it can be compared with what a
 * form says and posted again.
 */
const oQueDiz = ({ pessoaId, tipo, valorCentavos, deMes, ateMes }: NovaExcecao): NovaExcecao => ({
  pessoaId,
  tipo,
  valorCentavos,
  deMes,
  ateMes,
});

const lerExcecoes = async (
  recursos: Recursos,
  ministerioId: string,
  { deMes }: NovaExcecao,
  depois?: boolean,
) => {
  const { api, scope } = recursos;
  // The list is read for the year in which the exception starts: deMes '2027-03' gives '2027'.
  const opcoes = mensalidadesOptions(api, scope, ministerioId, deMes.slice(0, 4));
  return (await lerAqui(recursos, opcoes, depois)).excecoes;
};

/** Brought back, it has another id. */
const naIgreja = (recursos: Recursos, ministerioId: string, excecao: Excecao) =>
  existencia<Excecao>({
    ler: async () => {
      const todas = await lerExcecoes(recursos, ministerioId, excecao);
      // The id wins. Content is compared when no id matches, as after a deletion that was undone.
      return (
        todas.find(({ id }) => id === excecao.id) ??
        todas.find((outra) => mesmo(oQueDiz(outra), oQueDiz(excecao)))
      );
    },
    apagar: ({ id }) => apagarExcecao(recursos.api, ministerioId, id),
    trazer: (fica) => criarExcecao(recursos.api, ministerioId, oQueDiz(fica)),
    conteudo: oQueDiz,
  });

/** `envios`: made with the exceptions that the screen shows. */
export const escritaDaExcecao = (
  recursos: Recursos,
  ministerioId: string,
  nova: NovaExcecao,
  envios: EnviosDoFormulario<Excecao>,
) =>
  comVolta(
    criarConferindo<Excecao>({
      scope: recursos.scope,
      pedido: [ministerioId, 'excecao', nova],
      // Some good replies are empty.
      criar: async () =>
        (await criarExcecao(recursos.api, ministerioId, nova)) ?? { ...nova, id: '' },
      listar: (respondida) => lerExcecoes(recursos, ministerioId, nova, respondida),
      igual: (excecao) => mesmo(oQueDiz(excecao), oQueDiz(nova)),
      formulario: {
        envios,
        anular: async ({ id }) => {
          await apagarExcecao(recursos.api, ministerioId, id);
          await envelhecer(recursos, ministerioId);
        },
      },
    }),
    (criada) => naIgreja(recursos, ministerioId, criada),
  );

export const escritaDeTirarExcecao = (recursos: Recursos, ministerioId: string, excecao: Excecao) =>
  exclusao(naIgreja(recursos, ministerioId, excecao), excecao);
