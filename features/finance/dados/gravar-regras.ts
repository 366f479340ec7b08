import { gravarConferindo } from '@/core/data/escrita';
import { type Coisa, type Edicao, mudanca } from '@/core/data/mudanca';
import { comparar } from '@/core/domain/comparar';
import { mesDeHoje } from '@/core/domain/datas';
import { juntarCampos, juntarListas, type Mudancas } from '@/core/domain/juntar-mudancas';
import { carregarMensalidades } from '@/features/finance/dados/leituras';
import {
  configurarMensalidade,
  definirValorDaMensalidade,
} from '@/features/finance/dados/requisicoes';
import type {
  AjusteDaMensalidade,
  ConfigDaMensalidade,
  ValorDaMensalidade,
} from '@/features/finance/registros';
import { valorVigente } from '@/features/finance/regras/mensalidades';
import type { MemberResources } from '@/session/member-watcher';

/** What a ministry charges, and from when on. */
export type RegrasDaMensalidade = AjusteDaMensalidade & { valores: readonly ValorDaMensalidade[] };

type Valores = readonly ValorDaMensalidade[];

/** `inicio`: the first month where nobody has set one yet. */
export const regrasDe = (config: ConfigDaMensalidade, inicio: string): RegrasDaMensalidade => ({
  ligada: config.ligada,
  inicio: config.inicio ?? inicio,
  valores: [...config.valores].sort((a, b) => comparar(a.aPartirDe, b.aPartirDe)),
});

const trocarValor = (valores: Valores, novo: ValorDaMensalidade): Valores =>
  [...valores.filter(({ aPartirDe }) => aPartirDe !== novo.aPartirDe), novo].sort((a, b) =>
    comparar(a.aPartirDe, b.aPartirDe),
  );

/** The prices with another one from a month on. One that holds there anyway changes nothing. */
export const comValor = (valores: Valores, novo: ValorDaMensalidade): Valores =>
  valorVigente(valores, novo.aPartirDe) === novo.valorCentavos
    ? valores
    : trocarValor(valores, novo);

/** The prices with the oldest one from the first month on: without a price it would never be charged. */
export function desdeOInicio(valores: Valores, inicio: string): Valores {
  const [maisAntigo] = valores;
  return maisAntigo && maisAntigo.aPartirDe > inicio
    ? [{ ...maisAntigo, aPartirDe: inicio }, ...valores]
    : valores;
}

/**
 * The prices to send so that each month costs what it does in `querem`. Where that has no price, the
 * church's stays: it can be replaced and not taken out.
 */
function valoresQueFaltam(tem: Valores, querem: Valores): ValorDaMensalidade[] {
  const faltam: ValorDaMensalidade[] = [];
  let valores = tem;
  const meses = new Set([...tem, ...querem].map(({ aPartirDe }) => aPartirDe));
  for (const aPartirDe of [...meses].sort(comparar)) {
    const valorCentavos = valorVigente(querem, aPartirDe);
    if (valorCentavos === undefined || valorCentavos === valorVigente(valores, aPartirDe)) continue;
    faltam.push({ aPartirDe, valorCentavos });
    valores = trocarValor(valores, { aPartirDe, valorCentavos });
  }
  return faltam;
}

/** The same prices, with one named for each of those months: one that others change later is found there. */
const nosMesesDe = (outros: Valores, valores: Valores): Valores =>
  outros.reduce((juntos, { aPartirDe }) => {
    const valorCentavos = valorVigente(valores, aPartirDe);
    return valorCentavos === undefined ? juntos : trocarValor(juntos, { aPartirDe, valorCentavos });
  }, valores);

/** Month by month: a price holds on, and reaches those too that only somebody else has named. */
function juntarValores({ antes, deles, minha }: Mudancas<Valores>): Valores {
  const todos = [...antes, ...deles, ...minha];
  return juntarListas(
    {
      antes: nosMesesDe(todos, antes),
      deles: nosMesesDe(todos, deles),
      minha: nosMesesDe(todos, minha),
    },
    { id: ({ aPartirDe }) => aPartirDe },
  );
}

const mesmoAjuste = (a: AjusteDaMensalidade, b: AjusteDaMensalidade) =>
  a.ligada === b.ligada && a.inicio === b.inicio;

/**
 * Changes what this leader has changed of the rules as they stand now, and leaves alone what others have.
 * `config`: as it was when the form opened.
 */
export function escritaDasRegras(
  { api }: Pick<MemberResources, 'api'>,
  ministerioId: string,
  config: Pick<ConfigDaMensalidade, 'inicio'>,
  edicao: Edicao<RegrasDaMensalidade>,
  minha: RegrasDaMensalidade,
) {
  const { antes } = edicao;
  const ler = async () =>
    regrasDe(
      (await carregarMensalidades(api, ministerioId, mesDeHoje().slice(0, 4))).config,
      antes.inicio,
    );
  const regras: Coisa<RegrasDaMensalidade> = {
    ler,
    gravar: async ({ valores, ...ajuste }, tem) => {
      if (!mesmoAjuste(tem, ajuste)) {
        await gravarConferindo(
          () => configurarMensalidade(api, ministerioId, ajuste),
          async () => mesmoAjuste(await ler(), ajuste),
        );
      }
      for (const valor of valoresQueFaltam(tem.valores, valores)) {
        await gravarConferindo(
          () => definirValorDaMensalidade(api, ministerioId, valor),
          async () => valorVigente((await ler()).valores, valor.aPartirDe) === valor.valorCentavos,
        );
      }
    },
    juntar: (mudancas) => juntarCampos(mudancas, { valores: juntarValores }),
    igual: (quero, tem) =>
      mesmoAjuste(tem, quero) && valoresQueFaltam(tem.valores, quero.valores).length === 0,
    // A price can't be taken out again: of a first one the way back would leave the charge standing.
    definitiva:
      config.inicio === undefined || valorVigente(antes.valores, antes.inicio) === undefined,
  };
  return mudanca(regras, edicao, minha);
}
