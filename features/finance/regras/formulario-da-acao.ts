import { rotuloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import type { DadosDaAcao, ModoDaAcao } from '@/features/finance/registros';
import { formatarReais, lerReais, reaisDe } from '@/features/finance/regras/dinheiro';

export type ComoPaga = 'livre' | 'parcelas';

/** What the form of an action holds, as typed. */
export type AcaoDigitada = {
  nome: string;
  descricao: string;
  data: string;
  modo: ModoDaAcao;
  como: ComoPaga;
  /** How many. */
  parcelas: string;
  primeiraParcela: string;
  /** A goal, one person's whole amount, or one instalment of it. */
  valor: string;
  /**
   * The whole amount from which one instalment was worked out: three of R$ 33,33 don't make R$ 100,00
   * again. With `parcelas` it holds for that many only; without, it is shared out anew for another count.
   */
  repartido?: { centavos: number; parcelas?: number };
};

const PARCELAS = '10';

/** From 2 to 36. */
export function lerParcelas(texto: string): number | undefined {
  const parcelas = /^\d+$/.test(texto.trim()) ? Number(texto) : 0;
  return parcelas >= 2 && parcelas <= 36 ? parcelas : undefined;
}

const umaParcela = (centavos: number, parcelas: number) => reaisDe(Math.round(centavos / parcelas));

/** What an action asks for: of everybody together, or of each participant. */
const valorDa = ({ modo, metaCentavos, valorPorParticipanteCentavos }: DadosDaAcao) =>
  modo === 'arrecadacao' ? metaCentavos : valorPorParticipanteCentavos;

export function acaoDigitada(editando: DadosDaAcao | undefined, mesAtual: string): AcaoDigitada {
  const { parcelas } = editando ?? {};
  const centavos = editando && valorDa(editando);
  return {
    nome: editando?.nome ?? '',
    descricao: editando?.descricao ?? '',
    data: editando?.data ?? '',
    modo: editando?.modo ?? 'inscricao',
    como: parcelas ? 'parcelas' : 'livre',
    parcelas: parcelas ? String(parcelas) : PARCELAS,
    primeiraParcela: editando?.primeiraParcela ?? somarMeses(mesAtual, 1),
    valor: centavos && parcelas ? umaParcela(centavos, parcelas) : reaisDe(centavos),
    repartido: centavos && parcelas ? { centavos, parcelas } : undefined,
  };
}

/** Made elsewhere without a value: to rename it, nobody must invent one that everybody would owe. */
export const podeFicarSemValor = (editando: DadosDaAcao | undefined): boolean =>
  editando !== undefined && !valorDa(editando);

const emParcelas = ({ modo, como }: Pick<AcaoDigitada, 'modo' | 'como'>) =>
  modo === 'inscricao' && como === 'parcelas';

/** The goal, or what one participant pays in all. */
export function totalDigitado(digitada: AcaoDigitada): number | undefined {
  const valor = lerReais(digitada.valor);
  if (!emParcelas(digitada)) return valor;
  const parcelas = lerParcelas(digitada.parcelas);
  const { repartido } = digitada;
  if (!valor || !parcelas) return undefined;
  return repartido && (repartido.parcelas ?? parcelas) === parcelas
    ? repartido.centavos
    : valor * parcelas;
}

/** The amount stays what it was, whether it is paid at once or in instalments. */
export function pagandoAssim(digitada: AcaoDigitada, como: ComoPaga): Partial<AcaoDigitada> {
  if (como === digitada.como) return {};
  const centavos = totalDigitado(digitada);
  if (como === 'livre') {
    return { como, valor: centavos ? reaisDe(centavos) : digitada.valor, repartido: undefined };
  }
  const parcelas = lerParcelas(digitada.parcelas) ? digitada.parcelas : PARCELAS;
  return {
    como,
    parcelas,
    valor: centavos ? umaParcela(centavos, Number(parcelas)) : digitada.valor,
    repartido: centavos ? { centavos } : undefined,
  };
}

/**
 * A goal is what one participant would have paid in all, and has no instalments. Whoever goes back to a
 * sign-up finds them again.
 */
export function noModo(digitada: AcaoDigitada, modo: ModoDaAcao): Partial<AcaoDigitada> {
  const { como } = digitada;
  if (como === 'livre' || modo === digitada.modo) return { modo };
  const valores =
    modo === 'arrecadacao'
      ? pagandoAssim(digitada, 'livre')
      : pagandoAssim({ ...digitada, como: 'livre' }, 'parcelas');
  return { ...valores, como, modo };
}

export function comTantasParcelas(
  { repartido, valor }: AcaoDigitada,
  parcelas: string,
): Partial<AcaoDigitada> {
  const quantas = lerParcelas(parcelas);
  const reparte = quantas && repartido && repartido.parcelas === undefined;
  return { parcelas, valor: reparte ? umaParcela(repartido.centavos, quantas) : valor };
}

/** What is saved of it. */
export function dadosDigitados(digitada: AcaoDigitada, encerrada: boolean): DadosDaAcao {
  const { nome, descricao, data, modo, parcelas, primeiraParcela } = digitada;
  const centavos = totalDigitado(digitada);
  const mensal = emParcelas(digitada);
  return {
    nome: nome.trim(),
    descricao: descricao.trim() || undefined,
    data: data || undefined,
    modo,
    metaCentavos: modo === 'arrecadacao' ? centavos : undefined,
    valorPorParticipanteCentavos: modo === 'inscricao' ? centavos : undefined,
    parcelas: mensal ? lerParcelas(parcelas) : undefined,
    primeiraParcela: mensal ? primeiraParcela : undefined,
    encerrada,
  };
}

/** "10 × R$ 50,00 = R$ 500,00 por participante, de jan/2026 a out/2026." */
export function descreverParcelas(digitada: AcaoDigitada): string | undefined {
  const parcelas = lerParcelas(digitada.parcelas);
  if (!parcelas) return undefined;
  const { primeiraParcela } = digitada;
  const de = rotuloDoMes(primeiraParcela);
  const meses = `${de} a ${rotuloDoMes(somarMeses(primeiraParcela, parcelas - 1))}`;
  const total = totalDigitado(digitada);
  if (!total) return `De ${meses}.`;
  const cada = formatarReais(lerReais(digitada.valor));
  return `${parcelas} × ${cada} = ${formatarReais(total)} por participante, de ${meses}.`;
}

export function terminaDepoisDoEvento({ data, parcelas, primeiraParcela }: AcaoDigitada): boolean {
  const quantas = lerParcelas(parcelas);
  if (!data || !quantas) return false;
  return somarMeses(primeiraParcela, quantas - 1) > data.slice(0, 7);
}
