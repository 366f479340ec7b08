import { useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { ApiError, isAmbiguousWriteError, isPassing } from '@/core/api/errors';
import { criarDuvida } from '@/core/data/duvida';
import { type Escrita, Pergunta } from '@/core/data/escrita';
import type { Volta } from '@/core/data/mudanca';

/** What a finished action says, and how it can be taken back. */
export type ResultadoDaAcao = string | { texto: string; volta?: Volta };

export type AvisoDaAcao = {
  /** A question stands in place of a write: nothing was sent yet. */
  tipo: 'ok' | 'erro' | 'pergunta';
  texto: string;
  volta?: Volta;
  /** What else can be done about it, such as answering the question. */
  botao?: { rotulo: string; fazer: () => void };
};

/** Looks at the church for what was written. False where it isn't there; fails while it can't be asked. */
export type Procurar = () => Promise<ResultadoDaAcao | false>;

type Executar = (gravar: () => Promise<ResultadoDaAcao>, procurar?: Procurar) => Promise<boolean>;

/**
 * Runs the writes of a screen, one at a time. The screen hands it on to its rows and sheets. Its
 * functions stay the same from one drawing to the next.
 */
export type Acao = {
  /** Until the lists have been read again: a switch must not be pressed on what it showed before. */
  readonly ocupado: boolean;
  readonly aviso: AvisoDaAcao | null;
  readonly setAviso: (aviso: AvisoDaAcao | null) => void;
  /**
   * Whether the write was done. What is pressed while another one runs waits for its turn; only a second
   * tap on the same drawing is dropped. Where a reply was lost, and the church couldn't be asked either,
   * the outcome is known only once the line is back: until then the failure stands, and the controls are free.
   */
  readonly executar: Executar;
  /** As `executar`, for what arrives by itself, such as a picture that has been sent: it is never dropped. */
  readonly quandoLivre: Executar;
  /** A notice that no write gave, such as a picture that couldn't be sent: the next one's would hide it. */
  readonly avisarQuandoLivre: (aviso: AvisoDaAcao) => Promise<void>;
  /**
   * For a form, at each change: what it says now hasn't been sent, so that it must not close over an
   * earlier press that arrived after all.
   */
  readonly largar: () => void;
  /** Takes back what the notice tells of. Says whether it was done, if it was run. */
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

/** What to tell the member about a failure; `reserva` when the server said nothing fit to show. */
export function mensagemDoErro(erro: unknown, reserva: string): string {
  if (!(erro instanceof ApiError) || !erro.message || /^HTTP \d/.test(erro.message)) return reserva;
  return erro.message;
}

const avisoDe = (resultado: ResultadoDaAcao): AvisoDaAcao => ({
  tipo: 'ok',
  ...(typeof resultado === 'string' ? { texto: resultado } : resultado),
});

/** With what has failed just before, and was gone before anybody could read it. */
const comFalhas = (falhas: readonly string[], aviso: AvisoDaAcao): AvisoDaAcao =>
  falhas.length === 0
    ? aviso
    : { ...aviso, tipo: 'erro', texto: [...new Set([...falhas, aviso.texto])].join('\n') };

export function criarExecutor() {
  let estado: Pick<Acao, 'ocupado' | 'aviso'> = { ocupado: false, aviso: null };
  /** The screen has drawn that something runs: what is pressed from then on isn't a second tap. */
  let desenhado = false;
  /** Once the screen has gone, nobody answers a question or waits to hear what became of a write. */
  let naTela = true;
  let reler: Reler | null = null;
  let reserva = '';
  /** What has failed since there was nothing to wait for. */
  let falhas: readonly string[] = [];
  const duvida = criarDuvida();
  /** Ends the question that stands. */
  let responder: ((seguir: boolean) => void) | undefined;
  const ouvintes = new Set<() => void>();

  function mudar(novo: Partial<typeof estado>) {
    estado = { ...estado, ...novo };
    for (const avisar of ouvintes) avisar();
  }

  function assinar(avisar: () => void) {
    ouvintes.add(avisar);
    return () => ouvintes.delete(avisar);
  }

  const mudou = () =>
    new Promise<void>((pronto) => {
      const parar = assinar(() => {
        parar();
        pronto();
      });
    });

  /** While something runs, and while a question stands: it was asked first. */
  const temQueEsperar = () => estado.ocupado || responder !== undefined;

  function largar() {
    duvida.largar();
    if (!responder) return;
    responder(false);
    mudar({ aviso: null });
  }

  const relerTudo = (falha?: unknown) =>
    Promise.resolve(falha)
      .then(reler)
      .catch(() => {});

  const perguntar = ({ message, confirmar }: Pergunta) =>
    new Promise<boolean>((resposta) => {
      const responde = (seguir: boolean) => {
        if (responder === responde) responder = undefined;
        resposta(seguir);
      };
      responder = responde;
      const botao = { rotulo: confirmar, fazer: () => responde(true) };
      mudar({ ocupado: false, aviso: { tipo: 'pergunta', texto: message, botao } });
      if (!naTela) responde(false);
    });

  /**
   * Write, re-read, notice: the lists must already show what the notice says. `volta`: it is this way back
   * that is written.
   */
  async function correr(
    gravar: () => Promise<ResultadoDaAcao>,
    procurar?: Procurar,
    volta?: Volta,
  ): Promise<boolean> {
    const deAntes = falhas;
    desenhado = false;
    mudar({ ocupado: true, ...(!volta && { aviso: null }) });

    let falha: unknown;
    const aviso = await gravar().then(avisoDe, (erro): AvisoDaAcao => {
      falha = erro;
      return {
        tipo: 'erro',
        texto: mensagemDoErro(erro, reserva),
        // A bad line must not take the way back with it: what was deleted may have no other.
        ...(isPassing(erro) && { volta }),
      };
    });
    if (falha instanceof Pergunta) {
      if (!(await perguntar(falha))) return false;
      falha.seguir();
      return correr(gravar, procurar, volta);
    }
    if (falha !== undefined) falhas = [...deAntes, aviso.texto];
    // The write decides: reported as failed for its re-read, it would be done a second time.
    const releitura = relerTudo(falha);
    const dito = { aviso: comFalhas(deAntes, aviso) };
    if (await terminaLogo(releitura)) mudar({ ocupado: false, ...dito });
    else {
      mudar(dito);
      releitura.then(() => mudar({ ocupado: false }));
    }
    if (falha === undefined) return true;
    if (!procurar || !isAmbiguousWriteError(falha) || !naTela) return false;

    // Ends when the church can be asked, and then the notice says what is true; or with the next write.
    const achado = await duvida.tirar(async () => {
      const resposta = await procurar();
      // Also where it isn't there: half of it may be, and without a line the lists couldn't be read.
      await relerTudo();
      return resposta;
    });
    if (achado === false) return false;
    mudar({ aviso: comFalhas(deAntes, avisoDe(achado)) });
    return true;
  }

  const quandoLivre: Executar = async (gravar, procurar) => {
    if (!temQueEsperar()) falhas = [];
    while (temQueEsperar()) await mudou();
    largar();
    return correr(gravar, procurar);
  };

  const executar: Executar = async (gravar, procurar) => {
    if (estado.ocupado && !desenhado) return false;
    // Whoever presses something else has answered the question.
    largar();
    return quandoLivre(gravar, procurar);
  };

  return {
    assinar,
    ler: () => estado,
    usar(novoReler: Reler | null, novaReserva: string) {
      reler = novoReler;
      reserva = novaReserva;
    },
    /** The screen shows whether something runs. */
    desenhou({ ocupado }: typeof estado) {
      desenhado = ocupado;
    },
    /** The screen is there, until what this gives is called. */
    chegou() {
      naTela = true;
      return () => {
        naTela = false;
        largar();
      };
    },
    largar,
    setAviso(aviso: AvisoDaAcao | null) {
      largar();
      mudar({ aviso });
    },
    quandoLivre,
    executar,

    async avisarQuandoLivre(aviso: AvisoDaAcao) {
      while (temQueEsperar()) await mudou();
      largar();
      mudar({ aviso });
    },

    async desfazer() {
      const { volta } = estado.aviso ?? {};
      if (!volta || estado.ocupado) return undefined;
      largar();
      falhas = [];
      return correr(volta.gravar, async () => (await volta.procurar()) ?? false, volta);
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
  const { assinar, ler, usar, desenhou, chegou, ...funcoes } = executor;
  const estado = useSyncExternalStore(assinar, ler);
  useLayoutEffect(() => usar(reler, reserva), [usar, reler, reserva]);
  useLayoutEffect(() => desenhou(estado), [desenhou, estado]);
  useEffect(chegou, [chegou]);
  return { ...estado, ...funcoes };
}

/** For one of several forms that share an action, while its notice is about another one. */
export const semAviso = (acao: Acao): Acao => ({ ...acao, aviso: null });

const temVolta = (feito: unknown): feito is { volta?: Volta } =>
  typeof feito === 'object' && feito !== null && 'volta' in feito;

/**
 * Runs a write that knows how to look for itself. `dizer` gives the notice; a way back that the write has
 * made goes along with its text.
 */
export async function escrever<Feito>(
  { executar }: Pick<Acao, 'executar'>,
  { gravar, procurar, encerrar }: Escrita<Feito>,
  dizer: (feito: Feito) => ResultadoDaAcao,
): Promise<boolean> {
  const resultado = (feito: Feito): ResultadoDaAcao => {
    const dito = dizer(feito);
    return typeof dito === 'string' && temVolta(feito) ? { texto: dito, volta: feito.volta } : dito;
  };
  const feito = await executar(
    async () => resultado(await gravar()),
    async () => {
      const achado = await procurar();
      return achado !== undefined && resultado(achado);
    },
  );
  if (feito) encerrar?.();
  return feito;
}
