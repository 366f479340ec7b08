/*
 * Paints small pictures from arithmetic and encodes them as PNG without an image library. Each
 * exported function prepares its colours and hands a painting function to png, which calls it once
 * for every pixel, row by row, and wraps the compressed rows in the blocks of the format. Shapes
 * are signed distances that dentro turns into a coverage from 0 to 1, and misturar lays the colour
 * on by that share, so later layers cover earlier ones. Nothing is shared between calls: the same
 * arguments paint the same pixels.
 */
import { deflateSync } from 'node:zlib';

type Cor = [red: number, green: number, blue: number];
/** The colour at a point, both coordinates in units of the picture's height. */
type Pintura = (x: number, y: number) => Cor;

function cor(hex: string): Cor {
  // Expects '#' and six digits: '#fff3d6' becomes 0xfff3d6, which splits into 255, 243 and 214.
  const valor = Number.parseInt(hex.slice(1), 16);
  return [valor >> 16, (valor >> 8) & 255, valor & 255];
}

function misturar(de: Cor, para: Cor, quanto: number): Cor {
  // Shares outside 0 to 1 are clamped, so the result stays between the two colours.
  const parte = Math.min(1, Math.max(0, quanto));
  return [
    de[0] + (para[0] - de[0]) * parte,
    de[1] + (para[1] - de[1]) * parte,
    de[2] + (para[2] - de[2]) * parte,
  ];
}

/** 1 inside a shape, 0 outside, soft on the edge; `distancia` is negative inside. */
const dentro = (distancia: number) => Math.min(1, Math.max(0, 0.5 - distancia * 200));

/** A sun over three hills. */
export function paisagem(
  largura: number,
  altura: number,
  ceu: string,
  chao: string,
): Buffer<ArrayBuffer> {
  const [alto, baixo, sol] = [cor(ceu), cor(chao), cor('#fff3d6')];
  return png(largura, altura, (x, y) => {
    // y grows downwards: the sky has its own colour at the top and is 55% of the way to the sun's
    // at the bottom.
    let ponto = misturar(alto, misturar(alto, sol, 0.55), y);
    // The sun's centre lies 1.25 heights from the left, so only a picture clearly wider than tall
    // shows all of it. Its edge fades over 0.005 of the height, from 0.0025 inside to 0.0025
    // outside.
    ponto = misturar(ponto, sol, dentro(Math.hypot(x - 1.25, y - 0.42) - 0.16) * 0.9);
    for (const monte of [0, 1, 2]) {
      // The three ridges lie around 0.56, 0.69 and 0.82 of the height. They are painted from the
      // highest to the lowest, so the nearer hill covers the farther one, and each takes more of
      // the ground colour: 45%, 72%, 99%.
      const linha = 0.56 + monte * 0.13 + Math.sin(x * (2.1 + monte * 0.7) + monte * 1.9) * 0.07;
      ponto = misturar(ponto, misturar(alto, baixo, 0.45 + monte * 0.27), dentro(linha - y));
    }
    return ponto;
  });
}

/** Head and shoulders. */
export function retrato(
  fundo: string,
  pele: string,
  cabelo: string,
  roupa: string,
  lado = 192,
): Buffer<ArrayBuffer> {
  const [atras, rosto, fios, tecido] = [cor(fundo), cor(pele), cor(cabelo), cor(roupa)];
  return png(lado, lado, (x, y) => {
    let ponto = misturar(atras, cor('#ffffff'), (1 - y) * 0.25);
    // The order of the layers makes the portrait: hair, clothes, neck, then a face smaller than
    // the hair and a little lower, which leaves a rim of hair around it. A factor above 1 narrows
    // a shape and one below 1 widens it: the shoulders reach 0.32 / 0.8 = 0.4 to each side.
    ponto = misturar(ponto, fios, dentro(Math.hypot((x - 0.5) * 1.05, y - 0.4) - 0.235));
    ponto = misturar(ponto, tecido, dentro(Math.hypot((x - 0.5) * 0.8, y - 1.02) - 0.32));
    ponto = misturar(ponto, rosto, dentro(Math.hypot((x - 0.5) * 1.9, (y - 0.66) * 0.9) - 0.13));
    return misturar(ponto, rosto, dentro(Math.hypot((x - 0.5) * 1.15, y - 0.46) - 0.185));
  });
}

/** Dark squares on white, with the white margin that a camera needs. */
export function quadriculado(quadros: boolean[][]): Buffer<ArrayBuffer> {
  const margem = 4;
  const lado = quadros.length + 2 * margem;
  const [escuro, claro] = [cor('#000000'), cor('#ffffff')];
  // Turns a position into an index of quadros, negative in the margin. The tiny addition keeps a
  // pixel that starts a square from falling into the one before it through rounding.
  const quadro = (posicao: number) => Math.floor(posicao * lado + 1e-6) - margem;
  // Each square is 8 pixels wide, so 21 rows give (21 + 8) * 8 = 232 pixels. Outside the matrix
  // the lookup yields undefined, which paints the margin white.
  return png(lado * 8, lado * 8, (x, y) => (quadros[quadro(y)]?.[quadro(x)] ? escuro : claro));
}

/** A till receipt: lines of print, the last of them the sum. */
export function recibo(): Buffer<ArrayBuffer> {
  const [papel, tinta] = [cor('#fbfaf5'), cor('#33312c')];
  return png(480, 800, (x, y) => {
    const linha = Math.floor(y * 22);
    const ultima = linha === 18;
    const altura = (y * 22) % 1;
    // The width of the print varies with the line, from 0.06 to 0.26, so the left column ends at
    // 0.36 at the latest and never touches the amounts on the right.
    const item = 0.06 + ((linha * 7) % 5) * 0.05;
    const escrita = x > 0.05 && (x < 0.1 + item || (x > (ultima ? 0.4 : 0.46) && x < 0.55));
    const impressa = linha > 1 && (linha < 16 || ultima) && linha % 5 !== 4;
    return impressa && escrita && altura > 0.3 && altura < (ultima ? 0.9 : 0.65) ? tinta : papel;
  });
}

function png(largura: number, altura: number, pintura: Pintura): Buffer<ArrayBuffer> {
  const linhas = Buffer.alloc(altura * (1 + largura * 3));
  let posicao = 0;
  for (let linha = 0; linha < altura; linha++) {
    // Every row starts with its filter type. The buffer is zeroed, so stepping over the byte
    // leaves 0, no filter.
    posicao++;
    for (let coluna = 0; coluna < largura; coluna++) {
      // Both coordinates are divided by the height, which keeps circles round in a wide picture.
      // Fractions of a colour are cut off when stored in the byte.
      for (const canal of pintura(coluna / altura, linha / altura)) linhas[posicao++] = canal;
    }
  }
  const cabecalho = Buffer.alloc(13);
  cabecalho.writeUInt32BE(largura, 0);
  cabecalho.writeUInt32BE(altura, 4);
  // Eight bits per channel and colour type 2, plain RGB; the last three bytes stay 0 for the
  // standard compression, the standard filtering and no interlacing.
  cabecalho.set([8, 2], 8);
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    bloco('IHDR', cabecalho),
    bloco('IDAT', deflateSync(linhas)),
    bloco('IEND', Buffer.alloc(0)),
  ]);
}

function bloco(tipo: string, dados: Buffer): Buffer<ArrayBuffer> {
  const corpo = Buffer.concat([Buffer.from(tipo, 'latin1'), dados]);
  const moldura = Buffer.alloc(8 + corpo.length);
  // The length counts the data alone, while the checksum below covers the type as well.
  moldura.writeUInt32BE(dados.length, 0);
  moldura.set(corpo, 4);
  moldura.writeUInt32BE(crc32(corpo), 4 + corpo.length);
  return moldura;
}

function crc32(dados: Buffer): number {
  let resto = 0xffffffff;
  for (const octeto of dados) {
    // Bitwise CRC-32 with the reflected polynomial, as PNG requires: start with all ones, shift to
    // the right, invert at the end.
    resto ^= octeto;
    for (let bit = 0; bit < 8; bit++) resto = (resto >>> 1) ^ (resto & 1 ? 0xedb88320 : 0);
  }
  // JavaScript's xor gives a signed number; the shift makes it unsigned, since writeUInt32BE
  // throws on a negative one.
  return (resto ^ 0xffffffff) >>> 0;
}
