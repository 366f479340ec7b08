/** What a screen says about one day; a day without a mark is drawn plain. */
export type MarcaDoDia = {
  /** "serve": filled; "pede": asks for an answer; "indisponivel": somebody is away. */
  estado?: 'serve' | 'pede' | 'indisponivel';
  /** Fill of a "serve" day. */
  cor?: string | null;
  /** Spoken after the date. */
  rotulo?: string;
  /** Colours of the dots under the number; the first three are drawn. */
  pontos?: readonly string[];
};
