/*
 * Holds the draft of an unavailability as plain values and pure functions. A draft starts in
 * novaVazia, has its dates changed through mudarInicio and mudarFim, is checked by errosDaNova and
 * is turned into the request by paraApi. Days are YYYY-MM-DD strings, so comparing them as text
 * compares them as dates. The rest puts into words what a registration would touch or has touched,
 * counting schedules and vacated places separately.
 */
import { contagem } from '@/core/domain/contagem';
import { diaDaSemanaPorExtenso, diaMes, semanaEDia } from '@/core/domain/datas';
import { primeiroNome } from '@/design/kit/nomes';
import type {
  EscalaAtingida,
  NovaIndisponibilidade,
  PreviaDaIndisponibilidade,
  TipoDeIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';

/**
 * Both limits are inclusive and apply to the trimmed text.
 */
export const MAX_MOTIVO = 280;
export const MAX_OBSERVACAO = 500;

/** Offered by a tap. */
export const MOTIVOS = ['Viagem', 'Férias', 'Trabalho', 'Saúde', 'Estudo'];

/** What a leader has filled in so far; days and person are empty until they are chosen. */
export type RascunhoDaIndisponibilidade = {
  pessoaId: string;
  tipo: TipoDeIndisponibilidade;
  de: string;
  /**
   * May stay empty for a single day; readers then fall back to `de`.
   */
  ate: string;
  /** 0 is Sunday. */
  dia?: number;
  motivo: string;
  obs: string;
};

/**
 * `dia` is left out on purpose: undefined means not chosen, since 0 is already Sunday.
 */
export const novaVazia = (pessoaId = ''): RascunhoDaIndisponibilidade => ({
  pessoaId,
  tipo: 'periodo',
  de: '',
  ate: '',
  motivo: '',
  obs: '',
});

/**
 * A fixed weekday needs only `dia`, a period only its first day. The test against undefined
 * matters, as a plain truth test would refuse Sunday.
 */
export const quandoPronto = ({ tipo, de, dia }: RascunhoDaIndisponibilidade): boolean =>
  tipo === 'fixa' ? dia !== undefined : de !== '';

/** Enough to ask what it would touch. */
export const pronta = (r: RascunhoDaIndisponibilidade): boolean =>
  r.pessoaId !== '' && quandoPronto(r);

/**
 * Neither `tipo` nor `ate` counts as something filled in.
 */
export const preenchida = ({ pessoaId, de, dia, motivo, obs }: RascunhoDaIndisponibilidade) =>
  Boolean(pessoaId || de || dia !== undefined || motivo.trim() || obs.trim());

/**
 * An empty `ate` sorts before any date and so stays empty. An end on the same day as the new start
 * is kept.
 */
export const mudarInicio = (
  r: RascunhoDaIndisponibilidade,
  de: string,
): RascunhoDaIndisponibilidade => ({ ...r, de, ate: r.ate < de ? '' : r.ate });

/**
 * An empty `ate` passes through, which is how the end is cleared. One before the start becomes the
 * start, so the period shrinks to one day.
 */
export const mudarFim = (
  r: RascunhoDaIndisponibilidade,
  ate: string,
): RascunhoDaIndisponibilidade => ({ ...r, ate: ate && ate < r.de ? r.de : ate });

export type ErrosDaNova = Partial<Record<'pessoaId' | 'de' | 'motivo' | 'obs', string>>;

/**
 * Covers both types under the one key `de`. The order counts: completeness first, then the
 * weekday's early exit, since a weekday has no dates to compare.
 */
function erroDeQuando(r: RascunhoDaIndisponibilidade, hoje: string): string | undefined {
  if (!quandoPronto(r)) return r.tipo === 'fixa' ? 'Escolha o dia da semana.' : 'Escolha as datas.';
  if (r.tipo === 'fixa') return undefined;
  const fim = r.ate || r.de;
  // mudarInicio and mudarFim already keep this order; the check catches drafts put together in
  // another way.
  if (fim < r.de) return 'A data final vem antes da inicial.';
  // Only the end decides. With today the 10th, a period from the 8th to the 10th is accepted and
  // one from the 8th to the 9th is not.
  return fim < hoje ? 'Esse período já passou.' : undefined;
}

/** In the order in which the fields stand in the form. */
export const errosDaNova = (r: RascunhoDaIndisponibilidade, hoje: string): ErrosDaNova => ({
  pessoaId: r.pessoaId ? undefined : 'Escolha a pessoa.',
  de: erroDeQuando(r, hoje),
  motivo:
    r.motivo.trim().length > MAX_MOTIVO
      ? `O motivo pode ter até ${MAX_MOTIVO} caracteres.`
      : undefined,
  obs:
    r.obs.trim().length > MAX_OBSERVACAO
      ? `A observação pode ter até ${MAX_OBSERVACAO} caracteres.`
      : undefined,
});

/**
 * Call it once quandoPronto holds; before that, the weekday may be undefined or the dates empty.
 * Only the fields of the chosen type are sent, so dates left over from a switch of type do not go
 * along. A period without an end is sent with its first day as both dates.
 */
export function paraApi(r: RascunhoDaIndisponibilidade): NovaIndisponibilidade {
  const { pessoaId, tipo, motivo, obs: observacao } = r;
  return tipo === 'fixa'
    ? { pessoaId, tipo, diaSemana: r.dia, motivo, observacao }
    : { pessoaId, tipo, dataInicio: r.de, dataFim: r.ate || r.de, motivo, observacao };
}

/** "toda quarta", "em 2 mar", "de 2 mar a 5 mar" */
export function quandoNoAviso({ tipo, dia, de, ate }: RascunhoDaIndisponibilidade): string {
  if (tipo === 'fixa') return `toda ${diaDaSemanaPorExtenso(dia)}`;
  // An end equal to the start reads as a single day.
  return ate && ate !== de ? `de ${diaMes(de)} a ${diaMes(ate)}` : `em ${diaMes(de)}`;
}

export function mensagemDoRegistro(
  nome: string,
  r: RascunhoDaIndisponibilidade,
  saidas: readonly EscalaAtingida[],
): string {
  const aviso = `${primeiroNome(nome)} indisponível ${quandoNoAviso(r)}.`;
  if (saidas.length === 0) return aviso;
  // Counts places, while the next line counts schedules: Vocal and Teclado at one service are two
  // places in one schedule.
  const vagos = saidas.length === 1 ? 'o posto ficou vago' : 'os postos ficaram vagos';
  return `${aviso} Saiu de ${contagem(nomesDasEscalas(saidas).length, 'escala', 'escalas')} e ${vagos}.`;
}

/**
 * "Dom 2 19:00 (Louvor)"; once for each schedule, also where the person has two places in it. In February and
 * March the same day has the same weekday.
 */
const nomesDasEscalas = (lugares: readonly EscalaAtingida[]): string[] => {
  // Each pair is an identity and the name shown for it. The identity has the full date, so "Dom 7"
  // in February and "Dom 7" in March stay two entries.
  const nomes = lugares.map(({ data, hora, outroMinisterio }) => [
    [data, hora, outroMinisterio].join(' '),
    [semanaEDia(data), hora, outroMinisterio && `(${outroMinisterio})`].filter(Boolean).join(' '),
  ]);
  // Equal identities collapse into one entry, and the order of first appearance is kept.
  return Object.values(Object.fromEntries(nomes));
};

/** "Dom 2 19:00 (Louvor), Qua 5" */
export const listaDeEscalas = (lugares: readonly EscalaAtingida[]): string =>
  nomesDasEscalas(lugares).join(', ');

export type TextoDaPrevia = { titulo: string; alerta: boolean; detalhe?: string };

export function textoDaPrevia(
  nome: string,
  { cultos, escalas }: PreviaDaIndisponibilidade,
): TextoDaPrevia {
  const quem = primeiroNome(nome);
  const quantos = cultos === 0 ? 'nenhum culto' : contagem(cultos, 'culto', 'cultos');
  const titulo = `${quem} fica indisponível em ${quantos}.`;
  // Nobody has to leave a schedule, so there is no alert; with no services either, there is no
  // detail.
  if (escalas.length === 0) {
    const detalhe = cultos > 0 ? `Ninguém poderá escalar ${quem} nesses cultos.` : undefined;
    return { titulo, alerta: false, detalhe };
  }
  // Chosen by the number of distinct schedules, while the next line goes by places, so singular
  // and plural can meet in one sentence.
  const sai = nomesDasEscalas(escalas).length === 1 ? 'dessa escala' : 'dessas escalas';
  const vagos = escalas.length === 1 ? 'o posto fica vago' : 'os postos ficam vagos';
  return {
    titulo,
    alerta: true,
    detalhe: `Está na escala de ${listaDeEscalas(escalas)}. Ao registrar, sai ${sai} e ${vagos} para você escolher outra pessoa.`,
  };
}
