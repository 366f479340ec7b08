import { hashKey } from '@tanstack/react-query';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { comparar } from '@/core/domain/comparar';
import { juntarCampos, juntarListas, type Mudancas, mesmo } from '@/core/domain/juntar-mudancas';
import { prepararEnvio, type Tentativas } from '@/core/domain/tentativas';
import type { ResultadoDaAcao } from '@/design/feedback/acao';
import {
  dadosDaAcao,
  definirParticipantes,
  editarAcao,
  editarParticipante,
  planoAtual,
} from '@/features/finance/dados/gravacoes';
import { detalheDaAcao, fichaNaAcao } from '@/features/finance/dados/leituras';
import type { DadosDaAcao, FichaNaAcao, PlanoDoParticipante } from '@/features/finance/tipos';
import type { MemberResources } from '@/session/member-watcher';

/*
 * What is changed of an action goes out whole, and several leaders look after one. So each write reads it
 * just before, changes only what this leader has changed, and its undo takes back no more than that.
 */

type Recursos = Pick<MemberResources, 'api'>;

/** A form or a button that changes something: how that was when it showed, and what it has sent since. */
export type Edicao<T> = { readonly antes: T; readonly enviadas: Tentativas<T> };

export const novaEdicao = <T>(antes: T): Edicao<T> => ({ antes, enviadas: [] });

type Registro<T> = {
  ler: () => Promise<T>;
  gravar: (tudo: T) => Promise<unknown>;
  juntar: (mudancas: Mudancas<T>) => T;
  igual?: (a: T, b: T) => boolean;
};

function escritaQueJunta<T>(
  { ler, gravar, juntar, igual = mesmo }: Registro<T>,
  { antes, enviadas }: Edicao<T>,
  minha: T,
  texto: string,
): Escrita<ResultadoDaAcao> {
  const gravarTudo = (tudo: T) =>
    gravarConferindo(
      () => gravar(tudo),
      async () => igual(await ler(), tudo),
    );

  function feito({ enviada, semMim }: (typeof enviadas)[number]): ResultadoDaAcao {
    const lerVolta = async () => {
      const agora = await ler();
      return { agora, volta: juntar({ antes: enviada, deles: semMim, minha: agora }) };
    };
    return {
      texto,
      desfazer: async () => {
        await gravarTudo((await lerVolta()).volta);
      },
      desfeito: async () => {
        const { agora, volta } = await lerVolta();
        return igual(agora, volta);
      },
    };
  }

  return {
    gravar: async () => {
      const deles = await ler();
      const envio = prepararEnvio({ antes, deles, minha }, enviadas, juntar);
      await gravarTudo(envio.enviada);
      return feito({ minha, ...envio });
    },
    procurar: async () => {
      const [ultima] = enviadas;
      return ultima && igual(await ler(), ultima.enviada) ? feito(ultima) : undefined;
    },
    encerrar: () => {},
  };
}

function juntarDados(mudancas: Mudancas<DadosDaAcao>): DadosDaAcao {
  const juntos = juntarCampos(mudancas);
  // Somebody else has ended the instalments, or begun them: they and their first month need each other.
  if (!juntos.parcelas === !juntos.primeiraParcela) return juntos;
  const { parcelas, primeiraParcela, valorPorParticipanteCentavos } = mudancas.minha;
  return { ...juntos, parcelas, primeiraParcela, valorPorParticipanteCentavos };
}

export const escritaDosDados = (
  { api }: Recursos,
  ministerioId: string,
  acaoId: string,
  edicao: Edicao<DadosDaAcao>,
  dados: DadosDaAcao,
  texto: string,
): Escrita<ResultadoDaAcao> =>
  escritaQueJunta(
    {
      ler: async () => dadosDaAcao(await detalheDaAcao(api, ministerioId, acaoId)),
      gravar: (tudo) => editarAcao(api, ministerioId, acaoId, tudo),
      juntar: juntarDados,
    },
    edicao,
    dados,
    texto,
  );

type Planos = readonly PlanoDoParticipante[];

const porPessoa = (planos: Planos) =>
  hashKey([[...planos].sort((a, b) => comparar(a.pessoaId, b.pessoaId))]);

export const escritaDosParticipantes = (
  { api }: Recursos,
  ministerioId: string,
  acaoId: string,
  edicao: Edicao<Planos>,
  planos: Planos,
): Escrita<ResultadoDaAcao> =>
  escritaQueJunta<Planos>(
    {
      ler: async () => planoAtual(await detalheDaAcao(api, ministerioId, acaoId)),
      gravar: (todos) => definirParticipantes(api, ministerioId, acaoId, todos),
      juntar: (mudancas) =>
        juntarListas(mudancas, { id: ({ pessoaId }) => pessoaId, juntar: juntarCampos }),
      // The church lists them in an order of its own.
      igual: (a, b) => porPessoa(a) === porPessoa(b),
    },
    edicao,
    planos,
    'Participantes salvos.',
  );

/** What one participant has agreed on; what is missing follows the action. */
export type PlanoProprio = Omit<PlanoDoParticipante, 'pessoaId'>;

export const planoProprioDe = (ficha: FichaNaAcao): PlanoProprio => ({
  valorCentavos: ficha.valorProprioCentavos,
  parcelaCentavos: ficha.parcelaPropriaCentavos,
  primeiraParcela: ficha.primeiraParcelaPropria,
});

export const escritaDoPlano = (
  { api }: Recursos,
  ministerioId: string,
  acaoId: string,
  { pessoaId, nome }: FichaNaAcao,
  edicao: Edicao<PlanoProprio>,
  plano: PlanoProprio,
): Escrita<ResultadoDaAcao> =>
  escritaQueJunta(
    {
      ler: async () => planoProprioDe(await fichaNaAcao(api, ministerioId, acaoId, pessoaId)),
      gravar: (tudo) => editarParticipante(api, ministerioId, acaoId, pessoaId, tudo),
      juntar: juntarCampos,
    },
    edicao,
    plano,
    `Plano de ${nome} salvo.`,
  );
