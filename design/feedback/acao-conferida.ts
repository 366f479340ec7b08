import { useEffect, useState } from 'react';
import { sleep } from '@/core/api/client';
import { isAmbiguousWriteError, isPassing } from '@/core/api/errors';
import type { Escrita } from '@/core/data/criar-conferindo';
import { type Acao, type ResultadoDaAcao, useAcao, VOLTOU } from '@/design/feedback/acao';

/**
 * Looks at the church for what was written, and sends nothing. Gives what to say when it is there, and
 * false when it isn't; fails while the church can't be asked.
 */
export type Conferir = () => Promise<ResultadoDaAcao | false>;

type Correr = (escrever: () => Promise<ResultadoDaAcao>, conferir?: Conferir) => Promise<boolean>;

export type AcaoConferida = Omit<Acao, 'executar' | 'quandoLivre'> & {
  /**
   * Whether the write was done. Where its reply was lost, and the church couldn't be asked either, that
   * is known only once the line is back: until then the failure stands, and the controls are free.
   */
  readonly executar: Correr;
  /** As `executar`, for what arrives by itself: it waits for its turn. */
  readonly quandoLivre: Correr;
  /**
   * For a form, at each change: what it says now hasn't been sent, so that it must not close over an
   * earlier press that arrived after all.
   */
  readonly largar: () => void;
};

const PRIMEIRA_ESPERA_MS = 3000;
const MAIOR_ESPERA_MS = 30_000;

/** What is still to be found out about the last write; whatever comes after it ends the search. */
export function criarDuvida() {
  let ultima = 0;
  return {
    largar: () => {
      ultima += 1;
    },
    async tirar(conferir: Conferir): Promise<ResultadoDaAcao | false> {
      ultima += 1;
      const esta = ultima;
      let espera = PRIMEIRA_ESPERA_MS;
      while (ultima === esta) {
        await sleep(espera);
        espera = Math.min(2 * espera, MAIOR_ESPERA_MS);
        if (ultima !== esta) break;
        const resposta = await conferir().catch((erro) => (isPassing(erro) ? undefined : false));
        if (resposta !== undefined) return ultima === esta && resposta;
      }
      return false;
    },
  };
}

type Busca = {
  acao: Acao;
  duvida: ReturnType<typeof criarDuvida>;
  reler: Parameters<typeof useAcao>[0];
};
type Ferramentas = Busca & { correr: Acao['executar'] };

async function executarConferindo(
  { acao, correr, duvida, reler }: Ferramentas,
  escrever: () => Promise<ResultadoDaAcao>,
  conferir: Conferir | undefined,
): Promise<boolean> {
  let falha: unknown;
  const feito = await correr(() => {
    duvida.largar();
    return escrever().catch((erro) => {
      falha = erro;
      throw erro;
    });
  });
  if (feito || !conferir || !isAmbiguousWriteError(falha)) return feito;
  return esclarecer({ acao, duvida, reler }, conferir);
}

async function desfazerConferindo({ acao, duvida, reler }: Busca): Promise<boolean | undefined> {
  const desfeito = acao.aviso?.desfeito;
  duvida.largar();
  const feito = await acao.desfazer();
  if (feito !== false || !desfeito) return feito;
  return esclarecer({ acao, duvida, reler }, async () => {
    const resposta = await desfeito();
    return resposta === true ? VOLTOU : resposta;
  });
}

/** Ends when the church can be asked; then the notice says what is true. */
async function esclarecer({ acao, duvida, reler }: Busca, conferir: Conferir): Promise<boolean> {
  const resultado = await duvida.tirar(async () => {
    const resposta = await conferir();
    // Half of it may have arrived, and without a line the lists couldn't be read.
    if (resposta === false) await reler?.(undefined).catch(() => {});
    return resposta;
  });
  if (resultado === false) return false;
  await reler?.(undefined).catch(() => {});
  acao.setAviso({
    tipo: 'ok',
    ...(typeof resultado === 'string' ? { texto: resultado } : resultado),
  });
  return true;
}

/** `useAcao` for writes that can be looked up later: a failure goes once it is no longer true. */
export function useAcaoConferida(reler: Ferramentas['reler'], reserva: string): AcaoConferida {
  const acao = useAcao(reler, reserva);
  const [duvida] = useState(criarDuvida);
  useEffect(() => duvida.largar, [duvida]);
  return {
    ...acao,
    largar: duvida.largar,
    executar: (escrever, conferir) =>
      executarConferindo({ acao, correr: acao.executar, duvida, reler }, escrever, conferir),
    quandoLivre: (escrever, conferir) =>
      executarConferindo({ acao, correr: acao.quandoLivre, duvida, reler }, escrever, conferir),
    setAviso: (aviso) => {
      duvida.largar();
      acao.setAviso(aviso);
    },
    desfazer: () => desfazerConferindo({ acao, duvida, reler }),
  };
}

/** Runs a write that knows how to look for itself. `dizer` gives the notice, with its undo. */
export async function escrever<Feito>(
  { executar }: Pick<AcaoConferida, 'executar'>,
  { gravar, procurar, encerrar }: Escrita<Feito>,
  dizer: (feito: Feito) => ResultadoDaAcao,
): Promise<boolean> {
  const feito = await executar(
    async () => dizer(await gravar()),
    async () => {
      const achado = await procurar();
      return achado !== undefined && dizer(achado);
    },
  );
  if (feito) encerrar();
  return feito;
}
