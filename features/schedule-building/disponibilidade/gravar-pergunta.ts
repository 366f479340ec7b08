/*
 * Builds the write that asks a team about a month and the deletion that takes the question back.
 * criarConferindo is given the means to post, list, compare and annul, so that a send whose reply
 * was lost can be settled against what the church holds. The result carries the number of people
 * asked and, unless the church answered that the question was there already, a volta that undoes
 * it. The checks before a deletion and the searches after a write all read the month through
 * lerMes.
 */
import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import { dando, type Escrita } from '@/core/data/escrita';
import { exclusao, existencia, VOLTOU, type Volta } from '@/core/data/mudanca';
import {
  type DisponibilidadeDoMes,
  desfazerPedidoDeDisponibilidade,
  disponibilidadeOptions,
  type PedidoDaEquipe,
  type Pergunta,
  type PerguntaFeita,
  pedirDisponibilidade,
} from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import type { MemberResources } from '@/session/member-watcher';

const lerMes = (
  { api, cache, scope }: MemberResources,
  ministerioId: string,
  mes: string,
): Promise<DisponibilidadeDoMes> =>
  readNow(cache, disponibilidadeOptions(api, scope, ministerioId, mes));

/** Whoever takes the question back takes these with it. */
async function jaTemRespostas(
  resources: MemberResources,
  ministerioId: string,
  { id, mes }: PedidoDaEquipe,
): Promise<boolean> {
  const { pedido, respostas } = await lerMes(resources, ministerioId, mes);
  // The id is compared too: if another question has taken the place of this one, the answers in
  // the month are not about it.
  return pedido?.id === id && respostas.length > 0;
}

/** Takes the question back, with all answers to it. */
export const exclusaoDaPergunta = (
  resources: MemberResources,
  ministerioId: string,
  feita: PedidoDaEquipe,
) =>
  exclusao(
    existencia({
      ler: async () => {
        const { pedido } = await lerMes(resources, ministerioId, feita.mes);
        // Another question in the same month counts as this one being gone; a test for mere
        // presence would take a colleague's new question for a failed deletion.
        return pedido?.id === feita.id ? pedido : undefined;
      },
      apagar: ({ id }) => desfazerPedidoDeDisponibilidade(resources.api, ministerioId, id),
    }),
    feita,
  );

const JA_COMECOU = 'A equipe já começou a responder. Confirme se quer mesmo desfazer o pedido.';

type PerguntaAEnviar = {
  pergunta: Pergunta;
  /** The month as the form shows it. */
  doMes: Pick<DisponibilidadeDoMes, 'pedido' | 'equipe'>;
  /**
   * Has to be the same object at each press for the same month, or the earlier send is forgotten.
   */
  envios: EnviosDoFormulario<PedidoDaEquipe>;
  /** It was to be taken back, and somebody has answered meanwhile. */
  aoJaTerRespostas: (pedidoId: string) => void;
};

/** Asks the team about a month: once, whatever becomes of the reply. */
export function perguntaAEquipe(
  resources: MemberResources,
  ministerioId: string,
  { pergunta, doMes, envios, aoJaTerRespostas }: PerguntaAEnviar,
): Escrita<PerguntaFeita & { volta?: Volta }> {
  const { mes, respostasAte, recado = '' } = pergunta;
  // The count to show when the question is found by re-reading, since a stored question carries
  // none; a reply to the post replaces it.
  let pessoas = doMes.equipe.length;
  /** The team has been asked in the same words, which the form suggests to every leader. */
  let jaPerguntada = false;
  const criacao = criarConferindo({
    scope: resources.scope,
    pedido: ['disponibilidade', ministerioId, pergunta],
    criar: async () => {
      const feita = await pedirDisponibilidade(resources.api, ministerioId, pergunta).catch(
        (erro) => {
          // The conflict is only noted here. The error goes on, so that criarConferindo still sees
          // a failed post and can look for the question in the month.
          jaPerguntada = erro instanceof ApiError && erro.status === 409;
          throw erro;
        },
      );
      pessoas = feita.pessoas;
      return feita.pedido;
    },
    listar: async () => {
      const { pedido } = await lerMes(resources, ministerioId, mes);
      return pedido ? [pedido] : [];
    },
    // A missing message gets the same default on both sides, so a question sent without one
    // matches a stored one without one.
    igual: (pedido) => pedido.respostasAte === respostasAte && (pedido.recado ?? '') === recado,
    conhecidos: doMes.pedido ? [doMes.pedido] : [],
    formulario: {
      envios,
      anular: async (anterior) => {
        // Has to come before the deletion, which takes the answers along. If one person has
        // answered, the throw leaves the earlier question in place; with no answers it goes and
        // the corrected one can follow.
        if (await jaTemRespostas(resources, ministerioId, anterior)) throw jaRespondem();
        await exclusaoDaPergunta(resources, ministerioId, anterior).gravar();
      },
    },
  });

  const voltaDe = (pedido: PedidoDaEquipe): Volta => {
    const saida = exclusaoDaPergunta(resources, ministerioId, pedido);
    return {
      gravar: async () => {
        // Asked at the moment of the undo, as answers may have come since the question was sent.
        // With answers nothing is deleted: the caller is told which question it is, and JA_COMECOU
        // is returned instead of VOLTOU.
        if (await jaTemRespostas(resources, ministerioId, pedido)) {
          aoJaTerRespostas(pedido.id);
          return JA_COMECOU;
        }
        await saida.gravar();
        return VOLTOU;
      },
      procurar: async () => (await saida.procurar()) && VOLTOU,
    };
  };
  // Both variables are read inside the callback, once the creation has given its pedido; read
  // earlier, they would still hold their starting values.
  return dando(criacao, (pedido) => ({
    pedido,
    pessoas,
    volta: jaPerguntada ? undefined : voltaDe(pedido),
  }));
}

/**
 * Thrown from anular and so outside the catch in criar: this 409 doesn't set jaPerguntada.
 */
const jaRespondem = () =>
  new ApiError(
    409,
    'A pergunta anterior chegou, e a equipe já está respondendo. Para mudar, desfaça o pedido antes.',
  );
