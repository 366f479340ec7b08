import { hashKey } from '@tanstack/react-query';
import { type Autor, criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, escritaDeMudanca, gravarConferindo } from '@/core/data/escrita';
import { meuNome } from '@/core/data/eu';
import { churchHour } from '@/core/domain/church-time';
import { horaCurta } from '@/core/domain/datas';
import {
  anexarComprovante,
  apagarExcecao,
  contribuirNaAcao,
  criarAcao,
  criarExcecao,
  dadosDaAcao,
  editarAcao,
  estornar,
  gastarNaAcao,
  gerarPrestacao,
  lancar,
  pagarMensalidade,
} from '@/features/finance/dados/gravacoes';
import {
  carregarCaixa,
  carregarMensalidades,
  detalheDaAcao,
  fichaNaAcao,
  listarAcoes,
  mensalidadeDaPessoa,
  prestacoesGuardadas,
} from '@/features/finance/dados/leituras';
import { anulado } from '@/features/finance/regras/lancamentos';
import type {
  DadosDaAcao,
  Excecao,
  Lancamento,
  NovaContribuicao,
  NovaExcecao,
  NovoGasto,
  NovoLancamento,
  NovoPagamento,
  PagamentoDaMensalidade,
  PagamentoNaAcao,
  PeriodoDaPrestacao,
  PrestacaoGuardada,
  ResumoDaAcao,
} from '@/features/finance/tipos';
import type { MemberResources } from '@/session/member-watcher';

/*
 * Money is booked once, also where the answer is lost: what was sent is looked for in the books before it
 * is sent again, and once the line is back. Each form makes its `envios` when it opens, with the list that
 * the screen shows then, and hands what it writes to the screen's `useAcaoConferida`:
 *
 *     folha.abrir({ envios: novosEnvios(lancamentosVistos(resources, ministerioId)) })
 *     escrever(acao, escritaDoLancamento(resources, ministerioId, novo, envios), () => 'Lançado.')
 */

type Recursos = Pick<MemberResources, 'api' | 'scope'>;

const MOTIVO_DA_CORRECAO = 'Corrigido ao lançar';

/** An entry of the cash book, as any of the lists has it. */
type NoLivro = Pick<Lancamento, 'id' | 'data'>;

const lerLivro = async ({ api }: Recursos, ministerioId: string, data: string) =>
  (await carregarCaixa(api, ministerioId, data.slice(0, 7))).lancamentos;

const lerLancamento = async (recursos: Recursos, ministerioId: string, { id, data }: NoLivro) =>
  (await lerLivro(recursos, ministerioId, data)).find((lancamento) => lancamento.id === id);

/** Is done also where somebody else has reversed it before: the money is back either way. */
export const escritaDoEstorno = (
  recursos: Recursos,
  ministerioId: string,
  lancamento: NoLivro,
  motivo: string,
): Escrita<unknown> =>
  escritaDeMudanca<unknown>(
    () => estornar(recursos.api, ministerioId, lancamento.id, motivo),
    async () => (await lerLancamento(recursos, ministerioId, lancamento))?.estornadoPor,
  );

const comprovanteDe = async (recursos: Recursos, ministerioId: string, lancamento: NoLivro) =>
  (await lerLancamento(recursos, ministerioId, lancamento))?.comprovante ?? '';

async function gravarComprovante(
  recursos: Recursos,
  ministerioId: string,
  lancamento: NoLivro,
  comprovante: string,
): Promise<void> {
  await gravarConferindo(
    () => anexarComprovante(recursos.api, ministerioId, lancamento.id, comprovante),
    async () => (await comprovanteDe(recursos, ministerioId, lancamento)) === comprovante,
  );
}

/**
 * Another receipt for an entry. Gives the way back, which leaves alone what somebody else has attached
 * since, and says so.
 */
export function escritaDoComprovante(
  recursos: Recursos,
  ministerioId: string,
  lancamento: Pick<Lancamento, 'id' | 'data' | 'comprovante'>,
  novo: string,
): Escrita<() => Promise<string | undefined>> {
  let antes = lancamento.comprovante ?? '';
  const atual = () => comprovanteDe(recursos, ministerioId, lancamento);
  const desfazer = async () => {
    const agora = await atual();
    if (agora !== novo && agora !== antes) {
      return 'Outra pessoa trocou o comprovante depois. Ficou o dela.';
    }
    await gravarComprovante(recursos, ministerioId, lancamento, antes);
  };
  return {
    gravar: async () => {
      // Somebody may have attached one that the screen doesn't show yet.
      antes = await atual().catch(() => antes);
      await gravarComprovante(recursos, ministerioId, lancamento, novo);
      return desfazer;
    },
    procurar: async () => ((await atual()) === novo ? desfazer : undefined),
    encerrar: () => {},
  };
}

/** The books know who has booked an entry, and when, also where its own list doesn't say. */
const autorNoLivro = async (
  recursos: Recursos,
  ministerioId: string,
  lancamento: NoLivro & { criadoPorNome?: string; criadoEm?: string },
): Promise<Autor> => {
  const { criadoPorNome: quem, criadoEm: quando } = lancamento.criadoPorNome
    ? lancamento
    : ((await lerLancamento(recursos, ministerioId, lancamento)) ?? lancamento);
  return { quem, quando };
};

function jaLancado({ quem, quando }: Autor) {
  const hora = quando && horaCurta(churchHour(quando));
  const feito = [quem && `feito por ${quem}`, hora && `às ${hora}`].filter(Boolean).join(' ');
  return {
    texto: `Já há um lançamento igual${feito && `, ${feito}`}. Lançar outro?`,
    confirmar: 'Lançar outro',
  };
}

/**
 * What the forms that book money share. An entry can't be changed: whoever corrects one after a lost
 * answer has the earlier one reversed. Its receipt can be.
 */
const noFormulario = <
  T extends NoLivro & { comprovante?: string; criadoPorNome?: string; criadoEm?: string },
>(
  recursos: Recursos,
  ministerioId: string,
  envios: EnviosDoFormulario<T>,
  comprovante: string | undefined,
) => ({
  scope: recursos.scope,
  formulario: {
    envios,
    anular: (enviado: T) =>
      escritaDoEstorno(recursos, ministerioId, enviado, MOTIVO_DA_CORRECAO).gravar(),
  },
  autoria: {
    de: (enviado: T) => autorNoLivro(recursos, ministerioId, enviado),
    eu: () => meuNome(recursos.api),
    perguntar: jaLancado,
  },
  completar: async (enviado: T) => {
    if ((enviado.comprovante ?? '') === (comprovante ?? '')) return;
    await gravarComprovante(recursos, ministerioId, enviado, comprovante ?? '');
  },
});

type Pago = Pick<NovaContribuicao, 'valorCentavos' | 'data' | 'forma'>;

const mesmoPagamento = (um: Omit<Pago, 'forma'> & { forma: string }, novo: Pago) =>
  um.valorCentavos === novo.valorCentavos && um.data === novo.data && um.forma === novo.forma;

const mesmoLancamento = (um: Lancamento, novo: NovoLancamento) =>
  !anulado(um) &&
  um.tipo === novo.tipo &&
  mesmoPagamento(um, novo) &&
  um.categoria === novo.categoria &&
  um.descricao === novo.descricao;

export function escritaDoLancamento(
  recursos: Recursos,
  ministerioId: string,
  { comprovante, ...novo }: NovoLancamento,
  envios: EnviosDoFormulario<Lancamento>,
): Escrita<Lancamento> {
  return criarConferindo({
    ...noFormulario(recursos, ministerioId, envios, comprovante),
    pedido: [ministerioId, 'lancamento', novo],
    criar: () => lancar(recursos.api, ministerioId, { ...novo, comprovante }),
    listar: () => lerLivro(recursos, ministerioId, novo.data),
    lista: novo.data.slice(0, 7),
    igual: (lancamento) => mesmoLancamento(lancamento, novo),
  });
}

/** `envios`: made with the payments that the person's card shows. */
export function escritaDaMensalidade(
  recursos: Recursos,
  ministerioId: string,
  { comprovante, ...novo }: NovoPagamento,
  envios: EnviosDoFormulario<PagamentoDaMensalidade>,
): Escrita<unknown> {
  const { api } = recursos;
  const { pessoaId, meses } = novo;
  const [primeiro = ''] = meses;
  const ultimo = meses.at(-1) ?? '';
  return criarConferindo({
    ...noFormulario(recursos, ministerioId, envios, comprovante),
    pedido: [ministerioId, 'mensalidade', novo],
    criar: () => pagarMensalidade(api, ministerioId, { ...novo, comprovante }),
    listar: async () =>
      (await mensalidadeDaPessoa(api, ministerioId, pessoaId, primeiro, ultimo)).pagamentos,
    lista: pessoaId,
    igual: (pago) =>
      !pago.estornado &&
      mesmoPagamento(pago, novo) &&
      // A surplus may have gone on to later months.
      pago.meses.every(({ mes }) => meses.includes(mes) || mes > ultimo),
  });
}

/** `envios`: made with the payments that the person's card in the action shows. */
export function escritaDaContribuicao(
  recursos: Recursos,
  ministerioId: string,
  acaoId: string,
  { comprovante, ...nova }: NovaContribuicao,
  envios: EnviosDoFormulario<PagamentoNaAcao>,
): Escrita<unknown> {
  const { api } = recursos;
  const { pessoaId } = nova;
  return criarConferindo({
    ...noFormulario(recursos, ministerioId, envios, comprovante),
    pedido: [ministerioId, 'contribuicao', acaoId, nova],
    criar: () => contribuirNaAcao(api, ministerioId, acaoId, { ...nova, comprovante }),
    listar: async () => (await fichaNaAcao(api, ministerioId, acaoId, pessoaId)).pagamentos,
    lista: pessoaId,
    igual: (pago) => pago.tipo === 'entrada' && !pago.estornado && mesmoPagamento(pago, nova),
  });
}

/** `envios`: made with the entries that the action's page shows. */
export function escritaDoGasto(
  recursos: Recursos,
  ministerioId: string,
  acaoId: string,
  { comprovante, ...novo }: NovoGasto,
  envios: EnviosDoFormulario<Lancamento>,
): Escrita<unknown> {
  const { api } = recursos;
  return criarConferindo({
    ...noFormulario(recursos, ministerioId, envios, comprovante),
    pedido: [ministerioId, 'gasto', acaoId, novo],
    criar: () => gastarNaAcao(api, ministerioId, acaoId, { ...novo, comprovante }),
    listar: async () => (await detalheDaAcao(api, ministerioId, acaoId)).lancamentos,
    igual: (lancamento) => mesmoLancamento(lancamento, { ...novo, tipo: 'saida' }),
  });
}

const valoresDa = (acao: DadosDaAcao) => [
  acao.modo === 'arrecadacao' ? acao.metaCentavos : undefined,
  acao.valorPorParticipanteCentavos,
  acao.parcelas,
  acao.primeiraParcela,
];

/** Gives the action, to be opened. */
export function escritaDaAcao(
  { api, scope }: Recursos,
  ministerioId: string,
  dados: DadosDaAcao,
  envios: EnviosDoFormulario<ResumoDaAcao>,
): Escrita<ResumoDaAcao> {
  return criarConferindo({
    scope,
    pedido: [ministerioId, 'acao', dados],
    criar: () => criarAcao(api, ministerioId, dados),
    listar: () => listarAcoes(api, ministerioId),
    igual: (acao) =>
      acao.nome === dados.nome &&
      acao.modo === dados.modo &&
      hashKey(valoresDa(acao)) === hashKey(valoresDa(dados)),
    completar: async (enviada) => {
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
          return criarAcao(api, ministerioId, dados);
        }
        await editarAcao(api, ministerioId, enviada.id, dados);
        return { ...enviada, ...dados, encerrada: dados.encerrada ?? false };
      },
    },
  });
}

const lerExcecoes = async ({ api }: Pick<Recursos, 'api'>, ministerioId: string, deMes: string) =>
  (await carregarMensalidades(api, ministerioId, deMes.slice(0, 4))).excecoes;

/** `envios`: made with the exceptions that the screen shows. Gives the exception, to be undone. */
export function escritaDaExcecao(
  recursos: Recursos,
  ministerioId: string,
  nova: NovaExcecao,
  envios: EnviosDoFormulario<Excecao>,
): Escrita<Excecao | undefined> {
  const { api, scope } = recursos;
  return criarConferindo({
    scope,
    pedido: [ministerioId, 'excecao', nova],
    criar: () => criarExcecao(api, ministerioId, nova),
    listar: () => lerExcecoes(recursos, ministerioId, nova.deMes),
    igual: ({ pessoaId, tipo, valorCentavos, deMes, ateMes }) =>
      hashKey([{ pessoaId, tipo, valorCentavos, deMes, ateMes }]) === hashKey([nova]),
    formulario: {
      envios,
      anular: ({ id }) => apagarExcecao(api, ministerioId, id),
    },
  });
}

/** Is done also where somebody else has taken it away before. */
export const escritaDeTirarExcecao = (
  recursos: Pick<Recursos, 'api'>,
  ministerioId: string,
  { id, deMes }: Excecao,
): Escrita<true> =>
  escritaDeMudanca<true>(
    async () => {
      await apagarExcecao(recursos.api, ministerioId, id);
      return true;
    },
    async () =>
      (await lerExcecoes(recursos, ministerioId, deMes)).every((excecao) => excecao.id !== id),
  );

/** `envios`: made with the closed versions that the screen shows: closing again is another version. */
export function escritaDaPrestacao(
  { api, scope }: Recursos,
  ministerioId: string,
  periodo: PeriodoDaPrestacao,
  envios: EnviosDoFormulario<PrestacaoGuardada>,
): Escrita<unknown> {
  const { de, ate } = periodo;
  return criarConferindo({
    scope,
    pedido: [ministerioId, 'prestacao', de, ate],
    criar: () => gerarPrestacao(api, ministerioId, periodo),
    listar: () => prestacoesGuardadas(api, ministerioId),
    igual: (guardada) => guardada.de === de && guardada.ate === ate,
    formulario: { envios },
  });
}
