/*
 * Asks a team about a month and takes such a question back, reading the month again to settle what
 * a lost reply leaves open. perguntarAEquipe hands criarConferindo the means to post, list,
 * compare and annul, and runs the write at once. ehEsta decides there and in procurarPergunta
 * whether a stored question is the one meant. An earlier question is annulled through
 * desfazerPergunta, which pairs the deletion with procurarDesfeita as its check.
 */
import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import {
  type DisponibilidadeDoMes,
  desfazerPedidoDeDisponibilidade,
  disponibilidadeOptions,
  type PedidoDaEquipe,
  type Pergunta,
  pedirDisponibilidade,
} from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import type { MemberResources } from '@/session/member-watcher';

type Perguntada = { pedido: PedidoDaEquipe; pessoas: number };

const lerMes = (
  { api, cache, scope }: MemberResources,
  ministerioId: string,
  mes: string,
): Promise<DisponibilidadeDoMes> =>
  readNow(cache, disponibilidadeOptions(api, scope, ministerioId, mes));

/**
 * Takes the question first, so that the function it returns can serve as igual. The month isn't
 * compared: the stored question must come from a read of that same month.
 */
const ehEsta =
  ({ respostasAte, recado = '' }: Pergunta) =>
  (pedido: PedidoDaEquipe): boolean =>
    pedido.respostasAte === respostasAte && (pedido.recado ?? '') === recado;

/** The question, where a press whose reply was lost has sent it. */
export async function procurarPergunta(
  resources: MemberResources,
  ministerioId: string,
  pergunta: Pergunta,
): Promise<Perguntada | undefined> {
  const { pedido, equipe } = await lerMes(resources, ministerioId, pergunta.mes);
  // A stored question has no count of its own, so the team's present size is given. One with
  // another deadline or message yields undefined.
  return pedido && ehEsta(pergunta)(pedido) ? { pedido, pessoas: equipe.length } : undefined;
}

/** Whoever takes the question back takes these with it. */
export async function jaTemRespostas(
  resources: MemberResources,
  ministerioId: string,
  { id, mes }: PedidoDaEquipe,
): Promise<boolean> {
  const { pedido, respostas } = await lerMes(resources, ministerioId, mes);
  // Answers to a question with another id don't count, however many there are.
  return pedido?.id === id && respostas.length > 0;
}

/** Whether the team is no longer asked this question. */
export async function procurarDesfeita(
  resources: MemberResources,
  ministerioId: string,
  { id, mes }: PedidoDaEquipe,
): Promise<boolean> {
  // True when the month has no question left, and also when a different one has taken its place.
  return (await lerMes(resources, ministerioId, mes)).pedido?.id !== id;
}

/** Takes the question back, with all answers to it. */
export async function desfazerPergunta(
  resources: MemberResources,
  ministerioId: string,
  pedido: PedidoDaEquipe,
): Promise<void> {
  // Answers aren't looked at here. A caller who must not lose them has to ask jaTemRespostas
  // first, as anular does below.
  await gravarConferindo(
    () => desfazerPedidoDeDisponibilidade(resources.api, ministerioId, pedido.id),
    () => procurarDesfeita(resources, ministerioId, pedido),
  );
}

/** Asks the team about a month: once, whatever becomes of the reply. */
export async function perguntarAEquipe(
  resources: MemberResources,
  ministerioId: string,
  pergunta: Pergunta,
  { pedido: jaFeito, equipe }: Pick<DisponibilidadeDoMes, 'pedido' | 'equipe'>,
  envios: EnviosDoFormulario<PedidoDaEquipe>,
): Promise<Perguntada> {
  // Stands when the question turns up through listar; a reply to the post overwrites it with the
  // church's count.
  let pessoas = equipe.length;
  const pedido = await criarConferindo({
    scope: resources.scope,
    pedido: ['disponibilidade', ministerioId, pergunta.mes, pergunta.respostasAte, pergunta.recado],
    criar: async () => {
      const feito = await pedirDisponibilidade(resources.api, ministerioId, pergunta);
      pessoas = feito.pessoas;
      return feito.pedido;
    },
    listar: async () => {
      const agora = await lerMes(resources, ministerioId, pergunta.mes);
      return agora.pedido ? [agora.pedido] : [];
    },
    igual: ehEsta(pergunta),
    conhecidos: jaFeito ? [jaFeito] : [],
    formulario: {
      envios,
      anular: async (anterior) => {
        // The order matters, because the deletion removes the answers as well; the throw stops it
        // and keeps the earlier question.
        if (await jaTemRespostas(resources, ministerioId, anterior)) throw jaRespondem();
        await desfazerPergunta(resources, ministerioId, anterior);
      },
    },
  }).gravar();
  // Built after the await, when criar has had its chance to replace the count.
  return { pedido, pessoas };
}

/**
 * Declared below its use, which works because anular runs only after the module has loaded.
 */
const jaRespondem = () =>
  new ApiError(
    409,
    'A pergunta anterior chegou, e a equipe já está respondendo. Para mudar, desfaça o pedido antes.',
  );
