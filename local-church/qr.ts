/**
 * A QR code of one fixed size, which holds any address of the church: 37 squares a side (version
 * 5), the lightest error correction, so that a single block carries all of it.
 */
export const LADO = 37;
const DADOS = 108;
const CORRECAO = 26;
/** Says "lightest correction, mask 0", with its own check bits. */
const FORMATO = 0b111011111000100;

/** Product in the field of 256 elements that the code reckons in. */
function vezes(a: number, b: number): number {
  let produto = 0;
  for (let bit = 7; bit >= 0; bit--) {
    produto = (produto << 1) ^ (produto & 0x80 ? 0x11d : 0);
    if ((b >> bit) & 1) produto ^= a;
  }
  return produto;
}

function correcaoDe(dados: number[]): number[] {
  let divisor = [1];
  for (let grau = 0, raiz = 1; grau < CORRECAO; grau++, raiz = vezes(raiz, 2)) {
    const fator = raiz;
    divisor = [...divisor, 0].map((c, i) => c ^ vezes(divisor[i - 1] ?? 0, fator));
  }
  const resto = [...dados, ...Array<number>(CORRECAO).fill(0)];
  for (let i = 0; i < dados.length; i++) {
    const fator = resto[i] ?? 0;
    divisor.forEach((c, j) => {
      resto[i + j] = (resto[i + j] ?? 0) ^ vezes(c, fator);
    });
  }
  return resto.slice(dados.length);
}

function bitsDe(texto: string): string {
  const octetos = [...new TextEncoder().encode(texto)];
  if (octetos.length > DADOS - 2) throw new Error('O endereço não cabe no QR code.');
  const emBits = (octeto: number) => octeto.toString(2).padStart(8, '0');
  const escritos = `0100${[octetos.length, ...octetos].map(emBits).join('')}0000`;
  const dados = (escritos.match(/.{8}/g) ?? []).map((bits) => Number.parseInt(bits, 2));
  while (dados.length < DADOS) dados.push((dados.length - octetos.length) % 2 ? 0x11 : 0xec);
  return [...dados, ...correcaoDe(dados)].map(emBits).join('');
}

/** Rows of squares; true is dark. */
export function qrCode(texto: string): boolean[][] {
  const quadro = Array.from({ length: LADO }, () =>
    Array<boolean | undefined>(LADO).fill(undefined),
  );
  const marcar = (linha: number, coluna: number, escuro: boolean) => {
    const fila = quadro[linha];
    if (fila && coluna >= 0 && coluna < LADO) fila[coluna] = escuro;
  };
  /** Squares within squares around a point; `clara` is the light ring. */
  const alvo = (linha: number, coluna: number, raio: number, clara: number[]) => {
    for (let l = -raio; l <= raio; l++) {
      for (let c = -raio; c <= raio; c++) {
        marcar(linha + l, coluna + c, !clara.includes(Math.max(Math.abs(l), Math.abs(c))));
      }
    }
  };

  for (let i = 0; i < LADO; i++) {
    marcar(6, i, i % 2 === 0);
    marcar(i, 6, i % 2 === 0);
  }
  alvo(3, 3, 4, [2, 4]);
  alvo(3, LADO - 4, 4, [2, 4]);
  alvo(LADO - 4, 3, 4, [2, 4]);
  alvo(LADO - 7, LADO - 7, 2, [1]);
  for (let i = 0; i < 15; i++) {
    const escuro = ((FORMATO >> i) & 1) === 1;
    marcar(i < 6 ? i : i < 8 ? i + 1 : LADO - 15 + i, 8, escuro);
    marcar(8, i < 8 ? LADO - 1 - i : i < 9 ? 7 : 14 - i, escuro);
  }
  marcar(LADO - 8, 8, true);

  // The text winds up and down in columns of two, from the right.
  const bits = bitsDe(texto);
  let proximo = 0;
  for (let direita = LADO - 1, sobe = true; direita > 0; direita -= 2, sobe = !sobe) {
    if (direita === 6) direita--;
    for (let passo = 0; passo < LADO; passo++) {
      const linha = sobe ? LADO - 1 - passo : passo;
      for (const coluna of [direita, direita - 1]) {
        if (quadro[linha]?.[coluna] !== undefined) continue;
        marcar(linha, coluna, (bits[proximo++] === '1') !== ((linha + coluna) % 2 === 0));
      }
    }
  }
  return quadro.map((fila) => fila.map((escuro) => escuro === true));
}
