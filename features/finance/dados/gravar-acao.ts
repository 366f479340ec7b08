/*
 * Builds the writes for an action that several leaders may edit at once: its data, its list of
 * participants and one person's plan. The three edits share one pattern: they describe how to read
 * the stored value, write it whole and join two people's changes, and hand that to `mudanca` with
 * the edit and the wanted value. Creating an action goes through `criarConferindo` instead, which
 * is told how to recognise, complete or correct one that was already sent.
 */
import { hashKey } from '@tanstack/react-query';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import type { Escrita } from '@/core/data/escrita';
import { type Coisa, type Edicao, mudanca } from '@/core/data/mudanca';
import { comparar } from '@/core/domain/comparar';
import { juntarCampos, juntarListas, type Mudancas } from '@/core/domain/juntar-mudancas';
import { detalheDaAcao, fichaNaAcao, listarAcoes } from '@/features/finance/dados/leituras';
import {
  criarAcao,
  dadosDaAcao,
  definirParticipantes,
  editarAcao,
  editarParticipante,
  planoAtual,
} from '@/features/finance/dados/requisicoes';
import type {
  DadosDaAcao,
  FichaNaAcao,
  PlanoDoParticipante,
  ResumoDaAcao,
} from '@/features/finance/registros';
import type { MemberResources } from '@/session/member-watcher';

/* What is changed of an action goes out whole, and several leaders look after one. */

type Recursos = Pick<MemberResources, 'api'>;

/**
 * What makes two actions of the same name and mode equal in money. The goal counts just for
 * 'arrecadacao'; in the other mode a stored goal would differ from the form's missing one and hide
 * a match.
 */
const valoresDa = (acao: DadosDaAcao) => [
  acao.modo === 'arrecadacao' ? acao.metaCentavos : undefined,
  acao.valorPorParticipanteCentavos,
  acao.parcelas,
  acao.primeiraParcela,
];

/** Gives the action, to be opened. */
export function escritaDaAcao(
  { api, scope }: Pick<MemberResources, 'api' | 'scope'>,
  ministerioId: string,
  dados: DadosDaAcao,
  envios: EnviosDoFormulario<ResumoDaAcao>,
): Escrita<ResumoDaAcao> {
  return criarConferindo({
    scope,
    pedido: [ministerioId, 'acao', dados],
    criar: () => criarAcao(api, ministerioId, dados),
    listar: () => listarAcoes(api, ministerioId),
    // Description, date and `encerrada` aren't compared, so an action that differs in those still
    // counts as the same one; `completar` then brings them up to date.
    igual: (acao) =>
      acao.nome === dados.nome &&
      acao.modo === dados.modo &&
      hashKey(valoresDa(acao)) === hashKey(valoresDa(dados)),
    completar: async (enviada) => {
      // `hashKey` ignores the order of the keys and drops undefined ones, so a missing description
      // and an undefined one are equal and cost no request.
      if (hashKey([dadosDaAcao(enviada)]) === hashKey([dadosDaAcao(dados)])) return;
      await editarAcao(api, ministerioId, enviada.id, dados);
    },
    formulario: {
      envios,
      corrigir: async (enviada) => {
        if (enviada.modo !== dados.modo) {
          // Neither its mode can be changed nor the action deleted: closed, it is in nobody's way.
          await editarAcao(api, ministerioId, enviada.id, {
            ...dadosDaAcao(enviada),
            encerrada: true,
          });
          // Created after the old one is closed: if closing fails, the error stops here and no
          // second action is made.
          return criarAcao(api, ministerioId, dados);
        }
        await editarAcao(api, ministerioId, enviada.id, dados);
        // `editarAcao` gives nothing back, so the result is put together: id and figures from the
        // stored action, the form's values on top, and the same default for `encerrada` as in the
        // body sent.
        return { ...enviada, ...dados, encerrada: dados.encerrada ?? false };
      },
    },
  });
}

function juntarDados(mudancas: Mudancas<DadosDaAcao>): DadosDaAcao {
  // Both there or both missing is fine. With `parcelas` 4 and no first month the two sides differ,
  // and the own form's pair is taken whole, together with the price per participant.
  const juntos = juntarCampos(mudancas);
  // Somebody else has ended the instalments, or begun them: they and their first month need each other.
  if (!juntos.parcelas === !juntos.primeiraParcela) return juntos;
  const { parcelas, primeiraParcela, valorPorParticipanteCentavos } = mudancas.minha;
  return { ...juntos, parcelas, primeiraParcela, valorPorParticipanteCentavos };
}

export function escritaDosDados(
  { api }: Recursos,
  ministerioId: string,
  acaoId: string,
  edicao: Edicao<DadosDaAcao>,
  dados: DadosDaAcao,
) {
  const naIgreja: Coisa<DadosDaAcao> = {
    // Cut down to what `editarAcao` takes, so that what is read, joined and written has one shape.
    ler: async () => dadosDaAcao(await detalheDaAcao(api, ministerioId, acaoId)),
    gravar: (fica) => editarAcao(api, ministerioId, acaoId, fica),
    juntar: juntarDados,
  };
  return mudanca(naIgreja, edicao, dados);
}

type Planos = readonly PlanoDoParticipante[];

/**
 * Sorts a copy, since `sort` works in place and the list belongs to the caller. The same plans in
 * another order give the same key.
 */
const porPessoa = (planos: Planos) =>
  hashKey([[...planos].sort((a, b) => comparar(a.pessoaId, b.pessoaId))]);

export function escritaDosParticipantes(
  { api }: Recursos,
  ministerioId: string,
  acaoId: string,
  edicao: Edicao<Planos>,
  planos: Planos,
) {
  const participantes: Coisa<Planos> = {
    ler: async () => planoAtual(await detalheDaAcao(api, ministerioId, acaoId)),
    gravar: (todos) => definirParticipantes(api, ministerioId, acaoId, todos),
    // People are matched by id, and where both sides have changed one person's plan, its fields
    // are joined one by one.
    juntar: (mudancas) =>
      juntarListas(mudancas, { id: ({ pessoaId }) => pessoaId, juntar: juntarCampos }),
    // The church lists them in an order of its own.
    igual: (quero, tem) => porPessoa(quero) === porPessoa(tem),
  };
  return mudanca(participantes, edicao, planos);
}

/** What one participant has agreed on; what is missing follows the action. */
type PlanoProprio = Omit<PlanoDoParticipante, 'pessoaId'>;

export const planoProprioDe = (ficha: FichaNaAcao): PlanoProprio => ({
  valorCentavos: ficha.valorProprioCentavos,
  parcelaCentavos: ficha.parcelaPropriaCentavos,
  primeiraParcela: ficha.primeiraParcelaPropria,
});

export function escritaDoPlano(
  { api }: Recursos,
  ministerioId: string,
  acaoId: string,
  { pessoaId }: Pick<FichaNaAcao, 'pessoaId'>,
  edicao: Edicao<PlanoProprio>,
  plano: PlanoProprio,
) {
  // Reads and writes this person alone, so the other participants' plans aren't sent along as they
  // would be with the whole list.
  const naIgreja: Coisa<PlanoProprio> = {
    ler: async () => planoProprioDe(await fichaNaAcao(api, ministerioId, acaoId, pessoaId)),
    gravar: (fica) => editarParticipante(api, ministerioId, acaoId, pessoaId, fica),
    juntar: juntarCampos,
  };
  return mudanca(naIgreja, edicao, plano);
}
