/*
 * Serves the money side of a ministry's actions: listing and editing them, signing people up, and
 * entering contributions and expenses. Each handler first checks the right to the ministry's
 * finances, directly or through acaoDo, before it reads a body or writes. No total is written to
 * an action here: money goes into the ministry's book as entries tagged with acao_id, and the
 * figures are worked out from those entries on each read. The action record keeps its terms and
 * the plans of its participants.
 */
import { randomUUID } from 'node:crypto';
import { type Context, Hono } from 'hono';
import { z } from 'zod/v4';
import { fichaNa, resumoDaAcao } from '@/local-church/acoes';
import { categoria, centavos, comprovanteEm, pagamento } from '@/local-church/api/dinheiro';
import {
  dia,
  type Env,
  lerCorpo,
  mes,
  ministerioCom,
  recusar,
  texto,
} from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { parcelasPorPagamento, somaDo } from '@/local-church/financas';
import {
  doMaisNovo,
  extrato,
  lancar,
  linhaDoLancamento,
  livroDo,
  nomeDe,
  pessoasDo,
} from '@/local-church/livro';
import { por } from '@/local-church/ordem';
import type { Acao, Plano } from '@/local-church/registros/financeiro';

/**
 * Instalments and first month come together or not at all: 12 instalments without a month are
 * refused, and so is a month without instalments. Goal, price and instalments are accepted in
 * either mode, because dadosDa later drops the ones the mode has no use for.
 */
const Dados = z
  .object({
    nome: texto('Dê um nome à ação.', 80),
    descricao: z.string().trim().max(400, 'Use até 400 caracteres na descrição.').optional(),
    data: dia.optional(),
    modo: z.enum(['inscricao', 'arrecadacao']),
    meta_centavos: centavos.optional(),
    valor_por_participante_centavos: centavos.optional(),
    parcelas: z
      .int()
      .min(2, 'Escolha de 2 a 36 parcelas.')
      .max(36, 'Escolha de 2 a 36 parcelas.')
      .optional(),
    primeira_parcela: mes.optional(),
    encerrada: z.boolean(),
  })
  .refine(
    (dados) => !dados.parcelas === !dados.primeira_parcela,
    'Escolha o mês da primeira parcela.',
  );

/**
 * All three are optional. A field left out becomes null in planoDe, and for the value that means
 * the person owes the action's own price.
 */
const plano = {
  valor_centavos: centavos.optional(),
  parcela_centavos: centavos.optional(),
  primeira_parcela: mes.optional(),
};
const UmPlano = z.object(plano);
const Participantes = z.object({
  participantes: z.array(z.object({ pessoa_id: z.string(), ...plano })),
});

/**
 * A contribution carries no description, since the entry takes the action's name. An expense has
 * to bring its own, along with a category.
 */
const Contribuicao = z.object({ pessoa_id: z.string('Escolha a pessoa.'), ...pagamento });
const Gasto = z.object({ ...pagamento, categoria, descricao: texto('Escreva o que foi.', 140) });

/** Nobody pays off one action for longer. */
const MAXIMO_DE_MESES = 120;

/** The events and campaigns that have money of their own. */
export function rotasDasAcoes(church: Church) {
  // The right to the finances is checked before the action is looked up. An action of another
  // ministry gets the same 404 as one that doesn't exist, so an id can't be used through the wrong
  // ministry's address.
  function acaoDo(c: Context<Env>): Acao {
    const { id } = ministerioCom(church, c, 'financeiro');
    const acao = church.acoes.get(c.req.param('acao') ?? '');
    return acao?.ministerio_id === id ? acao : recusar(404, 'Esta ação não existe mais.');
  }

  // Only contributions and expenses go through this check. Terms and participants can still change
  // while an action is closed, and that is also how it is reopened: a PUT with encerrada false.
  function aberta(acao: Acao): Acao {
    return acao.encerrada
      ? recusar(409, 'Esta ação está encerrada. Reabra para lançar de novo.')
      : acao;
  }

  /** Goal and price exclude each other, so what doesn't belong to the mode is not kept. */
  const dadosDa = (dados: z.infer<typeof Dados>) => {
    // Every field is present in the result, with null for what is absent or zero, so an edit
    // overwrites the old terms and doesn't leave leftovers. In an arrecadacao, a price of 5000
    // sent along is stored as null.
    const inscricao = dados.modo === 'inscricao';
    return {
      nome: dados.nome,
      descricao: dados.descricao || null,
      data: dados.data ?? null,
      modo: dados.modo,
      meta_centavos: (!inscricao && dados.meta_centavos) || null,
      valor_por_participante_centavos: (inscricao && dados.valor_por_participante_centavos) || null,
      parcelas: (inscricao && dados.parcelas) || null,
      primeira_parcela: (inscricao && dados.primeira_parcela) || null,
      encerrada: dados.encerrada,
    };
  };

  // Builds the plan that is stored for one person, and refuses one that would take too long to
  // pay. It doesn't check whether the person belongs to the action; the callers do that.
  function planoDe(acao: Acao, pessoa_id: string, pedido: z.infer<typeof UmPlano>): Plano {
    const novo = {
      pessoa_id,
      valor_centavos: pedido.valor_centavos ?? null,
      parcela_centavos: pedido.parcela_centavos ?? null,
      primeira_parcela: pedido.primeira_parcela ?? null,
    };
    // The person's own value wins over the action's price, even when it is 0, because ?? only
    // falls through on null.
    const deve = novo.valor_centavos ?? acao.valor_por_participante_centavos ?? 0;
    // Compares by multiplying, so there is no division or rounding. A debt of 130000 at 1000 a
    // month is refused, since 120 months cover only 120000; at 1100 they cover 132000 and it
    // passes. Without an own instalment the debt is compared with 120 times itself, which never
    // refuses.
    return deve > (novo.parcela_centavos ?? deve) * MAXIMO_DE_MESES
      ? recusar(422, `Com esta parcela seriam mais de ${MAXIMO_DE_MESES} meses.`)
      : novo;
  }

  // Narrows the ministry's book to one action. Reversals have to carry the acao_id too if they are
  // to count here.
  const livroDa = (acao: Acao) =>
    livroDo(church, acao.ministerio_id).filter(({ acao_id }) => acao_id === acao.id);

  return new Hono<Env>()
    .get('/', (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      // Read once and shared by all the summaries. This is the whole ministry's book, while the
      // other routes pass one narrowed to the action, so resumoDaAcao has to cope with both.
      const livro = livroDo(church, id);
      return c.json(
        church.acoes
          .rows()
          .filter(({ ministerio_id }) => ministerio_id === id)
          .map((acao) => resumoDaAcao(church, acao, livro)),
      );
    })

    .get('/:acao', (c) => {
      const acao = acaoDo(c);
      const livro = livroDa(acao);
      // Entries without a person, such as expenses, give an empty array that flatMap drops. The
      // set then keeps each person once, however many entries they have.
      const quem = new Set(livro.flatMap(({ pessoa_id }) => pessoa_id ?? []));
      return c.json({
        ...resumoDaAcao(church, acao, livro),
        lista_de_participantes: acao.participantes
          .map((plano) => {
            // The instalments are taken out of the record so they can go out under
            // lista_de_parcelas. The payment count skips both a reversed payment and its reversal,
            // so a payment that was undone counts as none.
            const { parcelas, ...ficha } = fichaNa(church, acao, plano, livro);
            return {
              ...ficha,
              pessoa_id: plano.pessoa_id,
              nome: nomeDe(church, plano.pessoa_id),
              pagamentos: livro.filter(
                (l) => l.pessoa_id === plano.pessoa_id && !l.estorno_de && !l.estornado_por,
              ).length,
              lista_de_parcelas: parcelas,
              valor_proprio: ficha.deve_centavos !== (acao.valor_por_participante_centavos ?? 0),
              parcela_propria_centavos: plano.parcela_centavos,
              primeira_parcela_propria: plano.primeira_parcela,
            };
          })
          .sort(por(({ nome }) => nome)),
        contribuintes: [...quem]
          .map((pessoa_id) => ({
            pessoa_id,
            nome: nomeDe(church, pessoa_id),
            total_centavos: somaDo(
              'entrada',
              livro.filter((l) => l.pessoa_id === pessoa_id),
            ),
          }))
          .filter(({ total_centavos }) => total_centavos > 0)
          .sort((a, b) => b.total_centavos - a.total_centavos),
        lancamentos: extrato(church, livro),
        zarovav: pessoasDo(church, acao.ministerio_id).map(({ pessoa_id, nome }) => ({
          pessoa_id,
          nome,
        })),
      });
    })

    .get('/:acao/pessoas/:pessoa', (c) => {
      const acao = acaoDo(c);
      const pessoa_id = c.req.param('pessoa');
      // Looked up among all people, not just the participants, because somebody may have
      // contributed without having a plan in the action.
      if (!church.pessoas.get(pessoa_id)) recusar(404, 'Esta pessoa não foi encontrada.');
      const dela = livroDa(acao).filter((l) => l.pessoa_id === pessoa_id);
      // Reversals are left out of the list, but reversed payments stay in it and are marked below.
      // The total paid is still summed over dela, which has both.
      const pagamentos = dela.filter(({ estorno_de }) => !estorno_de);
      const proprio = acao.participantes.find(
        (participante) => participante.pessoa_id === pessoa_id,
      );
      // Undefined for somebody who isn't a participant. Spreading it then adds nothing, and the
      // zeros written before it in the answer stand; for a participant the record's own figures
      // replace them.
      const ficha = proprio && fichaNa(church, acao, proprio, dela);
      const parcelasDo = parcelasPorPagamento(ficha?.parcelas, pagamentos);
      return c.json({
        pessoa_id,
        nome: nomeDe(church, pessoa_id),
        participa: proprio !== undefined,
        valor_proprio_centavos: proprio?.valor_centavos,
        parcela_propria_centavos: proprio?.parcela_centavos,
        primeira_parcela_propria: proprio?.primeira_parcela,
        pago_centavos: somaDo('entrada', dela),
        falta_centavos: 0,
        em_aberto_centavos: 0,
        ...ficha,
        pagamentos: doMaisNovo(pagamentos).map((pagamento) => {
          const linha = linhaDoLancamento(church, pagamento);
          // A payment that wasn't reversed looks up the empty id, finds no entry and goes out as
          // not reversed.
          const estorno = church.lancamentos.get(pagamento.estornado_por ?? '');
          return {
            ...linha,
            estornado: estorno !== undefined,
            motivo_do_estorno: estorno?.motivo,
            parcelas: parcelasDo.get(pagamento.id) ?? [],
          };
        }),
      });
    })

    .post('/', async (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const dados = dadosDa(await lerCorpo(c, Dados, 422));
      // A new action starts without participants and without entries, hence the empty book for its
      // summary. People are added afterwards through the participants route.
      const nova = { ...dados, id: randomUUID(), ministerio_id: id, participantes: [] };
      return c.json(resumoDaAcao(church, church.acoes.put(nova), []));
    })

    .put('/:acao', async (c) => {
      const acao = acaoDo(c);
      const dados = dadosDa(await lerCorpo(c, Dados, 422));
      // The mode decides which terms are kept and who may contribute, so switching it would leave
      // plans and entries that were made under the other rules.
      if (dados.modo !== acao.modo) recusar(409, 'O modo não muda depois de criada a ação.');
      church.acoes.change(acao.id, dados);
      return c.body(null, 204);
    })

    .put('/:acao/participantes', async (c) => {
      const acao = acaoDo(c);
      const { participantes } = await lerCorpo(c, Participantes, 422);
      if (acao.modo !== 'inscricao') recusar(409, 'Uma arrecadação não tem participantes.');
      // The map holds one plan per person: if somebody is sent twice, the last plan wins. A single
      // plan that planoDe refuses stops the whole request before anything is written.
      const escolhidos = new Map(
        participantes.map(({ pessoa_id, ...pedido }) => [
          pessoa_id,
          planoDe(acao, pessoa_id, pedido),
        ]),
      );
      // Current participants count as known even if they have since left the ministry. Otherwise
      // the list could no longer be saved with them in it.
      const conhecidos = [...pessoasDo(church, acao.ministerio_id), ...acao.participantes].map(
        ({ pessoa_id }) => pessoa_id,
      );
      if ([...escolhidos.keys()].some((id) => !conhecidos.includes(id))) {
        recusar(422, 'Uma das pessoas não está no ministério.');
      }
      const livro = livroDa(acao);
      // Looks for somebody who is in the stored list, missing from the new one, and has paid.
      // Removing them would leave their money in the action without a plan to count it against.
      const pagou = acao.participantes.find(
        (plano) =>
          !escolhidos.has(plano.pessoa_id) && fichaNa(church, acao, plano, livro).pago_centavos > 0,
      );
      if (pagou) {
        recusar(409, `${nomeDe(church, pagou.pessoa_id)} já pagou e não pode sair da ação.`);
      }
      // Replaces the whole list. A person sent without their own value or instalment loses the one
      // they had.
      church.acoes.change(acao.id, { participantes: [...escolhidos.values()] });
      return c.body(null, 204);
    })

    .put('/:acao/participantes/:pessoa', async (c) => {
      const acao = acaoDo(c);
      const pessoa_id = c.req.param('pessoa');
      const novo = planoDe(acao, pessoa_id, await lerCorpo(c, UmPlano, 422));
      if (!acao.participantes.some((plano) => plano.pessoa_id === pessoa_id)) {
        recusar(404, 'Esta pessoa não participa mais da ação.');
      }
      // Swaps one plan in place and leaves the order and the other plans as they were.
      church.acoes.change(acao.id, {
        participantes: acao.participantes.map((plano) =>
          plano.pessoa_id === pessoa_id ? novo : plano,
        ),
      });
      return c.body(null, 204);
    })

    .post('/:acao/contribuicoes', async (c) => {
      const acao = aberta(acaoDo(c));
      const { pessoa_id, ...pago } = await lerCorpo(c, Contribuicao, 422);
      // In an inscricao only participants can pay, while an arrecadacao takes contributions from
      // anybody in the ministry.
      const podem =
        acao.modo === 'inscricao' ? acao.participantes : pessoasDo(church, acao.ministerio_id);
      if (!podem.some((pessoa) => pessoa.pessoa_id === pessoa_id)) {
        recusar(422, 'Esta pessoa não participa desta ação.');
      }
      // The fixed fields come after the spread, so they win over what was sent. The entry names
      // two people: pessoa_id is who paid, criado_por is who recorded it.
      const lancamento = lancar(church, {
        ...pago,
        comprovante: comprovanteEm(church, pago.comprovante),
        ministerio_id: acao.ministerio_id,
        tipo: 'entrada',
        origem: 'acao',
        acao_id: acao.id,
        pessoa_id,
        descricao: acao.nome,
        criado_por: c.get('perfil').pessoa_id,
      });
      return c.json(linhaDoLancamento(church, lancamento));
    })

    .post('/:acao/gastos', async (c) => {
      const acao = aberta(acaoDo(c));
      const gasto = await lerCorpo(c, Gasto, 422);
      // No pessoa_id is set, so an expense never shows up among the contributors or in a person's
      // payments.
      const lancamento = lancar(church, {
        ...gasto,
        comprovante: comprovanteEm(church, gasto.comprovante),
        ministerio_id: acao.ministerio_id,
        tipo: 'saida',
        origem: 'acao',
        acao_id: acao.id,
        criado_por: c.get('perfil').pessoa_id,
      });
      return c.json(linhaDoLancamento(church, lancamento));
    });
}
