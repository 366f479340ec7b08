/**
 * Has many words, so it can show both wrapping and cutting off.
 */
export const NOME_LONGO =
  'Maria Aparecida Conceição dos Santos Albuquerque de Vasconcelos e Figueiredo';

/**
 * Two full sentences, for places that must cope with a paragraph.
 */
export const TEXTO_LONGO =
  'Chegue com quarenta e cinco minutos de antecedência para passar o som, orar com a equipe e conferir o repertório. Quem não puder vir avisa pelo aplicativo até sexta-feira, para dar tempo de chamar outra pessoa.';
