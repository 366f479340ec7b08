/*
 * Works out the words and numbers of a schedule's cards, apart from any drawing. `lerParaOCartao`
 * comes first and joins schedule, summary and optimistic answer into one reading; the label
 * functions then take that reading together with the schedule. They build lists of parts from
 * which empty ones drop out, so a missing hour leaves no stray separator. The full card counts the
 * optimistic answer, while the compact texts give the server's count, and only for schedules in
 * which the member has no role.
 */
import type { ResumoDaEscala } from '@/core/data/services';
import { contagem } from '@/core/domain/contagem';
import { minhasFuncoes } from '@/core/domain/minhas-funcoes';
import {
  type EscalaDoMinisterio,
  estadoVisivelNaEscala,
  meuEstadoNaEscala,
} from '@/features/schedules/escala-do-ministerio';
import { type EstadoNaEscala, estadoDaLinhaDaEscala } from '@/features/schedules/linha-da-escala';

/**
 * A complete record by type: a new state doesn't compile until it has its word.
 */
const PALAVRAS: Readonly<Record<EstadoNaEscala, string>> = {
  aguardando: 'pendente',
  confirmada: 'confirmado',
  substituto: 'pediu substituto',
};

export type ParaOCartao = {
  escala: EscalaDoMinisterio;
  resumo?: ResumoDaEscala;
  comRepertorio: boolean;
  /**
   * Changes the visible state, the count and whether the member can confirm.
   */
  estadoOtimista?: EstadoNaEscala;
};

/** What the cards say of a schedule. */
export function lerParaOCartao({ escala, resumo, comRepertorio, estadoOtimista }: ParaOCartao) {
  const { minhas } = escala;
  const minha = minhas.length > 0;
  // Can be empty, as when no confirmation is asked for. There is then no word either, and nothing
  // to confirm.
  const estado = estadoVisivelNaEscala(escala, estadoOtimista);
  return {
    titulo: escala.nome?.trim() || 'Escala',
    minha,
    estado,
    palavra: estado && PALAVRAS[estado],
    funcoes: minhasFuncoes(minhas),
    confirmadas: escala.confirmadas + aindaPorContar(escala, estadoOtimista),
    musicas: comRepertorio ? resumo?.musicas : undefined,
    podeConfirmar: minha && escala.pedirConfirmacao && estado === 'aguardando',
  };
}

export type LidoParaOCartao = ReturnType<typeof lerParaOCartao>;

/** A confirmation on the way counts at once, for all roles that the member has. */
function aindaPorContar({ minhas }: EscalaDoMinisterio, estadoOtimista?: EstadoNaEscala): number {
  // Nothing to add unless a confirmation is on the way and the server's lines don't show it yet.
  if (estadoOtimista !== 'confirmada' || meuEstadoNaEscala(minhas) === 'confirmada') return 0;
  // Roles already confirmed are in `escala.confirmadas`, so counting them here would count them
  // twice. With Vocal confirmed and Teclado open, this gives 1.
  return minhas.filter((linha) => estadoDaLinhaDaEscala(linha) !== 'confirmada').length;
}

export const NINGUEM = 'Ninguém escalado ainda';

/** The member's roles and state, as a reader says them. */
const vocePor = ({ funcoes, palavra }: LidoParaOCartao) =>
  [funcoes ? `Você: ${funcoes}` : 'Você', palavra].filter(Boolean).join(', ');

/**
 * Drops false, undefined and empty parts alike, so callers can write `condition && text`.
 */
const juntar = (partes: readonly (string | false | undefined)[]) =>
  partes.filter(Boolean).join('. ');

const horaFalada = ({ hora }: EscalaDoMinisterio) => hora && `${hora}, horário de Brasília`;

/**
 * Compares with undefined so that a count of 0 isn't taken for a missing one.
 */
const musicasEmPalavras = ({ musicas }: LidoParaOCartao) =>
  musicas === undefined ? undefined : contagem(musicas, 'música', 'músicas');

/**
 * With nobody scheduled, one sentence replaces both the member's part and the count.
 */
export function rotuloDoCartao(
  escala: EscalaDoMinisterio,
  lido: LidoParaOCartao,
  ministerio: string,
): string {
  const { semParticipantes, pedirConfirmacao, pessoas, total } = escala;
  return juntar([
    horaFalada(escala),
    lido.titulo,
    escala.cancelada && 'Cancelado',
    escala.rascunho && 'Rascunho',
    escala.soDoMinisterio && `Só do ${ministerio}`,
    semParticipantes ? NINGUEM : lido.minha ? vocePor(lido) : 'Você não participa',
    !semParticipantes &&
      (pedirConfirmacao
        ? `${lido.confirmadas} de ${total} confirmados`
        : contagem(pessoas.length, 'pessoa escalada', 'pessoas escaladas')),
    musicasEmPalavras(lido),
  ]);
}

/**
 * Shorter than the full label: the member's own schedules give role and state without count or
 * songs, and those of others give count and songs without saying that the member isn't in them.
 */
export function rotuloDoCartaoCompacto(
  escala: EscalaDoMinisterio,
  lido: LidoParaOCartao,
  ministerio: string,
  linhaDeData?: string,
): string {
  const deOutros = !lido.minha && !escala.semParticipantes;
  return juntar([
    linhaDeData,
    horaFalada(escala),
    lido.titulo,
    escala.cancelada && 'Cancelado',
    escala.rascunho && 'Rascunho',
    escala.soDoMinisterio && `Só do ${ministerio}`,
    escala.semParticipantes && NINGUEM,
    lido.minha && vocePor(lido),
    deOutros &&
      (escala.pedirConfirmacao
        ? `${escala.confirmadas} de ${escala.total} confirmados`
        : contagem(escala.pessoas.length, 'pessoa', 'pessoas')),
    deOutros && musicasEmPalavras(lido),
  ]);
}

/** The compact card's one line on who serves. */
export function detalheDoCartaoCompacto(escala: EscalaDoMinisterio, lido: LidoParaOCartao): string {
  // `confirmadas` comes from the schedule, not from `lido`; it is used only where the member has
  // no role and so no answer on the way.
  const { semParticipantes, pedirConfirmacao, confirmadas, total, pessoas } = escala;
  if (semParticipantes) return NINGUEM;
  const partes = lido.minha
    ? ['Você', lido.funcoes, lido.palavra]
    : [
        pedirConfirmacao
          ? `${confirmadas}/${total}`
          : contagem(pessoas.length, 'pessoa', 'pessoas'),
        musicasEmPalavras(lido),
      ];
  return partes.filter(Boolean).join(' · ');
}
