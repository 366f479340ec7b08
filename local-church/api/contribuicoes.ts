/*
 * Answers in one request what a member owes and has given to a ministry, and whom to pay. The book
 * is read once and handed on to the steps that need it, so the sums for the acoes and the list of
 * payments rest on the same entries. The chosen year narrows the monthly fee and the payments, but
 * not the acoes. Having a vinculo decides whether there is a fee and which acoes are open to give
 * to; earlier payments are shown without one.
 */
import { Hono } from 'hono';
import { fichaNa, resumoDaAcao } from '@/local-church/acoes';
import { anoPedido } from '@/local-church/api/dinheiro';
import { type Env, ministerioCom } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { creditoDo, mesesDa, precoDo, situacaoDa, somaDo } from '@/local-church/financas';
import { doMaisNovo, livroDo, mesAtual, nomeDe } from '@/local-church/livro';
import { cobrancaDe } from '@/local-church/mensalidades';
import type { Acao, Lancamento } from '@/local-church/registros/financeiro';
import type { Vinculo } from '@/local-church/registros/ministerios';
import { mesesEntre } from '@/local-church/tempo';

/** What one member gives to a ministry. */
export function rotasDasContribuicoes(church: Church) {
  // Undefined when the ministry has no fee switched on, and the key then drops out of the JSON.
  // The current month and price do not follow ano; the twelve months and the credit do.
  function mensalidadeDe({ ministerio_id, pessoa_id, desde }: Vinculo, ano: string) {
    const cobranca = cobrancaDe(church, ministerio_id, { pessoa_id, desde });
    if (!cobranca.mensalidade?.ligada) return undefined;
    return {
      ano,
      mes_atual: cobranca.mesAtual,
      valor_atual_centavos: precoDo(cobranca.mesAtual, cobranca.mensalidade),
      meses: mesesDa(cobranca, mesesEntre(`${ano}-01`, `${ano}-12`)),
      ...situacaoDa(cobranca),
      credito_centavos: creditoDo(ano, cobranca.pagamentos),
    };
  }

  function acaoPara(pessoa_id: string, acao: Acao, livro: readonly Lancamento[]) {
    const { id, nome, modo, encerrada, data, meta_centavos, arrecadado_centavos } = resumoDaAcao(
      church,
      acao,
      livro,
    );
    const proprio = acao.participantes.find((plano) => plano.pessoa_id === pessoa_id);
    // The zero for what is open holds for somebody who takes no part. For a participant fichaNa is
    // spread last, so its values replace those of the same name. The percentage is rounded, 4500
    // of 10000 giving 45, and is left out when the goal is missing or zero, which also avoids
    // dividing by zero.
    return {
      id,
      nome,
      modo,
      encerrada,
      data,
      meta_centavos,
      arrecadado_centavos,
      porcento: meta_centavos ? Math.round((arrecadado_centavos / meta_centavos) * 100) : undefined,
      participa: proprio !== undefined,
      pago_centavos: somaDo(
        'entrada',
        livro.filter((l) => l.acao_id === id && l.pessoa_id === pessoa_id),
      ),
      em_aberto_centavos: 0,
      ...(proprio && fichaNa(church, acao, proprio, livro)),
    };
  }

  return new Hono<Env>().get('/minhas', (c) => {
    const { id } = ministerioCom(church, c, 'area_do_membro');
    const { pessoa_id } = c.get('perfil');
    // The default year is the front of the current month: '2024-05' gives '2024'.
    const ano = anoPedido(c, mesAtual(church).slice(0, 4));
    const livro = livroDo(church, id);
    const vinculos = church.vinculos.rows().filter((v) => v.ministerio_id === id);
    const vinculo = vinculos.find((v) => v.pessoa_id === pessoa_id);
    const mensalidade = vinculo && mensalidadeDe(vinculo, ano);
    // The reversing entries are left out, but a payment that was reversed stays and is marked
    // estornado in the answer.
    const pagamentos = livro.filter((l) => l.pessoa_id === pessoa_id && !l.estorno_de);
    const acoes = church.acoes
      .rows()
      .filter(({ ministerio_id }) => ministerio_id === id)
      .map((acao) => acaoPara(pessoa_id, acao, livro))
      .filter(({ modo, encerrada, participa, pago_centavos }) => {
        // Anybody linked to the ministry may give to an open 'arrecadacao', even without being on
        // its list of participants.
        const podeDar = vinculo && modo === 'arrecadacao' && !encerrada;
        return participa || podeDar || pago_centavos > 0;
      });
    const tesouraria = vinculos.filter((v) => v.tesoureiro);
    // The leaders are named only when the ministry has no treasurer.
    const recebem = tesouraria.length ? tesouraria : vinculos.filter((v) => v.lidera);
    // tem_algo looks at the payments before they are cut to the year, so it can be true while the
    // list for that year is empty.
    return c.json({
      // The same in every year: one year without anything must not hide the others.
      tem_algo: mensalidade !== undefined || acoes.length > 0 || pagamentos.length > 0,
      mensalidade,
      acoes,
      pagamentos: doMaisNovo(pagamentos)
        .filter(({ data }) => data.startsWith(ano))
        .map(({ data, valor_centavos, descricao, estornado_por }) => ({
          data,
          valor_centavos,
          descricao,
          estornado: estornado_por !== null,
        })),
      a_quem_pagar: recebem.map((v) => nomeDe(church, v.pessoa_id)),
    });
  });
}
