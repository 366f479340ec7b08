import type { TipoDeLancamento } from '@/features/finance/registros';

const comPontos = (reais: string) => reais.replace(/\B(?=(?:\d{3})+$)/g, '.');

function emReais(centavos: number) {
  const inteiro = Math.trunc(Math.abs(centavos));
  const reais = String(Math.floor(inteiro / 100));
  return { reais, centavos: String(inteiro % 100).padStart(2, '0') };
}

/** "R$ 1.234,56", "-R$ 0,50" */
export function formatarReais(valor: number | undefined): string {
  if (valor === undefined || !Number.isFinite(valor)) return 'R$ 0,00';
  const { reais, centavos } = emReais(valor);
  return `${valor < 0 ? '-' : ''}R$ ${comPontos(reais)},${centavos}`;
}

/** The sign says which way the money goes: "+ R$ 80,00", "− R$ 50,00". */
export const formatarComSinal = (centavos: number, tipo: TipoDeLancamento): string =>
  `${tipo === 'entrada' ? '+' : '−'} ${formatarReais(centavos)}`;

/** What came in, or went out, in all. Where more was reversed than booked, it went the other way. */
export const formatarSoma = (centavos: number, lado: TipoDeLancamento): string =>
  formatarComSinal(Math.abs(centavos), centavos < 0 === (lado === 'entrada') ? 'saida' : 'entrada');

/** The centavos of what somebody typed; nothing where that can't be read, or is too much to be exact. */
export function lerReais(texto: string): number | undefined {
  const digitado = texto.replace(/R\$/i, '').replace(/\s/g, '');
  if (!/^\d[\d.,]*$/.test(digitado)) return undefined;
  const partes = digitado.includes(',')
    ? digitado.split(',')
    : /^\d+\.\d{1,2}$/.test(digitado)
      ? digitado.split('.')
      : [digitado];
  const [antes = '', centavos = ''] = partes;
  if (partes.length > 2 || !/^\d{0,2}$/.test(centavos)) return undefined;
  const valor = Number(antes.replaceAll('.', '') + centavos.padEnd(2, '0'));
  return Number.isSafeInteger(valor) ? valor : undefined;
}

/** An amount as a field shows it: "1234,56", and nothing for nothing. */
export function reaisDe(valor: number | undefined): string {
  if (!valor) return '';
  const { reais, centavos } = emReais(valor);
  return `${valor < 0 ? '-' : ''}${reais},${centavos}`;
}

/** What is wrong with a typed amount. */
export function erroDoValor(texto: string, obrigatorio = true): string | undefined {
  if (texto.trim() === '') return obrigatorio ? 'Informe o valor.' : undefined;
  const centavos = lerReais(texto);
  if (centavos === undefined) {
    return 'Use o formato 170,00 — até dois dígitos depois da vírgula.';
  }
  return centavos > 0 ? undefined : 'Informe um valor maior que zero.';
}
