/*
 * Works out the money side of an action from its ledger entries, for one participant or for the
 * whole action. `resumoDaAcao` builds every participant's standing through `fichaNa` and adds
 * these up, so the totals and the single standings follow the same rules.
 */
import type { Church } from '@/local-church/church';
import { contaNa, somaDo } from '@/local-church/financas';
import { mesAtual } from '@/local-church/livro';
import type { Acao, Lancamento, Plano } from '@/local-church/registros/financeiro';

/** How a person stands in an action. */
export function fichaNa(
  church: Church,
  acao: Acao,
  plano: Plano,
  lancamentos: readonly Lancamento[],
) {
  // Both ids have to match: the same person may have paid into another action.
  const contribuicoes = lancamentos.filter(
    ({ acao_id, pessoa_id }) => acao_id === acao.id && pessoa_id === plano.pessoa_id,
  );
  return contaNa(acao, plano, contribuicoes, mesAtual(church));
}

/** An action on the wire, by the entries that are given. */
export function resumoDaAcao(church: Church, acao: Acao, lancamentos: readonly Lancamento[]) {
  // The ministry's id stays off the wire, and the list of participants goes out as a mere count.
  const { ministerio_id: _, participantes, ...dados } = acao;
  const daAcao = lancamentos.filter(({ acao_id }) => acao_id === acao.id);
  const fichas = participantes.map((plano) => fichaNa(church, acao, plano, daAcao));
  const soma = (centavos: (ficha: (typeof fichas)[number]) => number) =>
    fichas.reduce((ate, ficha) => ate + centavos(ficha), 0);
  const arrecadado = somaDo('entrada', daAcao);
  const gasto = somaDo('saida', daAcao);
  // An enrolment's goal is what its participants owe together; other modes keep their stored goal.
  // Without instalments the open amount is null, not 0. Entries of 5000 in and 1200 out leave a
  // balance of 3800, which may also fall below zero.
  return {
    ...dados,
    meta_centavos:
      acao.modo === 'inscricao' ? soma((ficha) => ficha.deve_centavos) : acao.meta_centavos,
    em_aberto_centavos: acao.parcelas ? soma((ficha) => ficha.em_aberto_centavos) : null,
    arrecadado_centavos: arrecadado,
    gasto_centavos: gasto,
    saldo_centavos: arrecadado - gasto,
    participantes: participantes.length,
  };
}
