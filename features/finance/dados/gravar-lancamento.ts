import { hashKey } from '@tanstack/react-query';
import { type Autor, criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import type { Escrita } from '@/core/data/escrita';
import { meuNome } from '@/core/data/eu';
import { type Coisa, mudanca, novaEdicao } from '@/core/data/mudanca';
import { churchHour } from '@/core/domain/church-time';
import { horaCurta, mesDeHoje } from '@/core/domain/datas';
import { minhaOuDeles } from '@/core/domain/juntar-mudancas';
import {
  caixaOptions,
  carregarMensalidades,
  detalheDaAcaoOptions,
  envelhecer,
  fichaNaAcao,
  lerAqui,
  mensalidadeDaPessoa,
} from '@/features/finance/dados/leituras';
import {
  anexarComprovante,
  contribuirNaAcao,
  estornar,
  gastarNaAcao,
  lancar,
  pagarMensalidade,
} from '@/features/finance/dados/requisicoes';
import type {
  Lancamento,
  NovaContribuicao,
  NovoGasto,
  NovoLancamento,
  NovoPagamento,
  PagamentoDaMensalidade,
  PagamentoNaAcao,
} from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { anulado } from '@/features/finance/regras/lancamentos';
import type { MemberResources } from '@/session/member-watcher';

/*
 * Money is booked once, also where the answer is lost: what was sent is looked for in the books before it
 * is sent again, and once the line is back. Nobody else's entry is taken for one's own, or reversed. Each
 * form makes its `envios` when it opens, with the list that the screen shows then:
 *
 *     folha.abrir({ envios: novosEnvios(lancamentosVistos(resources, ministerioId)) })
 *     escrever(acao, escritaDoLancamento(resources, ministerioId, novo, envios), () => 'Lançado.')
 */

type Recursos = Pick<MemberResources, 'api' | 'cache' | 'scope'>;

const sessoes = new Map<string, Recursos>();

/**
 * Reads as the member's newest session does. What a closed form has sent is looked for when something else is
 * booked, and by then the session in which it was sent may have ended.
 */
function naSessaoDeAgora(recursos: Recursos): Recursos {
  const { baseUrl, userId } = recursos.scope;
  const membro = hashKey([baseUrl, userId]);
  const deAgora = Object.assign(sessoes.get(membro) ?? {}, recursos);
  sessoes.set(membro, deAgora);
  return deAgora;
}

const MOTIVO_DA_CORRECAO = 'Corrigido ao lançar';

/** An entry of the cash book, as any of the lists has it. */
type NoLivro = Pick<Lancamento, 'id' | 'data'> &
  Partial<Pick<Lancamento, 'comprovante' | 'criadoPorNome' | 'criadoEm'>>;

const lerLivro = async (
  recursos: Recursos,
  ministerioId: string,
  data: string,
  depois?: boolean,
) => {
  const { api, scope } = recursos;
  const opcoes = caixaOptions(api, scope, ministerioId, data.slice(0, 7));
  return (await lerAqui(recursos, opcoes, depois)).lancamentos;
};

const lerLancamento = async (recursos: Recursos, ministerioId: string, { id, data }: NoLivro) =>
  (await lerLivro(recursos, ministerioId, data)).find((lancamento) => lancamento.id === id);

/** Is done also where somebody else has reversed it before: the money is back either way. */
export function escritaDoEstorno(
  recursos: Recursos,
  ministerioId: string,
  lancamento: NoLivro,
  motivo: string,
) {
  const estornado: Coisa<boolean> = {
    // The church refuses a second one.
    conhecida: () => false,
    ler: async () =>
      Boolean((await lerLancamento(recursos, ministerioId, lancamento))?.estornadoPor),
    gravar: () => estornar(recursos.api, ministerioId, lancamento.id, motivo),
    juntar: minhaOuDeles,
    definitiva: true,
  };
  return mudanca(estornado, novaEdicao(false), true);
}

/** Another receipt for an entry. An empty one takes it off. */
export function escritaDoComprovante(
  recursos: Recursos,
  ministerioId: string,
  lancamento: NoLivro,
  novo: string,
) {
  const comprovante: Coisa<string> = {
    ler: async () => (await lerLancamento(recursos, ministerioId, lancamento))?.comprovante ?? '',
    gravar: (fica) => anexarComprovante(recursos.api, ministerioId, lancamento.id, fica),
    juntar: minhaOuDeles,
  };
  return mudanca(comprovante, novaEdicao(lancamento.comprovante ?? ''), novo);
}

function jaLancado({ quem, quando }: Autor, { valorCentavos }: Dinheiro, corrigido: boolean) {
  const hora = quando && horaCurta(churchHour(quando));
  const feito = [quem && `feito por ${quem}`, hora && `às ${hora}`].filter(Boolean).join(' ');
  const qual = corrigido ? `de ${formatarReais(valorCentavos)}` : 'igual';
  return {
    texto: `Já há um lançamento ${qual}${feito && `, ${feito}`}. Lançar outro?`,
    confirmar: 'Lançar outro',
  };
}

/** Whether it was right is known only to who has booked it: the answer must be possible from these words alone. */
function esquecido({ valorCentavos, descricao, pessoaNome }: Dinheiro) {
  const deQuem = [formatarReais(valorCentavos), pessoaNome && `de ${pessoaNome}`, `(${descricao})`];
  return {
    texto: `Apesar da falha, o lançamento anterior foi feito: ${deQuem.filter(Boolean).join(' ')}. Se era engano, estorne no Caixa. Lançar este também?`,
    confirmar: 'Lançar também',
  };
}

type Dinheiro = NoLivro &
  Pick<Lancamento, 'valorCentavos' | 'descricao'> &
  Partial<Pick<Lancamento, 'pessoaNome'>>;

/** Nothing where two of the ministry's people have that name: an entry says only how its author is called. */
async function meuNomeNoLivro(
  { api }: Recursos,
  ministerioId: string,
  chamado?: string,
): Promise<string | undefined> {
  const nome = chamado ?? (await meuNome(api));
  const { pessoas } = await carregarMensalidades(api, ministerioId, mesDeHoje().slice(0, 4));
  return pessoas.filter((pessoa) => pessoa.nome === nome).length > 1 ? undefined : nome;
}

/** The receipts that this phone has sent with an entry. */
const comprovantesEnviados = new Set<string>();

/**
 * What the forms that book money share. An entry can't be changed: whoever corrects one after a lost
 * answer has the earlier one reversed. Its receipt can be.
 */
function noFormulario<T extends Dinheiro>(
  recursos: Recursos,
  ministerioId: string,
  envios: EnviosDoFormulario<T>,
  comprovante = '',
) {
  comprovantesEnviados.add(comprovante);
  const deAgora = naSessaoDeAgora(recursos);
  /** A payment of dues says neither who has booked it nor with which receipt: the cash book does. */
  const noLivro = async (enviado: T): Promise<NoLivro> =>
    (enviado.criadoEm === undefined && (await lerLancamento(deAgora, ministerioId, enviado))) ||
    enviado;
  return {
    scope: recursos.scope,
    formulario: {
      envios,
      anular: async (enviado: T) => {
        await escritaDoEstorno(recursos, ministerioId, enviado, MOTIVO_DA_CORRECAO).gravar();
        await envelhecer(recursos, ministerioId);
      },
    },
    autoria: {
      de: async (enviado: T): Promise<Autor> => {
        const { criadoPorNome: quem, criadoEm: quando } = await noLivro(enviado);
        return { quem, quando };
      },
      eu: (chamado?: string) => meuNomeNoLivro(deAgora, ministerioId, chamado),
      perguntar: jaLancado,
      livro: {
        id: ministerioId,
        perguntar: async (enviado: T) =>
          esquecido((await lerLancamento(deAgora, ministerioId, enviado)) ?? enviado),
      },
    },
    completar: async (enviado: T) => {
      const lancamento = await noLivro(enviado);
      const { comprovante: atual = '' } = lancamento;
      // Another leader may have attached one since.
      if (atual === comprovante || (atual && !comprovantesEnviados.has(atual))) return;
      await escritaDoComprovante(recursos, ministerioId, lancamento, comprovante).gravar();
    },
  };
}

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
  const deAgora = naSessaoDeAgora(recursos);
  return criarConferindo({
    ...noFormulario(recursos, ministerioId, envios, comprovante),
    pedido: [ministerioId, 'lancamento', novo],
    criar: () => lancar(recursos.api, ministerioId, { ...novo, comprovante }),
    listar: (respondida) => lerLivro(deAgora, ministerioId, novo.data, respondida),
    lista: novo.data.slice(0, 7),
    igual: (lancamento) => mesmoLancamento(lancamento, novo),
  });
}

type PagamentoDaPessoa = PagamentoDaMensalidade & {
  /** What the person had paid before it. */
  anteriores?: readonly PagamentoDaMensalidade[];
};

/** Whether credit from before a payment has paid a month: what was meant for it went on to later ones. */
const pagoPorCredito = (mes: string, { anteriores = [] }: PagamentoDaPessoa) =>
  anteriores.some(
    ({ creditoAno, estornado, meses }) =>
      creditoAno && !estornado && meses.some((um) => um.mes === mes && um.situacao === 'pago'),
  );

/** `envios`: made with the payments that the person's card shows. */
export function escritaDaMensalidade(
  recursos: Recursos,
  ministerioId: string,
  { comprovante, ...novo }: NovoPagamento,
  envios: EnviosDoFormulario<PagamentoDaMensalidade>,
): Escrita<unknown> {
  const deAgora = naSessaoDeAgora(recursos);
  const { pessoaId, meses, excedente } = novo;
  const [primeiro = ''] = meses;
  const ultimo = meses.at(-1) ?? '';
  return criarConferindo({
    ...noFormulario(recursos, ministerioId, envios, comprovante),
    pedido: [ministerioId, 'mensalidade', novo],
    criar: () => pagarMensalidade(recursos.api, ministerioId, { ...novo, comprovante }),
    listar: async (): Promise<PagamentoDaPessoa[]> => {
      const { api } = deAgora;
      const lida = await mensalidadeDaPessoa(api, ministerioId, pessoaId, primeiro, ultimo);
      // The newest come first.
      return lida.pagamentos.map((pago, lugar, todos) => ({
        ...pago,
        anteriores: todos.slice(lugar + 1),
      }));
    },
    lista: pessoaId,
    igual: (pago: PagamentoDaPessoa) => {
      if (pago.estornado || !mesmoPagamento(pago, novo)) return false;
      const alem = pago.meses.filter(({ mes }) => !meses.includes(mes));
      // One that has reached none of its months is another payment, unless credit has covered them all.
      const nenhum = alem.length > 0 && alem.length === pago.meses.length;
      if (nenhum && !meses.every((mes) => pagoPorCredito(mes, pago))) return false;
      // Credit lies in whichever months have used it since.
      if (pago.creditoAno) return excedente === 'credito_ano';
      // A surplus goes on to later months; what was still due may have taken all of it.
      return alem.every(({ mes }) => excedente === 'proximo_mes' && mes > ultimo);
    },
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
  const deAgora = naSessaoDeAgora(recursos);
  const { pessoaId } = nova;
  return criarConferindo({
    ...noFormulario(recursos, ministerioId, envios, comprovante),
    pedido: [ministerioId, 'contribuicao', acaoId, nova],
    criar: () => contribuirNaAcao(recursos.api, ministerioId, acaoId, { ...nova, comprovante }),
    listar: async () => (await fichaNaAcao(deAgora.api, ministerioId, acaoId, pessoaId)).pagamentos,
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
  const deAgora = naSessaoDeAgora(recursos);
  return criarConferindo({
    ...noFormulario(recursos, ministerioId, envios, comprovante),
    pedido: [ministerioId, 'gasto', acaoId, novo],
    criar: () => gastarNaAcao(recursos.api, ministerioId, acaoId, { ...novo, comprovante }),
    listar: async (respondida) => {
      const { api, scope } = deAgora;
      const opcoes = detalheDaAcaoOptions(api, scope, ministerioId, acaoId);
      return (await lerAqui(deAgora, opcoes, respondida)).lancamentos;
    },
    igual: (lancamento) => mesmoLancamento(lancamento, { ...novo, tipo: 'saida' }),
  });
}
