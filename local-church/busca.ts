const semAcento = (texto: string) => texto.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** Whether a text has every word of a search, whatever the accents. */
export function responde(texto: string, termo: string): boolean {
  const onde = semAcento(texto);
  return semAcento(termo)
    .trim()
    .split(/\s+/)
    .every((palavra) => onde.includes(palavra));
}
