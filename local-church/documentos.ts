/** A page with one line on it. */
export function pagina(texto: string): Buffer<ArrayBuffer> {
  const escrita = `BT /F1 22 Tf 72 720 Td (${texto}) Tj ET`;
  // An object's number is its place in this list plus one, and references such as '4 0 R' rely on
  // that; moving an entry breaks them.
  const objetos = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R' +
      ' /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${escrita.length} >>\nstream\n${escrita}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let arquivo = '%PDF-1.4\n';
  // Appends each object and notes where it began. Text length equals the byte offset only because
  // the file is written as latin1, one byte per character.
  const inicios = objetos.map((objeto, antes) => {
    const inicio = arquivo.length;
    arquivo += `${antes + 1} 0 obj\n${objeto}\nendobj\n`;
    // An entry of the table must be exactly 20 bytes long, hence the padding and the space before
    // the line break.
    return `${String(inicio).padStart(10, '0')} 00000 n \n`;
  });
  const indice = arquivo.length;
  // Five objects plus the obligatory free entry 0 make 6.
  const total = objetos.length + 1;
  arquivo += `xref\n0 ${total}\n0000000000 65535 f \n${inicios.join('')}`;
  arquivo += `trailer\n<< /Size ${total} /Root 1 0 R >>\nstartxref\n${indice}\n%%EOF\n`;
  return Buffer.from(arquivo, 'latin1');
}

const AMOSTRAS = 8000;

/** Half a second for each note, in hertz. */
export function melodia(notas: number[]): Buffer<ArrayBuffer> {
  const porNota = AMOSTRAS / 2;
  const som = Buffer.alloc(notas.length * porNota);
  for (const [vez, nota] of notas.entries()) {
    for (let passo = 0; passo < porNota; passo++) {
      const onda = Math.sin((2 * Math.PI * nota * passo) / AMOSTRAS);
      // Unsigned 8-bit sound rests at 128. The swing of 90 stays within 38 to 218 and fades
      // towards silence, which avoids a click between notes.
      som[vez * porNota + passo] = 128 + 90 * onda * (1 - passo / porNota);
    }
  }
  const cabecalho = Buffer.alloc(44);
  cabecalho.write('RIFF', 0);
  // The RIFF size leaves out its own first 8 bytes: 44 - 8 = 36, plus the sound.
  cabecalho.writeUInt32LE(36 + som.length, 4);
  cabecalho.write('WAVEfmt ', 8);
  cabecalho.writeUInt32LE(16, 16);
  cabecalho.writeUInt16LE(1, 20);
  cabecalho.writeUInt16LE(1, 22);
  cabecalho.writeUInt32LE(AMOSTRAS, 24);
  // Bytes per second equal samples per second, as one channel of 8 bits takes one byte per sample.
  cabecalho.writeUInt32LE(AMOSTRAS, 28);
  cabecalho.writeUInt16LE(1, 32);
  cabecalho.writeUInt16LE(8, 34);
  cabecalho.write('data', 36);
  cabecalho.writeUInt32LE(som.length, 40);
  return Buffer.concat([cabecalho, som]);
}
