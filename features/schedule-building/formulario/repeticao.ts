import { civilDate } from '@/core/domain/church-time';
import { diaEMes, somarDias } from '@/core/domain/datas';
import { gradeDoMes, somarMeses } from '@/core/domain/meses';

/** How often a new schedule of the ministry's own comes again. */
export const REPETICOES_DA_ESCALA = ['nao', 'semanal', 'quinzenal', 'mensal'] as const;
export type RepeticaoDaEscala = (typeof REPETICOES_DA_ESCALA)[number];

export const ROTULO_DA_REPETICAO: Readonly<Record<RepeticaoDaEscala, string>> = {
  nao: 'Não repete',
  semanal: 'Toda semana',
  quinzenal: 'A cada 15 dias',
  mensal: 'Todo mês',
};

/** The church makes no longer series: it would be a slip of the finger. */
export const MAX_REPETICOES_DA_ESCALA = 26;

const MESES_SEM_FIM = 3;

/** The same day of a later month, or that month's last one. */
function noMes(dia: string, n: number): string {
  const { dias } = gradeDoMes(somarMeses(dia.slice(0, 7), n));
  return dias[Number(dia.slice(8)) - 1] ?? dias.at(-1) ?? '';
}

/** The days of the series that the church will make; none where there would be too many. */
export function datasDaRepeticao(
  inicio: string,
  repetir: RepeticaoDaEscala,
  ate = noMes(inicio, MESES_SEM_FIM),
): string[] {
  if (!civilDate(inicio)) return [];
  if (repetir === 'nao') return [inicio];
  if (!civilDate(ate)) return [];
  const vez = (n: number) =>
    repetir === 'mensal'
      ? noMes(inicio, n)
      : somarDias(inicio, n * (repetir === 'semanal' ? 7 : 14));
  const datas: string[] = [];
  for (let data = inicio; data <= ate; data = vez(datas.length)) {
    if (datas.length === MAX_REPETICOES_DA_ESCALA) return [];
    datas.push(data);
  }
  return datas;
}

type Serie = { data: string; repetir: RepeticaoDaEscala; repetirAte: string };

/** The days that a draft asks for. */
export const datasDaSerie = ({ data, repetir, repetirAte }: Serie): string[] =>
  datasDaRepeticao(data, repetir, repetirAte || undefined);

/** "Cria 13 escalas, até 30/03. Cada uma se edita sozinha." */
export function resumoDaRepeticao(serie: Serie): string | undefined {
  const datas = serie.repetir === 'nao' ? [] : datasDaSerie(serie);
  const ultima = datas.at(-1);
  if (!ultima) return undefined;
  if (datas.length === 1) return 'Só cabe uma data até o fim escolhido.';
  const ate = diaEMes(ultima);
  return `Cria ${datas.length} escalas, até ${ate}. Cada uma se edita sozinha.`;
}
