/*
 * Turns a day and a kind of period into its first day, last day and label, and moves from there to
 * neighbouring periods or other kinds. `periodoQueContem` does the calendar work; stepping and
 * changing the kind pick a day and hand it over. Two freely chosen days are a kind apart, with no
 * fixed length. The last functions match closed versions to a period by both its days. Days are
 * YYYY-MM-DD text, so plain comparison puts them in order.
 */
import { isoToBrDate, tituloDoMes } from '@/core/domain/datas';
import { gradeDoMes, somarMeses } from '@/core/domain/meses';
import type {
  PeriodoDaPrestacao,
  PrestacaoGuardada,
  TipoDePeriodo,
} from '@/features/finance/registros';

export const TIPOS_DE_PERIODO: readonly { valor: TipoDePeriodo; rotulo: string }[] = [
  { valor: 'mes', rotulo: 'Mês' },
  { valor: 'trimestre', rotulo: 'Trimestre' },
  { valor: 'semestre', rotulo: 'Semestre' },
  { valor: 'ano', rotulo: 'Ano' },
  { valor: 'datas', rotulo: 'Datas' },
];

/**
 * Leaves out "datas", so that a length in months can be looked up for each kind that is left.
 */
type Inteiro = Exclude<TipoDePeriodo, 'datas'>;

const MESES_DO: Readonly<Record<Inteiro, number>> = { mes: 1, trimestre: 3, semestre: 6, ano: 12 };

/** Whole months, counted from January, in which the day lies. */
export function periodoQueContem(tipo: Inteiro, dia: string): PeriodoDaPrestacao {
  const quantos = MESES_DO[tipo];
  const ano = Number(dia.slice(0, 4));
  // How many whole periods of the year lie before this one. For a quarter in May, (5 − 1) / 3
  // rounds down to 1, so the first month is 1 × 3 + 1 = 4, April.
  const antes = Math.floor((Number(dia.slice(5, 7)) - 1) / quantos);
  const primeiro = `${dia.slice(0, 4)}-${String(antes * quantos + 1).padStart(2, '0')}`;
  const rotulos: Record<Inteiro, string> = {
    mes: tituloDoMes(primeiro),
    trimestre: `${antes + 1}º trimestre de ${ano}`,
    semestre: `${antes + 1}º semestre de ${ano}`,
    ano: String(ano),
  };
  // The end is the last day of the last month: for April and a quarter, two months on, 2025-06-30.
  // Taking it from the month's own days gets leap years right.
  return {
    tipo,
    de: `${primeiro}-01`,
    ate: gradeDoMes(somarMeses(primeiro, quantos - 1)).dias.at(-1) ?? '',
    rotulo: rotulos[tipo],
  };
}

/** The period so many steps later, or earlier. Two chosen days have no next ones. */
export function andar(periodo: PeriodoDaPrestacao, passos: number): PeriodoDaPrestacao {
  const { tipo, de } = periodo;
  if (tipo === 'datas') return periodo;
  // `de` is the first month of its period, so a multiple of the length lands on another first
  // month. One step back from 2025-01 by month gives 2024-12.
  const mes = somarMeses(de.slice(0, 7), passos * MESES_DO[tipo]);
  return periodoQueContem(tipo, `${mes}-01`);
}

/** In either order. */
export function periodoEntre(um: string, outro: string): PeriodoDaPrestacao {
  // Equal days are kept, and make a period of one day.
  const [de, ate] = um <= outro ? [um, outro] : [outro, um];
  return { tipo: 'datas', de, ate, rotulo: `${isoToBrDate(de)} a ${isoToBrDate(ate)}` };
}

export function mudarTipoDoPeriodo(
  periodo: PeriodoDaPrestacao,
  tipo: TipoDePeriodo,
  hoje: string,
): PeriodoDaPrestacao {
  const { de, ate } = periodo;
  // Must come before the other cases: choosing "datas" again keeps the same object, and the
  // narrowing below needs it gone.
  if (tipo === periodo.tipo) return periodo;
  // The days stay as they are; just the label and the kind change.
  if (tipo === 'datas') return periodoEntre(de, ate);
  // The last day looked at decides, or today if that day isn't past. A whole 2025 seen in 2026
  // thus becomes December when changed to a month.
  return periodoQueContem(tipo, ate < hoje ? ate : hoje);
}

/** "de março", "do 1º trimestre de 2025", "de 2025" */
export function doPeriodo({ tipo, rotulo }: PeriodoDaPrestacao): string {
  // Cuts the year off the label: "Fevereiro de 2024" becomes "de fevereiro". This relies on the
  // title having " de " between month and year.
  if (tipo === 'mes') return `de ${rotulo.split(' de ')[0]?.toLowerCase()}`;
  return `${tipo === 'trimestre' || tipo === 'semestre' ? 'do' : 'de'} ${rotulo}`;
}

/**
 * What a shown period and a stored version have in common, so that either can be looked up.
 */
type Dias = Pick<PeriodoDaPrestacao, 'de' | 'ate'>;

/** The version of a period that was presented: the list begins with the newest. */
export const fechadaDoPeriodo = (
  guardadas: readonly PrestacaoGuardada[] | undefined,
  { de, ate }: Dias,
): PrestacaoGuardada | undefined =>
  guardadas?.find((guardada) => guardada.de === de && guardada.ate === ate);

/** Only the presented version of each period. */
export const umaPorPeriodo = (guardadas: readonly PrestacaoGuardada[]): PrestacaoGuardada[] =>
  guardadas.filter((guardada) => fechadaDoPeriodo(guardadas, guardada) === guardada);
