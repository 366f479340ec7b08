import { diaDaSemanaPorExtenso, numeroDoDiaDaSemana, somarDias } from '@/core/domain/datas';
import { comoDia, paraYmd } from '@/core/domain/form-dates';
import { juntarNomes } from '@/core/domain/juntar-nomes';

/** The most meetings that one repetition may create. */
export const MAXIMO_DE_DATAS = 100;

export type EscolhaDeRepeticao = {
  ativa: boolean;
  /** The last day that may come. */
  fim: string;
  /** 0 for Sunday. */
  dias: readonly number[];
};

export const SEM_REPETICAO: EscolhaDeRepeticao = { ativa: false, fim: '', dias: [] };

/** A day that doesn't exist rolls over into the next month. */
function tresMesesDepois(dia: string): string {
  const partes = /^(\d{4})-(\d{2})-(\d{2})$/.exec(dia);
  if (!partes) return '';
  return paraYmd(new Date(Number(partes[1]), Number(partes[2]) + 2, Number(partes[3]), 12));
}

/** Until three months later, on the weekday of the first one. */
export const ligarRepeticao = (dia: string): EscolhaDeRepeticao => ({
  ativa: true,
  fim: tresMesesDepois(dia),
  dias: [numeroDoDiaDaSemana(dia) ?? []].flat(),
});

/** One more than may be, so that whoever asks can tell. */
function datasDaRepeticao(inicio: string, { fim, dias }: EscolhaDeRepeticao): string[] {
  const datas: string[] = [];
  for (let dia = inicio; dia <= fim && datas.length <= MAXIMO_DE_DATAS; dia = somarDias(dia, 1)) {
    if (dias.includes(numeroDoDiaDaSemana(dia) ?? -1)) datas.push(dia);
  }
  return datas;
}

export function problemaDaEscolha(inicio: string, escolha: EscolhaDeRepeticao): string | undefined {
  const { ativa, fim, dias } = escolha;
  if (!ativa) return undefined;
  if (!comoDia(inicio)) return 'Escolha a data de início.';
  if (!comoDia(fim)) return 'Escolha até quando repete.';
  if (fim < inicio) return 'O fim precisa ser depois do início.';
  if (dias.length === 0) return 'Escolha ao menos um dia da semana.';
  const quantas = datasDaRepeticao(inicio, escolha).length;
  if (quantas === 0) return 'Nenhum desses dias da semana cai no período.';
  return quantas > MAXIMO_DE_DATAS
    ? `Passa de ${MAXIMO_DE_DATAS} datas. Encurte o período ou tire algum dia.`
    : undefined;
}

export const datasDaEscolha = (inicio: string, escolha: EscolhaDeRepeticao): string[] =>
  escolha.ativa && !problemaDaEscolha(inicio, escolha) ? datasDaRepeticao(inicio, escolha) : [];

/** "toda segunda e quarta", "todo domingo", "todos os dias" */
export function descreverDias(dias: readonly number[]): string {
  const nomes = [...dias].sort().map(diaDaSemanaPorExtenso);
  if (nomes.length === 7) return 'todos os dias';
  const [primeiro] = nomes;
  if (!primeiro) return '';
  const masculino = primeiro === 'domingo' || primeiro === 'sábado';
  return `${masculino ? 'todo' : 'toda'} ${juntarNomes(nomes)}`;
}
