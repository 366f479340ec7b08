/*
 * Builds the books of one ministry relative to a given day: the monthly fee and its exceptions,
 * the actions people pay into, and the ledger entries. seedLancamentos gathers loose entries,
 * payments for actions and monthly fees, gives them common defaults and sorts them by date. The
 * fees pass through cobrir one payment at a time, since each depends on what the same person paid
 * before. fecharMesPassado works on a church that already holds these records, and finds the
 * ministry and the repeated bill by their ids.
 */
import type { Church } from '@/local-church/church';
import { cobrir, descreverMensalidades, type PedidoDePagamento } from '@/local-church/financas';
import { completo, estornar } from '@/local-church/livro';
import { fecharPrestacao } from '@/local-church/prestacoes';
import type {
  Acao,
  Excecao,
  Lancamento,
  Mensalidade,
  Plano,
} from '@/local-church/registros/financeiro';
import { caminhoDaImagem } from '@/local-church/seed/imagens';
import { pessoaId } from '@/local-church/seed/pessoas';
import { instanteDe, mesesEntre, somarDias, somarMeses } from '@/local-church/tempo';

/** Only the Jovens keep books so far. */
const JOVENS = 'min-jovens';

/** Months are counted from the current one, which is 0. */
const mesDe = (hoje: string, distancia: number) => somarMeses(hoje.slice(0, 7), distancia);

/**
 * The fee starts in this month, and mensalidades takes it as the month in which each payer joined.
 * The spans in QUITARAM reach back to it as well, so moving it means checking their amounts.
 */
const INICIO = -8;

/**
 * Prices are listed by the month from which they count: 2000 from month -8, 2500 from -3 and 3000
 * from 2. The amounts in QUITARAM are worked out from these steps, so a change here has to be
 * carried over there.
 */
export const seedMensalidades = (hoje: string): Mensalidade[] => [
  {
    id: JOVENS,
    ligada: true,
    inicio: mesDe(hoje, INICIO),
    valores: [
      { a_partir_de: mesDe(hoje, INICIO), valor_centavos: 2000 },
      { a_partir_de: mesDe(hoje, -3), valor_centavos: 2500 },
      { a_partir_de: mesDe(hoje, 2), valor_centavos: 3000 },
    ],
  },
];

/**
 * Without further details an exception is an exemption with no last month, as for Felipe. The id
 * holds only the person, so a second exception for the same one would repeat it.
 */
export function seedExcecoes(hoje: string): Excecao[] {
  const excecao = (quem: string, de: number, diferente: Partial<Excecao> = {}): Excecao => ({
    id: `excecao-${quem}`,
    ministerio_id: JOVENS,
    pessoa_id: pessoaId(quem),
    tipo: 'isento',
    valor_centavos: null,
    de_mes: mesDe(hoje, de),
    ate_mes: null,
    ...diferente,
  });
  return [
    excecao('felipe', -6),
    excecao('lucas', INICIO, { ate_mes: mesDe(hoje, -3) }),
    excecao('beatriz', INICIO, { tipo: 'valor', valor_centavos: 1000 }),
  ];
}

/**
 * Each action states only what differs from an open one with no goal, price, instalments or
 * participants. Dates and months hang on the given day, so the camp stays 25 days ahead.
 */
export function seedAcoes(hoje: string): Acao[] {
  const acao = (
    id: string,
    nome: string,
    modo: Acao['modo'],
    diferente: Partial<Acao> = {},
  ): Acao => ({
    id,
    ministerio_id: JOVENS,
    nome,
    descricao: null,
    data: null,
    modo,
    meta_centavos: null,
    valor_por_participante_centavos: null,
    parcelas: null,
    primeira_parcela: null,
    encerrada: false,
    participantes: [],
    ...diferente,
  });
  // The figures of a plan start as null, and a value is given only where this person differs:
  // Isabela has 12000 where the camp asks 24000, and Felipe has instalments of 5000.
  const vai = (quem: string, proprio: Partial<Plano> = {}): Plano => ({
    pessoa_id: pessoaId(quem),
    valor_centavos: null,
    parcela_centavos: null,
    primeira_parcela: null,
    ...proprio,
  });
  // The camp's 24000 in 3 instalments comes to 8000 each, the amount that Ana's payments in
  // dasAcoes carry. The ids here are repeated there as plain text, so renaming one means changing
  // both places.
  return [
    acao('acao-acampamento', 'Acampamento dos Jovens', 'inscricao', {
      descricao: 'Dois dias de trilha, fogueira e palavra no Parque da Serra.',
      data: somarDias(hoje, 25),
      valor_por_participante_centavos: 24000,
      parcelas: 3,
      primeira_parcela: mesDe(hoje, -1),
      participantes: [
        vai('ana'),
        vai('larissa'),
        vai('vinicius'),
        vai('isabela', { valor_centavos: 12000 }),
        vai('felipe', { parcela_centavos: 5000 }),
        vai('beatriz', { primeira_parcela: mesDe(hoje, 1) }),
      ],
    }),
    acao('acao-camisetas', 'Camisetas da turma', 'inscricao', {
      valor_por_participante_centavos: 4500,
      participantes: [vai('larissa'), vai('joao'), vai('lucas', { valor_centavos: 3000 })],
    }),
    acao('acao-som', 'Caixa de som nova', 'arrecadacao', {
      descricao: 'A nossa chia desde o ano passado.',
      meta_centavos: 120000,
    }),
    acao('acao-cestas', 'Cestas para as famílias', 'arrecadacao'),
    acao('acao-congresso', 'Congresso de inverno', 'inscricao', {
      data: somarDias(hoje, -120),
      valor_por_participante_centavos: 6000,
      encerrada: true,
      participantes: [vai('vinicius'), vai('isabela'), vai('davi')],
    }),
  ];
}

/**
 * Amount, date and description have no default, so each entry must bring them; escrever supplies
 * the rest.
 */
type Escrito = Pick<Lancamento, 'valor_centavos' | 'data' | 'descricao'> & Partial<Lancamento>;
type Escrever = (escrito: Escrito) => Lancamento;
/** A day of a month, or today where it is still to come. */
type No = (distancia: number, dia: string) => string;

export function seedLancamentos(hoje: string): Lancamento[] {
  // What the entry says wins over the defaults, so one that names no type is income by pix,
  // created by Larissa. The second argument is midnight of the entry's own date, not the moment of
  // seeding.
  const escrever: Escrever = (escrito) =>
    completo(
      {
        ministerio_id: JOVENS,
        tipo: 'entrada',
        forma: 'pix',
        criado_por: pessoaId('larissa'),
        ...escrito,
      },
      instanteDe(escrito.data, '00:00'),
    );
  // Days in YYYY-MM-DD form sort as text, so a plain comparison is enough, provided that the day
  // has two digits. With today at 2031-05-04, no(0, '06') would be two days ahead and becomes
  // 2031-05-04.
  const no: No = (distancia, dia) => {
    const data = `${mesDe(hoje, distancia)}-${dia}`;
    return data < hoje ? data : hoje;
  };
  // The first two groups are plain drafts that escrever completes here; mensalidades gets escrever
  // itself because it needs finished entries while it is still adding more. Sorting is stable, so
  // entries of the same day keep the order of the three groups.
  return [
    ...avulsos(no).map(escrever),
    ...dasAcoes(hoje).map(escrever),
    ...mensalidades(hoje, no, escrever),
  ].sort((a, b) => (a.data < b.data ? -1 : Number(a.data > b.data)));
}

/**
 * A fixed id, because fecharMesPassado has to find this very entry again.
 */
const LANCHE_REPETIDO = 'lanche-repetido';

/**
 * Amounts move with the month: the offering goes from 8475 in month -5 to 14350 in month 0. The
 * snack of month -1 costs 8790 - 640 = 8150, which is exactly what the repeated bill one day later
 * says; changing the formula would break that match. The remainder of an odd negative month is -1,
 * which counts as true, so only even months carry a receipt.
 */
const avulsos = (no: No): Escrito[] => [
  ...[-5, -4, -3, -2, -1, 0].flatMap((mes): Escrito[] => [
    {
      valor_centavos: 14350 + 1175 * mes,
      data: no(mes, '06'),
      forma: 'dinheiro',
      descricao: 'Oferta do encontro de sábado',
    },
    {
      tipo: 'saida',
      valor_centavos: 8790 + 640 * mes,
      data: no(mes, '06'),
      forma: 'cartao',
      categoria: 'alimentacao',
      descricao: 'Lanche do encontro',
      comprovante: mes % 2 ? null : caminhoDaImagem('recibo'),
    },
  ]),
  {
    id: LANCHE_REPETIDO,
    tipo: 'saida',
    valor_centavos: 8150,
    data: no(-1, '07'),
    forma: 'cartao',
    categoria: 'alimentacao',
    descricao: 'Lanche do encontro',
  },
  {
    tipo: 'saida',
    valor_centavos: 5000,
    data: no(-1, '20'),
    categoria: 'repasse',
    descricao: 'Repasse para missões',
  },
];

/**
 * The names are read from seedAcoes, so an entry is described as its action is called; an unknown
 * id would leave an empty description. Days count backwards: na('acao-som', 50, ...) lies 50 days
 * before today.
 */
function dasAcoes(hoje: string): Escrito[] {
  const acoes = new Map(seedAcoes(hoje).map(({ id, nome }) => [id, nome]));
  const na = (acao: string, dias: number, valor_centavos: number): Escrito => ({
    origem: 'acao',
    acao_id: acao,
    descricao: acoes.get(acao) ?? '',
    valor_centavos,
    data: somarDias(hoje, -dias),
  });
  const pagou = (quem: string, acao: string, dias: number, valor: number): Escrito => ({
    ...na(acao, dias, valor),
    pessoa_id: pessoaId(quem),
  });
  // Amounts stay positive even when money goes out; tipo tells the direction. The entry charged
  // twice and its reversal name each other through estornado_por and estorno_de, so their ids must
  // change together. Of Ana's three payments of 8000 one is undone, which leaves 16000 for the
  // camp.
  return [
    // Ana pays for the camp; once she was charged twice.
    { ...pagou('ana', 'acao-acampamento', 40, 8000), id: 'acampamento-1' },
    {
      ...pagou('ana', 'acao-acampamento', 9, 8000),
      id: 'acampamento-2',
      estornado_por: 'acampamento-estorno',
    },
    { ...pagou('ana', 'acao-acampamento', 9, 8000), id: 'acampamento-3' },
    {
      ...pagou('ana', 'acao-acampamento', 8, 8000),
      id: 'acampamento-estorno',
      tipo: 'saida',
      estorno_de: 'acampamento-2',
      motivo: 'Lançado duas vezes',
    },
    pagou('larissa', 'acao-acampamento', 30, 24000),
    pagou('isabela', 'acao-acampamento', 20, 6000),
    pagou('felipe', 'acao-acampamento', 20, 5000),
    {
      ...na('acao-acampamento', 15, 35000),
      tipo: 'saida',
      categoria: 'hospedagem',
      descricao: 'Sinal do Parque da Serra',
      comprovante: caminhoDaImagem('recibo'),
    },
    pagou('larissa', 'acao-camisetas', 6, 4500),
    { ...pagou('joao', 'acao-camisetas', 5, 2000), forma: 'dinheiro' },
    pagou('larissa', 'acao-som', 50, 15000),
    pagou('ana', 'acao-som', 35, 5000),
    { ...pagou('vinicius', 'acao-som', 12, 2500), forma: 'dinheiro' },
    pagou('davi', 'acao-cestas', 16, 10000),
    ...['vinicius', 'isabela', 'davi'].map((quem) => pagou(quem, 'acao-congresso', 130, 6000)),
    {
      ...na('acao-congresso', 121, 15500),
      tipo: 'saida',
      categoria: 'transporte',
      descricao: 'Van para o congresso',
    },
  ];
}

/**
 * Months are distances from the current one, as in mesDe. One person's payments must be listed in
 * the order in which they came, since each is covered in the light of the earlier ones.
 */
type Quitou = {
  quem: string;
  /** The month in which the money came, and those that it was for. */
  em: number;
  de: number;
  ate: number;
  /**
   * Cents for the whole span, not per month. Davi's 18500 for months -3 to 3 is five months at
   * 2500 and two at 3000.
   */
  valor: number;
  excedente?: PedidoDePagamento['excedente'];
};

/** Beatriz has a price of her own, Felipe and Lucas were exempt for a while, João never paid. */
const QUITARAM: Quitou[] = [
  { quem: 'davi', em: -8, de: -8, ate: -4, valor: 10000 },
  { quem: 'davi', em: -3, de: -3, ate: 3, valor: 18500 },
  { quem: 'ana', em: -7, de: -8, ate: -5, valor: 8000 },
  { quem: 'ana', em: -3, de: -4, ate: -1, valor: 9500 },
  { quem: 'ana', em: 0, de: 0, ate: 0, valor: 1000 },
  { quem: 'larissa', em: -5, de: -8, ate: -4, valor: 10000 },
  { quem: 'larissa', em: 0, de: -3, ate: 0, valor: 12000, excedente: 'credito_ano' },
  { quem: 'vinicius', em: -6, de: -8, ate: -4, valor: 10000 },
  { quem: 'isabela', em: -4, de: -8, ate: -4, valor: 10000 },
  { quem: 'isabela', em: -1, de: -3, ate: 0, valor: 10000 },
  { quem: 'felipe', em: -7, de: -8, ate: -7, valor: 4000 },
  { quem: 'beatriz', em: -8, de: -8, ate: 0, valor: 9000 },
  { quem: 'lucas', em: 0, de: -2, ate: 0, valor: 7500 },
];

function mensalidades(hoje: string, no: No, escrever: Escrever): Lancamento[] {
  // Grows as the loop runs and feeds back into it: a payment is worked out against the same
  // person's entries already in here, so Ana's third sees her first two.
  const pagos: Lancamento[] = [];
  for (const { quem, em, de, ate, valor, excedente } of QUITARAM) {
    const pessoa_id = pessoaId(quem);
    const meses = mesesEntre(mesDe(hoje, de), mesDe(hoje, ate));
    const cobranca = {
      mensalidade: seedMensalidades(hoje)[0],
      entrou: mesDe(hoje, INICIO),
      excecoes: seedExcecoes(hoje).filter((excecao) => excecao.pessoa_id === pessoa_id),
      pagamentos: pagos.filter((pago) => pago.pessoa_id === pessoa_id),
      mesAtual: mesDe(hoje, 0),
    };
    // Larissa's last payment shows the surplus: four months at 2500 make 10000, she gives 12000,
    // and excedente says what becomes of the other 2000. Ana's 1000 for month 0 is less than the
    // price of 2500.
    const cobertura = cobrir(cobranca, { meses, valor_centavos: valor, excedente });
    // A payment that cannot be covered stops the seed with the person's name, so amounts that no
    // longer fit the prices or exceptions show up at once.
    if ('problema' in cobertura) throw new Error(`${quem}: ${cobertura.problema}`);
    pagos.push(
      escrever({
        origem: 'mensalidade',
        pessoa_id,
        valor_centavos: valor,
        data: no(em, '05'),
        descricao: descreverMensalidades(meses),
        cobertura,
      }),
    );
  }
  return pagos;
}

/** Last month is closed. Only then does somebody see that a bill was booked twice. */
export function fecharMesPassado(church: Church) {
  // Without the ministry or the repeated entry nothing is closed or reversed, so the ledger must
  // be in the church before this runs.
  const jovens = church.ministerios.get(JOVENS);
  const repetido = church.lancamentos.get(LANCHE_REPETIDO);
  if (!jovens || !repetido) return;
  // The month comes from the church's own clock. In May 2031 the period runs from 2031-04-01 to
  // the day before 2031-05-01, which gives the right last day whatever the length of the month.
  const mesAtual = church.agora().dia.slice(0, 7);
  const de = `${somarMeses(mesAtual, -1)}-01`;
  // A date without a time is read as midnight UTC. Formatted in a zone behind UTC, 2031-04-01
  // would fall on the last day of March and name the wrong month, hence the explicit zone.
  const nome = new Date(de).toLocaleDateString('pt-BR', {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });
  fecharPrestacao(church, jovens, {
    de,
    ate: somarDias(`${mesAtual}-01`, -1),
    rotulo: nome.charAt(0).toUpperCase() + nome.slice(1),
    criado_por: pessoaId('larissa'),
  });
  // Must follow the closing: the other way round, the bill would already be reversed when the
  // month is closed.
  estornar(church, repetido, {
    motivo: 'A mesma nota foi lançada duas vezes',
    criado_por: pessoaId('davi'),
  });
}
