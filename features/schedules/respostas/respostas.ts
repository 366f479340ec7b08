import type { ApiClient } from '@/core/api/client';
import { ApiError, isAmbiguousWriteError } from '@/core/api/errors';
import type { DataCache } from '@/core/data/data-cache';
import { criarDuvida } from '@/core/data/duvida';
import type { MemberScope } from '@/core/data/member-keys';
import { churchDay, wallHour } from '@/core/domain/church-time';
import { diaEHora } from '@/core/domain/datas';
import type { MinistryShellSubscription } from '@/features/ministry-shell/context';
import {
  type EstadoNaEscala,
  estadoPedido,
  type LinhaDaEscala,
  type RespostaDaEscala,
} from '@/features/schedules/linha-da-escala';
import { triggerScheduleConfirmHapticForResponse } from '@/features/schedules/respostas/confirm-haptic';
import {
  anotarResposta,
  enviarResposta,
  jaRespondida,
  type RespostaDeAlguem,
} from '@/features/schedules/respostas/enviar-resposta';
import { createOrderedMutationTracker } from '@/features/schedules/respostas/ordered-mutations';
import {
  invalidateScheduleRelatedQueries,
  marcarEscalasVelhas,
  SO_A_PROPRIA_ESCALA,
  scheduleKeys,
} from '@/features/schedules/schedule-data';

/** `error`, where there is one, is fit to show. */
export type ResultadoDaResposta = { ok: true } | { ok: false; error?: string };

export type AvisoDaResposta = {
  kind: 'ok' | 'error';
  text: string;
  /** To be seen at once although nothing has failed. */
  urgente?: true;
};

export type EstadoDasRespostas = {
  /** What a schedule shows while its answer is on the way. */
  readonly optimisticByScale: Readonly<Record<string, EstadoNaEscala | undefined>>;
  readonly busyScales: Readonly<Record<string, boolean | undefined>>;
  /** What became of the last answer: one line for the whole screen. */
  readonly feedback: AvisoDaResposta | null;
  /**
   * Why a request for a substitute failed whose sheet was closed meanwhile, by schedule. It stands until
   * that schedule is answered again, whatever else is answered: the member thinks that somebody is
   * being looked for.
   */
  readonly recusas: Readonly<Record<string, string | undefined>>;
};

/** Whose answers to what. Anybody else, and any other ministry, starts afresh. */
export type DonoDasRespostas = {
  api: ApiClient;
  cache: DataCache;
  scope: MemberScope;
  ministerioId: string;
  pessoaId: string | undefined;
};

export type TelaDasRespostas = {
  linhas: readonly LinhaDaEscala[];
  /** The live line as it is now: it may be replaced while an answer is on the way. */
  subscription: Pick<MinistryShellSubscription, 'isActive'> | null;
};

const NADA: EstadoDasRespostas = {
  optimisticByScale: {},
  busyScales: {},
  feedback: null,
  recusas: {},
};

function textoDaFalha(error: unknown): string {
  const nossa = error instanceof ApiError || (error instanceof Error && error.name === 'Error');
  return (nossa && error.message) || 'Não foi possível enviar sua resposta agora. Tente de novo.';
}

const avisoDe = ({ precisaSubstituto }: RespostaDaEscala): AvisoDaResposta => ({
  kind: 'ok',
  text: precisaSubstituto
    ? 'Pedido enviado. A liderança vai buscar alguém no seu lugar.'
    : 'Presença confirmada. A liderança já vê.',
});

/** What changed of the day and the hour for which somebody has answered; nothing if neither did. */
function mudanca(antes: LinhaDaEscala, agora: LinhaDaEscala): string | undefined {
  if (churchDay(antes.data) !== churchDay(agora.data)) return 'O dia mudou';
  return wallHour(antes.hora) === wallHour(agora.hora) ? undefined : 'A hora mudou';
}

/** The answers that one member gives from one screen of a ministry. */
export function criarRespostas(dono: DonoDasRespostas | null) {
  let estado = NADA;
  let tela: TelaDasRespostas = { linhas: [], subscription: null };
  const ouvintes = new Set<() => void>();
  const tracker = createOrderedMutationTracker();
  const aCaminho = new Map<string, { texto: string; fim: Promise<ResultadoDaResposta> }>();
  /** The last answer to a schedule, where it failed and may have arrived all the same. */
  const emDuvida = new Map<string, RespostaDeAlguem>();
  /** The last answer that has arrived, with the line as the member saw it. */
  let aceita: RespostaDeAlguem | undefined;

  function mudar(novo: Partial<EstadoDasRespostas>) {
    estado = { ...estado, ...novo };
    for (const avisar of ouvintes) avisar();
  }
  const otimista = (escalaId: string, valor?: EstadoNaEscala) => ({
    optimisticByScale: { ...estado.optimisticByScale, [escalaId]: valor },
  });
  const ocupada = (escalaId: string, valor: boolean) => ({
    busyScales: { ...estado.busyScales, [escalaId]: valor },
  });
  const recusada = (escalaId: string, texto?: string) => ({
    recusas: { ...estado.recusas, [escalaId]: texto },
  });

  function aceitar(envio: RespostaDeAlguem) {
    aceita = envio;
    mudar({ feedback: avisoDe(envio.resposta), ...recusada(envio.escalaId) });
  }

  /** The schedule may have been moved before the answer, and the phone have learnt of it only after. */
  function conferirHorario() {
    const { line, resposta } = aceita ?? {};
    const agora = tela.linhas.find(
      (uma) => uma.escalaId === line?.escalaId && uma.pessoaId === line.pessoaId,
    );
    const mudou = line && agora && mudanca(line, agora);
    if (!aceita || !resposta || !mudou) return;
    aceita = { ...aceita, line: agora };
    const { text } = avisoDe(resposta);
    const quando = `${mudou}: agora é ${diaEHora(agora.data, agora.hora)}.`;
    mudar({ feedback: { kind: 'ok', text: `${text} ${quando}`, urgente: true } });
  }

  /** Until the church can be asked; `usar` then sees whether the lines say it. */
  const procurar = (
    { cache, scope, ministerioId }: DonoDasRespostas,
    envio: RespostaDeAlguem,
    reler: () => Promise<void>,
  ) =>
    criarDuvida().tirar(async () => {
      if (emDuvida.get(envio.escalaId) !== envio) return false;
      await reler();
      // The screen shows the lines with or without the schedules that have nobody yet.
      const velhas = [scheduleKeys.ministry, scheduleKeys.ministryComVazias].some((chave) => {
        const queryKey = chave(scope, ministerioId);
        return cache.getQueryCache().find({ queryKey, type: 'active' })?.state.isInvalidated;
      });
      if (velhas) throw new Error('The lines are still the old ones.');
      return false;
    });

  async function enviar(
    quem: DonoDasRespostas,
    pessoaId: string,
    line: LinhaDaEscala,
    resposta: RespostaDaEscala,
  ): Promise<ResultadoDaResposta> {
    const { api, cache, scope, ministerioId } = quem;
    const { escalaId } = line;
    const { isLatest } = tracker.begin(escalaId);
    const aoVivo = () => isLatest() && tela.subscription?.isActive() === true;
    const reler = () => invalidateScheduleRelatedQueries(cache, scope, ministerioId, aoVivo);
    const pedido = estadoPedido(resposta);
    const envio = { ministerioId, escalaId, resposta, line, expectedPessoaId: pessoaId };

    emDuvida.delete(escalaId);
    aceita = undefined;
    mudar({
      feedback: null,
      ...recusada(escalaId),
      ...ocupada(escalaId, true),
      ...otimista(escalaId, pedido),
    });
    try {
      await enviarResposta(api, envio);
    } catch (error) {
      if (!isLatest()) return { ok: false };
      const text = textoDaFalha(error);
      mudar(otimista(escalaId));
      // A request for a substitute tells it in its own sheet.
      if (aoVivo() && pedido === 'confirmada') mudar({ feedback: { kind: 'error', text } });
      if (error instanceof ApiError && [403, 404].includes(error.status)) await reler();
      else if (isAmbiguousWriteError(error, isLatest)) {
        emDuvida.set(escalaId, envio);
        marcarEscalasVelhas(cache, scope, ministerioId);
        procurar(quem, envio, reler);
      }
      if (isLatest()) mudar(ocupada(escalaId, false));
      return { ok: false, error: text };
    }
    if (!isLatest()) return { ok: true };
    anotarResposta(cache, scope, envio);
    if (aoVivo()) {
      triggerScheduleConfirmHapticForResponse(resposta);
      aceitar(envio);
    }
    await reler();
    // Only now: the lines that were read again show what the card has been showing.
    if (isLatest()) mudar({ ...otimista(escalaId), ...ocupada(escalaId, false) });
    return { ok: true };
  }

  return {
    assinar(avisar: () => void) {
      ouvintes.add(avisar);
      return () => ouvintes.delete(avisar);
    },
    ler: () => estado,
    /** What the screen shows now. */
    usar(nova: TelaDasRespostas) {
      tela = nova;
      for (const [escalaId, envio] of emDuvida) {
        if (!jaRespondida(nova.linhas, envio)) continue;
        emDuvida.delete(escalaId);
        aceitar(envio);
      }
      conferirHorario();
    },
    recusar: (escalaId: string, texto: string) => mudar(recusada(escalaId, texto)),
    async responder(escalaId: string, resposta: RespostaDaEscala): Promise<ResultadoDaResposta> {
      if (!dono || !tela.subscription) return { ok: false };
      const { pessoaId } = dono;
      const linha = tela.linhas.find(
        (uma) => uma.escalaId === escalaId && uma.pessoaId === pessoaId,
      );
      if (!pessoaId || !linha) {
        if (!resposta.precisaSubstituto) {
          mudar({ feedback: { kind: 'error', text: SO_A_PROPRIA_ESCALA } });
        }
        return { ok: false, error: SO_A_PROPRIA_ESCALA };
      }
      // A second tap before the first one shows is the same answer, not another one.
      const texto = JSON.stringify(resposta);
      const anterior = aCaminho.get(escalaId);
      if (anterior?.texto === texto) return anterior.fim;
      const este = { texto, fim: enviar(dono, pessoaId, linha, resposta) };
      aCaminho.set(escalaId, este);
      return este.fim.finally(() => {
        if (aCaminho.get(escalaId) === este) aCaminho.delete(escalaId);
      });
    },
    /** The screen closes: what is still on the way changes nothing any more. */
    encerrar() {
      tracker.invalidate();
      aCaminho.clear();
      emDuvida.clear();
      aceita = undefined;
      mudar(NADA);
    },
  };
}
