/*
 * Computes a ministry's financial statement for a range of days straight from its ledger, and
 * stores one when the range is closed. The ledger is cut twice: up to the last day for the
 * balances, then down to the range for the totals. Closing runs the same computation and saves the
 * result under a fresh random id, so two closings of one range stand side by side.
 */
import { randomUUID } from 'node:crypto';
import { resumoDaAcao } from '@/local-church/acoes';
import type { Church } from '@/local-church/church';
import { precoDo, saldoDe, somaDo, somasPor } from '@/local-church/financas';
import { extrato, livroDo, mesAtual, nomeDe } from '@/local-church/livro';
import { pessoasNaMensalidade } from '@/local-church/mensalidades';
import type { PrestacaoGuardada } from '@/local-church/registros/financeiro';
import type { Ministerio } from '@/local-church/registros/ministerios';

type Periodo = { de: string; ate: string };

/** A ministry's accountability for some days, with the figures of now. */
export function prestacaoDe(church: Church, ministerio: Ministerio, { de, ate }: Periodo) {
  // Days compare as text, so de and ate need the same year-first form as data. Both end days
  // count.
  const ateOFim = livroDo(church, ministerio.id).filter(({ data }) => data <= ate);
  const doPeriodo = ateOFim.filter(({ data }) => data >= de);
  const lancados = doPeriodo.filter(({ estorno_de }) => !estorno_de);
  const saldoFim = saldoDe(ateOFim);

  // A null acao_id gives a null name; an id with no action behind it gives an undefined one.
  const comAcao = ({ acao_id, centavos }: { acao_id: string | null; centavos: number }) => ({
    acao_id,
    acao_nome: acao_id && church.acoes.get(acao_id)?.nome,
    centavos,
  });
  const mensalidade = church.mensalidades.get(ministerio.id);
  // The earlier of the range's last month and the present one. A range up to 2026-12-31, read in
  // March 2026, gives 2026-03; year-month text sorts in order of time.
  const mesDeReferencia = [ate.slice(0, 7), mesAtual(church)].sort()[0] ?? '';
  const vinculos = church.vinculos.rows().filter((v) => v.ministerio_id === ministerio.id);

  // The opening balance is worked backwards: with 500 at the end and a net 200 within the range,
  // it was 300. The action summaries get ateOFim, so they also see entries from before the range.
  return {
    ministerio_id: ministerio.id,
    ministerio_nome: ministerio.nome,
    de,
    ate,
    saldo_inicio_centavos: saldoFim - saldoDe(doPeriodo),
    entradas_centavos: somaDo('entrada', doPeriodo),
    saidas_centavos: somaDo('saida', doPeriodo),
    saldo_fim_centavos: saldoFim,
    entradas_por_origem: somasPor('entrada', doPeriodo, ({ origem }) => origem).map(
      ({ chave, ...soma }) => ({ origem: chave, ...comAcao(soma) }),
    ),
    saidas_por_categoria: somasPor('saida', doPeriodo, (l) => l.categoria ?? 'outros').map(
      ({ chave, ...soma }) => ({ categoria: chave, ...comAcao(soma) }),
    ),
    mensalidade: mensalidade && {
      ligada: mensalidade.ligada,
      valor_atual_centavos: precoDo(mesDeReferencia, mensalidade),
      mes_de_referencia: mesDeReferencia,
      ...pessoasNaMensalidade(church, ministerio.id, mesDeReferencia).resumo,
      recebido_no_periodo_centavos: somaDo(
        'entrada',
        doPeriodo.filter(({ origem }) => origem === 'mensalidade'),
      ),
    },
    lancamentos: lancados.length,
    estornos: doPeriodo.length - lancados.length,
    com_comprovante: lancados.filter(({ comprovante }) => comprovante).length,
    extrato: extrato(church, doPeriodo),
    acoes: church.acoes
      .rows()
      .filter(({ id }) => doPeriodo.some(({ acao_id }) => acao_id === id))
      .map((acao) => resumoDaAcao(church, acao, ateOFim)),
    lideranca: vinculos.filter((v) => v.lidera).map((v) => nomeDe(church, v.pessoa_id)),
    tesouraria: vinculos.filter((v) => v.tesoureiro).map((v) => nomeDe(church, v.pessoa_id)),
    gerado_em: church.now().toISOString(),
  };
}

type Fechamento = Periodo & Pick<PrestacaoGuardada, 'rotulo' | 'criado_por'>;

/** Keeps the figures of now for good. Closing again leaves the earlier version as it is. */
export const fecharPrestacao = (
  church: Church,
  ministerio: Ministerio,
  { de, ate, rotulo, criado_por }: Fechamento,
) =>
  church.prestacoes.put({
    id: randomUUID(),
    ministerio_id: ministerio.id,
    rotulo,
    de,
    ate,
    criado_por,
    criado_em: church.now().toISOString(),
    retrato: prestacaoDe(church, ministerio, { de, ate }),
  });
