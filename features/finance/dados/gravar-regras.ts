import { gravarConferindo } from '@/core/data/escrita';
import { type Coisa, type Edicao, mudanca } from '@/core/data/mudanca';
import { comparar } from '@/core/domain/comparar';
import { mesDeHoje } from '@/core/domain/datas';
import { juntarCampos, type Mudancas, minhaOuDeles } from '@/core/domain/juntar-mudancas';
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

const emOrdem = (valores: Valores): Valores =>
  [...valores].sort((a, b) => comparar(a.aPartirDe, b.aPartirDe));

/** `inicio`: the first month where nobody has set one yet. */
export const regrasDe = (config: ConfigDaMensalidade, inicio: string): RegrasDaMensalidade => ({
  ligada: config.ligada,
  inicio: config.inicio ?? inicio,
  valores: emOrdem(config.valores),
});

const trocarValor = (valores: Valores, novo: ValorDaMensalidade): Valores =>
  emOrdem([...valores.filter(({ aPartirDe }) => aPartirDe !== novo.aPartirDe), novo]);

/** The prices with another one from a month on. One that holds there anyway changes nothing. */
export const comValor = (valores: Valores, novo: ValorDaMensalidade): Valores =>
  valorVigente(valores, novo.aPartirDe) === novo.valorCentavos
    ? valores
    : trocarValor(valores, novo);

/**
 * The prices with the oldest one from the first month on, for whoever has moved that: without a price it
 * would never be charged. Where nobody does, the months that never had one go on costing nothing.
 */
export function desdeOInicio(antes: RegrasDaMensalidade, inicio: string): Valores {
  const { valores } = antes;
  const [maisAntigo] = valores;
  return inicio !== antes.inicio && maisAntigo && maisAntigo.aPartirDe > inicio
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

/** Month by month: a price holds on, and reaches those too that only somebody else has named. */
function juntarValores({ antes, deles, minha }: Mudancas<Valores>): Valores {
  const meses = new Set([...antes, ...deles, ...minha].map(({ aPartirDe }) => aPartirDe));
  return [...meses].sort(comparar).flatMap((aPartirDe) => {
    const valorCentavos = minhaOuDeles({
      antes: valorVigente(antes, aPartirDe),
      deles: valorVigente(deles, aPartirDe),
      minha: valorVigente(minha, aPartirDe),
    });
    return valorCentavos === undefined ? [] : { aPartirDe, valorCentavos };
  });
}

/**
 * A price can't be taken out again. Where the church has one for months that are to cost nothing, the charge
 * begins after them.
 */
function semCobrarDeGraca(
  querem: RegrasDaMensalidade,
  { valores: [maisAntigo] }: Pick<RegrasDaMensalidade, 'valores'>,
): RegrasDaMensalidade {
  const { inicio, valores } = querem;
  const [primeiro] = valores;
  const custam = primeiro && maisAntigo && maisAntigo.aPartirDe < primeiro.aPartirDe;
  return custam && inicio < primeiro.aPartirDe ? { ...querem, inicio: primeiro.aPartirDe } : querem;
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
    gravar: async (fica, tem) => {
      const { valores, ...ajuste } = semCobrarDeGraca(fica, tem);
      const ajustar = async () => {
        if (mesmoAjuste(tem, ajuste)) return;
        await gravarConferindo(
          () => configurarMensalidade(api, ministerioId, ajuste),
          async () => mesmoAjuste(await ler(), ajuste),
        );
      };
      // Months that come into the charge have their price before: should the line go in between, nobody would
      // see that they cost nothing. Where the first ones cost nothing so far, it would charge those at once.
      const precoAntes =
        ajuste.inicio < tem.inicio && valorVigente(tem.valores, tem.inicio) !== undefined;
      if (!precoAntes) await ajustar();
      // The last one first: a price holds on, and must not reach months that are still to get their own.
      for (const valor of valoresQueFaltam(tem.valores, valores).reverse()) {
        await gravarConferindo(
          () => definirValorDaMensalidade(api, ministerioId, valor),
          async () => valorVigente((await ler()).valores, valor.aPartirDe) === valor.valorCentavos,
        );
      }
      if (precoAntes) await ajustar();
    },
    juntar: (mudancas) => juntarCampos(mudancas, { valores: juntarValores }),
    igual: (quero, tem) =>
      mesmoAjuste(tem, semCobrarDeGraca(quero, tem)) &&
      valoresQueFaltam(tem.valores, quero.valores).length === 0,
    // Of a first price the way back would leave the charge standing.
    definitiva: config.inicio === undefined || antes.valores.length === 0,
  };
  return mudanca(regras, edicao, minha);
}
