import { useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { ApiError, isPassing } from '@/core/api/errors';

/**
 * Takes an action back. What it answers with, if anything, is shown in place of the usual text:
 * not everything may have come back. After a failure of the line it is offered again, so it must
 * do no harm when its first try did arrive.
 */
export type Desfazer = (() => Promise<void>) | (() => Promise<string | undefined>);

/** What a finished action says, and how it can be taken back. */
export type ResultadoDaAcao =
  | string
  | {
      texto: string;
      desfazer?: Desfazer;
      /**
       * For `useAcaoConferida`: whether the undo has arrived all the same, or what to say then. Sends
       * nothing, and fails while the church can't be asked.
       */
      desfeito?: () => Promise<string | boolean>;
    };

export type AvisoDaAcao = { tipo: 'ok' | 'erro' } & Exclude<ResultadoDaAcao, string>;

/**
 * Runs the writes of a screen, one at a time. The screen hands it on to its rows and sheets. Its
 * functions stay the same from one drawing to the next.
 */
export type Acao = {
  /** Until the lists have been read again: a switch must not be pressed on what it showed before. */
  readonly ocupado: boolean;
  readonly aviso: AvisoDaAcao | null;
  readonly setAviso: (aviso: AvisoDaAcao | null) => void;
  /** Whether the write was done. False at once, and nothing is run, while another one runs. */
  readonly executar: (escrever: () => Promise<ResultadoDaAcao>) => Promise<boolean>;
  /**
   * As `executar`, for what arrives by itself, such as a picture that has been sent: it waits for its
   * turn and isn't dropped.
   */
  readonly quandoLivre: (escrever: () => Promise<ResultadoDaAcao>) => Promise<boolean>;
  /** A notice that no write gave, such as a picture that couldn't be sent: the next one's would hide it. */
  readonly avisarQuandoLivre: (aviso: AvisoDaAcao) => Promise<void>;
  /** Runs the undo of the notice that stands now. Tells whether it was done, if it was run. */
  readonly desfazer: () => Promise<boolean | undefined>;
};

/** Told what the write failed with, if it did: some failures leave open what became of it. */
type Reler = (falha: unknown) => Promise<unknown>;

/** Longer than that a notice doesn't wait for the lists: the line may be gone, and the write is done. */
const ESPERA_DA_RELEITURA_MS = 5000;

async function terminaLogo(releitura: Promise<unknown>): Promise<boolean> {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  const cansada = new Promise<boolean>((pronto) => {
    relogio = setTimeout(() => pronto(false), ESPERA_DA_RELEITURA_MS);
  });
  const terminou = await Promise.race([releitura.then(() => true), cansada]);
  clearTimeout(relogio);
  return terminou;
}

export const VOLTOU = 'Pronto, voltou como estava.';

/** What to tell the member about a failure; `reserva` when the server said nothing fit to show. */
export function mensagemDoErro(erro: unknown, reserva: string): string {
  if (!(erro instanceof ApiError) || !erro.message || /^HTTP \d/.test(erro.message)) return reserva;
  return erro.message;
}

export function criarExecutor() {
  let estado: Pick<Acao, 'ocupado' | 'aviso'> = { ocupado: false, aviso: null };
  let reler: Reler | null = null;
  let reserva = '';
  const ouvintes = new Set<() => void>();

  function mudar(novo: Partial<typeof estado>) {
    estado = { ...estado, ...novo };
    for (const avisar of ouvintes) avisar();
  }

  /** Write, re-read, notice: the lists must already show what the notice says. */
  async function correr(
    escrever: () => Promise<AvisoDaAcao>,
    volta?: Pick<AvisoDaAcao, 'desfazer' | 'desfeito'>,
  ): Promise<boolean> {
    let falha: unknown;
    const aviso = await escrever().catch((erro): AvisoDaAcao => {
      falha = erro;
      return {
        tipo: 'erro',
        texto: mensagemDoErro(erro, reserva),
        // A bad line must not take the way back with it: what was deleted may have no other.
        ...(isPassing(erro) && volta),
      };
    });
    // The write decides: reported as failed for its re-read, it would be done a second time.
    const releitura = Promise.resolve(falha)
      .then(reler)
      .catch(() => {});
    if (await terminaLogo(releitura)) mudar({ ocupado: false, aviso });
    else {
      mudar({ aviso });
      releitura.then(() => mudar({ ocupado: false }));
    }
    return aviso.tipo === 'ok';
  }

  async function executar(escrever: () => Promise<ResultadoDaAcao>): Promise<boolean> {
    // Two taps can come before the next drawing has disabled the button.
    if (estado.ocupado) return false;
    mudar({ ocupado: true, aviso: null });
    return correr(async () => {
      const resultado = await escrever();
      return typeof resultado === 'string'
        ? { tipo: 'ok', texto: resultado }
        : { ...resultado, tipo: 'ok' };
    });
  }

  function assinar(avisar: () => void) {
    ouvintes.add(avisar);
    return () => ouvintes.delete(avisar);
  }

  const ficarLivre = () =>
    new Promise<void>((livre) => {
      const parar = assinar(() => {
        if (estado.ocupado) return;
        parar();
        livre();
      });
    });

  return {
    assinar,
    ler: () => estado,
    usar(novoReler: Reler | null, novaReserva: string) {
      reler = novoReler;
      reserva = novaReserva;
    },
    setAviso: (aviso: AvisoDaAcao | null) => mudar({ aviso }),

    executar,

    async quandoLivre(escrever: () => Promise<ResultadoDaAcao>) {
      while (estado.ocupado) await ficarLivre();
      return executar(escrever);
    },

    async avisarQuandoLivre(aviso: AvisoDaAcao) {
      while (estado.ocupado) await ficarLivre();
      mudar({ aviso });
    },

    async desfazer() {
      const { desfazer, desfeito } = estado.aviso ?? {};
      if (!desfazer || estado.ocupado) return undefined;
      mudar({ ocupado: true });
      return correr(async () => ({ tipo: 'ok', texto: (await desfazer()) || VOLTOU }), {
        desfazer,
        desfeito,
      });
    },
  };
}

/**
 * @param reler Runs after every write, failed ones too, and before its notice shows. Its own
 * failure changes nothing about the write. None where the write sees to it itself.
 * @param reserva What a failure says when the server gave no text for it.
 */
export function useAcao(reler: Reler | null, reserva: string): Acao {
  const [executor] = useState(criarExecutor);
  const { assinar, ler, usar, ...funcoes } = executor;
  const { ocupado, aviso } = useSyncExternalStore(assinar, ler);
  useLayoutEffect(() => usar(reler, reserva), [usar, reler, reserva]);
  return { ocupado, aviso, ...funcoes };
}
