export const PARTICULA = /^(de|da|do|das|dos|e|del|di|van|von)$/i;

/** First and last name, without the particles between them. */
export function nomeCurto(nome?: string | null): string {
  const palavras = (nome ?? '').split(/\s+/).filter(Boolean);
  const nomes = palavras.filter((palavra) => !PARTICULA.test(palavra));
  return nomes.length < 2 ? (palavras[0] ?? '') : `${nomes[0]} ${nomes.at(-1)}`;
}

/** "" for nobody. */
export const primeiroNome = (nome?: string | null): string => nome?.trim().split(/\s+/)[0] ?? '';

/** Up to two initials; "?" for nobody. */
export function iniciais(nome?: string | null): string {
  const curto = nomeCurto(nome);
  if (!curto) return '?';
  const primeiras = curto.split(' ').map((palavra) => Array.from(palavra)[0]);
  return primeiras.join('').toLocaleUpperCase();
}
