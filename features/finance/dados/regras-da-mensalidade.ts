import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { comparar } from '@/core/domain/comparar';
import { mesDeHoje } from '@/core/domain/datas';
import { juntarCampos, juntarListas, type Mudancas } from '@/core/domain/juntar-mudancas';
import { prepararEnvio, type Tentativas } from '@/core/domain/tentativas';
import type { ResultadoDaAcao } from '@/design/feedback/acao';
import {
  configurarMensalidade,
  definirValorDaMensalidade,
} from '@/features/finance/dados/gravacoes';
import { carregarMensalidades } from '@/features/finance/dados/leituras';
import { valorVigente } from '@/features/finance/regras/mensalidades';
import type {
  AjusteDaMensalidade,
  ConfigDaMensalidade,
  ValorDaMensalidade,
} from '@/features/finance/tipos';
import type { MemberResources } from '@/session/member-watcher';

/** What a ministry charges, and from when on. */
export type RegrasDaMensalidade = AjusteDaMensalidade & { valores: readonly ValorDaMensalidade[] };

type Valores = readonly ValorDaMensalidade[];

/** `inicio`: the first month where nobody has set one yet. */
export const regrasDe = (config: ConfigDaMensalidade, inicio: string): RegrasDaMensalidade => ({
  ligada: config.ligada,
  inicio: config.inicio ?? inicio,
  valores: config.valores,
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

const mesmoAjuste = (a: AjusteDaMensalidade, b: AjusteDaMensalidade) =>
  a.ligada === b.ligada && a.inicio === b.inicio;

/** Whether what the church has says all of it. */
const ditoPor = (querem: RegrasDaMensalidade, tem: RegrasDaMensalidade) =>
  mesmoAjuste(tem, querem) && valoresQueFaltam(tem.valores, querem.valores).length === 0;

const juntar = (mudancas: Mudancas<RegrasDaMensalidade>) =>
  juntarCampos(mudancas, {
    valores: (valores) => juntarListas(valores, { id: ({ aPartirDe }) => aPartirDe }),
  });

/** What a form of these rules knows: how they were when it opened, and what it has sent since. */
export type AjusteAberto = {
  readonly antes: RegrasDaMensalidade;
  /** Nothing had been set before, so there is nothing to go back to. */
  readonly primeira: boolean;
  readonly enviadas: Tentativas<RegrasDaMensalidade>;
};

/**
 * Changes what this leader has changed of the rules as they stand now, and leaves alone what others have.
 * Gives the notice, with its undo.
 */
export function escritaDasRegras(
  { api }: Pick<MemberResources, 'api'>,
  ministerioId: string,
  { antes, primeira, enviadas }: AjusteAberto,
  minha: RegrasDaMensalidade,
): Escrita<ResultadoDaAcao> {
  const ler = async () =>
    regrasDe(
      (await carregarMensalidades(api, ministerioId, mesDeHoje().slice(0, 4))).config,
      antes.inicio,
    );

  async function gravarRegras(tem: RegrasDaMensalidade, { valores, ...ajuste }: typeof tem) {
    await gravarConferindo(
      () => configurarMensalidade(api, ministerioId, ajuste),
      async () => mesmoAjuste(await ler(), ajuste),
    );
    for (const valor of valoresQueFaltam(tem.valores, valores)) {
      await gravarConferindo(
        () => definirValorDaMensalidade(api, ministerioId, valor),
        async () => valorVigente((await ler()).valores, valor.aPartirDe) === valor.valorCentavos,
      );
    }
  }

  function feito({ enviada, semMim }: (typeof enviadas)[number]): ResultadoDaAcao {
    const texto = enviada.ligada ? 'Mensalidade salva.' : 'Mensalidade desligada.';
    // A price can't be taken out again: of a first one the undo would leave the charge standing.
    const primeiroValor = enviada.valores.some(
      ({ aPartirDe }) => valorVigente(semMim.valores, aPartirDe) === undefined,
    );
    if (primeira || primeiroValor) return texto;

    const antesDeMim = { ...semMim, valores: nosMesesDe(enviada.valores, semMim.valores) };
    /** Without this leader's changes, but with those that others have made since. */
    async function lerVolta() {
      const agora = await ler();
      const volta = juntar({ antes: enviada, deles: antesDeMim, minha: agora });
      const tudo = juntar({ antes: enviada, deles: agora, minha: antesDeMim });
      return { agora, volta, aviso: ditoPor(tudo, volta) ? undefined : MUDOU_DEPOIS };
    }
    return {
      texto,
      desfazer: async () => {
        const { agora, volta, aviso } = await lerVolta();
        await gravarRegras(agora, volta);
        return aviso;
      },
      desfeito: async () => {
        const { agora, volta, aviso } = await lerVolta();
        return ditoPor(volta, agora) && (aviso ?? true);
      },
    };
  }

  return {
    gravar: async () => {
      const deles = await ler();
      const envio = prepararEnvio({ antes, deles, minha }, enviadas, juntar);
      await gravarRegras(deles, envio.enviada);
      return feito({ minha, ...envio });
    },
    procurar: async () => {
      const [ultima] = enviadas;
      return ultima && ditoPor(ultima.enviada, await ler()) ? feito(ultima) : undefined;
    },
    encerrar: () => {},
  };
}

const MUDOU_DEPOIS = 'Outra pessoa mudou a mensalidade depois. Ficou como ela deixou.';
