const { compare } = new Intl.Collator('pt-BR');

/** For `sort`: by a text of each element, days and hours included. */
export const por =
  <T>(texto: (item: T) => string) =>
  (a: T, b: T) =>
    compare(texto(a), texto(b));
