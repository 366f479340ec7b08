/*
 * Works out who in a ministry owes dues in a month. `cobrancaDe` gathers the facts about one
 * person, `situacaoDa` judges them, and `pessoasNaMensalidade` does this for the whole ministry
 * and adds up the totals. Nothing is stored here.
 */
import type { Church } from '@/local-church/church';
import { type Cobranca, excecaoDo, situacaoDa } from '@/local-church/financas';
import { mesAtual, pessoasDo } from '@/local-church/livro';

/** What a person's dues depend on, as of a month. */
export function cobrancaDe(
  church: Church,
  ministerioId: string,
  { pessoa_id, desde }: { pessoa_id: string; desde: string },
  mes = mesAtual(church),
): Cobranca {
  // Both ids must match, since a person can belong to several ministries. It is generic to fit
  // exceptions as well as cash entries.
  const daPessoa = <T extends { ministerio_id: string; pessoa_id: string | null }>(linha: T) =>
    linha.ministerio_id === ministerioId && linha.pessoa_id === pessoa_id;
  return {
    mensalidade: church.mensalidades.get(ministerioId),
    entrou: desde.slice(0, 7),
    excecoes: church.excecoes.rows().filter(daPessoa),
    pagamentos: church.lancamentos.rows().filter((l) => l.cobertura && daPessoa(l)),
    mesAtual: mes,
  };
}

/** How the ministry's people stand in a month: who is in arrears first, then by name. */
export function pessoasNaMensalidade(church: Church, ministerioId: string, mes = mesAtual(church)) {
  const pessoas = pessoasDo(church, ministerioId).map((pessoa) => {
    const cobranca = cobrancaDe(church, ministerioId, pessoa, mes);
    return {
      pessoa,
      cobranca,
      situacao: situacaoDa(cobranca),
      excecao: excecaoDo(mes, cobranca.excecoes),
    };
  });
  const deve = ({ situacao }: (typeof pessoas)[number]) => situacao.meses_em_atraso.length > 0;
  // `pessoasDo` has sorted by name and `filter` keeps the order, so each half stays sorted.
  const emAtraso = pessoas.filter(deve);
  const semAtraso = pessoas.filter((pessoa) => !deve(pessoa));
  // Counted only among those who owe nothing, so the three counts add up to everybody: an exempt
  // person with older months unpaid is in `em_atraso`.
  const isentos = semAtraso.filter(({ excecao }) => excecao?.tipo === 'isento').length;
  return {
    pessoas: [...emAtraso, ...semAtraso],
    resumo: {
      em_dia: semAtraso.length - isentos,
      em_atraso: emAtraso.length,
      isentos,
      em_atraso_centavos: emAtraso.reduce((soma, p) => soma + p.situacao.em_atraso_centavos, 0),
    },
  };
}
